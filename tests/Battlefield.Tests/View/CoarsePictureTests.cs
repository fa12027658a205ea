using System.Numerics;
using Battlefield.Land;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;
using Content.Armies;
using Engine;
using Engine.Desktop;
using Engine.Graphics;
using Engine.Numerics;

namespace Battlefield.Tests.View;

/// <summary>Slow graphics cards draw the world with fewer pixels than the screen has.</summary>
public sealed class CoarsePictureTests
{
    /// <summary>At half the resolution, men in the middle of a fight were cones without legs.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(30)]
    public void Bodies_lose_only_what_the_pixels_cannot_show(float distance) =>
        Assert.Equal(DetailAt(2 * distance, 1), DetailAt(distance, .5f));

    /// <summary>At half the resolution, whole woods were smooth lumps whenever a battle began.</summary>
    [Fact]
    public void Trees_keep_their_leaves()
    {
        Army(0, .5f);
        Screen.Resize(1366, 768);
        LandForm land = new(BattleMap.Get("Shatoy"));
        Camera.Main!.Transform.Place(new(60, land.HeightAt(60, 60) + 54, 60), Rotations.About(Vector3.UnitX, 90));
        var detail = new SceneObject("Land").Add<DetailByZoom>();
        detail.Land = land;
        MeshRenderer[] forms = [.. Enumerable.Range(0, 3).Select(static _ => new SceneObject("Tree").Add<MeshRenderer>())];
        detail.Add(forms);
        Game.Step();
        Assert.Equal([false, true], forms[1..].Select(static form => form.ForcedOff));
    }

    /// <summary>Every third bar looked empty, and arrows in flight came and went.</summary>
    [Fact]
    public void Health_and_arrows_can_be_seen_wherever_they_are()
    {
        var army = Army(20, .5f);
        var (isSoftware, quality) = (RenderSettings.IsSoftware, RenderSettings.Quality);
        using DesktopWindow window = new("Coarse picture", 1280, 720, offscreen: true);
        var view = Camera.Main!;
        (view.Background, view.Effects) = (Colour.White, false);
        List<Vector3> bars = [], arrows = [];
        for (var i = 0; i < 20; i++)
        {
            bars.Add(new(-3, i * .33f - 3, 0));
            var bar = army.Bars.Add();
            (bar.At, bar.Width, bar.Colour, bar.Health, bar.ShowsLoss) = (bars[i], .82f, new(0, 0, 1), .2f, false);
            var arrow = new SceneObject("Arrow").Transform;
            arrow.Place(bars[i] with { X = 3 }, Rotations.About(Vector3.UnitY, 90));
            army.Track(arrow, MissileKind.Arrow);
            arrows.Add(arrow.Position - new Vector3(.3f, 0, 0));
        }
        for (var frame = 0; frame < 3; frame++) window.Step();
        var picture = Screenshot.Take()!;
        (RenderSettings.IsSoftware, RenderSettings.Quality) = (isSoftware, quality);

        Assert.All(bars, bar => Assert.Contains(Around(bar - new Vector3(.3f, 0, 0)), static pixel => pixel.Z > pixel.X));
        Assert.All(arrows, arrow => Assert.Contains(Around(arrow), static pixel => pixel.X < .7f));

        // Returns the colours above and below a place.
        IEnumerable<Vector3> Around(Vector3 place)
        {
            var seen = view.WorldToViewport(place);
            for (var row = -4; row <= 4; row++)
            {
                var at = (((int)(seen.Y * picture.Height) + row) * picture.Width + (int)(seen.X * picture.Width)) * 4;
                yield return new Vector3(picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2]) / 255;
            }
        }
    }

    private static int DetailAt(float distance, float scale)
    {
        var army = Army(distance, scale);
        army.Enlist(FighterKind.Archer, new SceneObject("Archer").Transform, Banner.First);
        Game.Step();
        return army.Census.ToList().IndexOf(1);
    }

    /// <summary>Returns an army without fighters, at which a camera looks from some metres away.</summary>
    private static ArmyView Army(float distance, float scale)
    {
        _ = new Field();
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        (eye.Transform.Position, eye.Scale) = (new(0, 0, -distance), scale);
        return new SceneObject("Army").Add<ArmyView>();
    }
}
