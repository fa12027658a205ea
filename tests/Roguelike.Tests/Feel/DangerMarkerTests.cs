using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class DangerMarkerTests : FeelScene
{
    [Fact]
    public void A_warning_ring_closes_until_the_blow_lands_and_then_vanishes()
    {
        JuiceKit.DangerMarker(new(2, 5, 3), 3, 1);
        var (marker, closer) = (Find.Named("DangerMarker")!.Transform, Find.Named("DangerCloser")!.Transform);
        Pass(.01f);
        Assert.Equal(new Vector3(2, .16f, 3), marker.Position);
        Assert.Equal(6, marker.Scale.X, 3);
        Assert.InRange(closer.Scale.X, 10, 10.2f);
        Pass(1);
        Assert.Equal(6, closer.Scale.X, 3);
        Assert.Equal(.95f, closer.Get<MeshRenderer>()!.Material!.Colour.A);
        Pass(.12f);
        Assert.True(marker == null && closer == null);
    }

    /// <summary>A blow that hits had delayed left its warning on the ground for a second, as if another followed.</summary>
    [Fact]
    public void A_warning_vanishes_after_a_delayed_blow()
    {
        var warning = JuiceKit.DangerMarker(default, 3, 1);
        Pass(.95f);
        for (var strikeAt = Clock.Now + .5; Clock.Now < strikeAt;)
        {
            warning.SetStrikeTime(strikeAt);
            Pass(.01f);
        }
        Assert.NotNull(Find.Named("DangerMarker"));
        Pass(.13f);
        Assert.Null(Find.Named("DangerMarker"));
    }

    [Fact]
    public void Warnings_wait_with_the_world()
    {
        JuiceKit.DangerMarker(default, 1, .05f);
        GameTime.Hold("pause", true);
        Pass(1);
        Assert.NotNull(Find.Named("DangerMarker"));
        GameTime.Hold("pause", false);
        Pass(.22f);
        Assert.Null(Find.Named("DangerMarker"));
    }

    [Fact]
    public void A_warning_sector_follows_and_turns_with_its_attacker()
    {
        var giant = new SceneObject("giant").Transform;
        JuiceKit.DangerSector(default, -Vector3.UnitY, 4, 100, 1, giant);
        var marker = Find.Named("DangerMarker")!.Transform;
        Assert.True(Vector3.Distance(marker.Up, Vector3.UnitZ) < 1e-4f);
        giant.Place(new(3, 1, 0), Quaternion.CreateFromYawPitchRoll(MathF.PI / 2, 0, 0));
        Pass(.01f);
        Assert.Equal(new Vector3(3, .16f, 0), marker.Position);
        Assert.True(Vector3.Distance(marker.Up, Vector3.UnitX) < 1e-4f);
    }

    [Fact]
    public void A_lane_fills_from_where_the_charge_begins()
    {
        var lane = JuiceKit.DangerLane(new(0, 2, 0), Vector3.UnitX, 10, 2, 1).Transform;
        Assert.True(Vector3.Distance(new(5, .16f, 0), lane.Position) < 1e-4f);
        Pass(.5f);
        var closer = Find.Named("DangerCloser")!.Transform;
        Assert.Equal(5, closer.Scale.Y, 1);
        Assert.Equal(0, closer.Position.X - closer.Scale.Y / 2, 1);
    }

    [Fact]
    public void A_ring_of_rescue_grows_with_its_progress_and_goes_with_its_body()
    {
        var body = new SceneObject("fallen").Transform;
        JuiceKit.KinRing(body, 0);
        JuiceKit.KinRing(body, 2);
        Assert.Equal(3.4f, Find.Named("KinRing")!.Transform.Scale.X, 3);
        body.Owner.DestroyNow();
        JuiceKit.KinRing(new SceneObject("other").Transform, .1f);
        Pass(.01f);
        Assert.Single(Find.All<MeshRenderer>(), ring => ring.Name == "KinRing");
    }
}
