using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Tests;

/// <summary>Shadows are kept from frame to frame and updated only where something changed. Players must not notice that.</summary>
public class ShadowTests
{
    [Theory]
    [InlineData("walk", 1)]
    [InlineData("walk-cascades", 4)]
    public void Cached_shadows_look_like_newly_drawn_ones(string name, int cascades)
    {
        var camera = Studio.Clear(new(-9, 3, -8), new(0, .5f, 4));
        RenderSettings.Quality = RenderQuality.Levels[0] with { Cascades = cascades, ShadowDistance = 20, ShadowSize = 512 };
        Studio.PutGround(new(.5f, .48f, .4f));
        Dice dice = new(7);
        List<MeshRenderer> things = [];
        for (var i = 0; i < 90; i++)
        {
            var mesh = i % 2 == 0 ? Primitives.Cube : Primitives.Capsule;
            things.Add(Studio.Put(mesh, new(dice.Around(14), .4f, dice.Around(14)), new(.6f, .45f, .35f)));
            things[i].Transform.LocalScale = new(dice.Between(.2f, .5f), dice.Between(.5f, 1.2f), .3f);
        }

        // Walks past objects of which some move, some vanish and some come back.
        for (var frame = 0; frame < 60; frame++)
        {
            camera.Transform.Position += new Vector3(.25f, 0, .04f);
            things[frame].Transform.Position += new Vector3(0, 0, 1.5f);
            things[0].Transform.Position += new Vector3(.05f, 0, 0);
            if (frame % 6 == 0) things[60 + frame / 6].Enabled = false;
            if (frame % 12 == 11) things[60 + frame / 12].Enabled = true;
            Studio.Window.Step();
        }
        var kept = Studio.Take(name, 1);
        Assert.InRange(kept.Difference(Studio.TakeWithNewShadows(name + "-fresh")), 0, .003f);
        Assert.True(kept.Colours() > 60);
    }

    [Fact]
    public void A_place_that_is_put_elsewhere_as_a_whole_stands_there_at_once()
    {
        Studio.Clear(new(-9, 5, -8), new(0, .5f, 4));
        RenderSettings.Quality = RenderQuality.Levels[0] with { Cascades = 1, ShadowDistance = 20, ShadowSize = 512 };
        Studio.PutGround(new(.5f, .48f, .4f));
        SceneObject place = new("Place");
        for (var i = 0; i < 90; i++)
            Studio.Put(Primitives.Cube, new(1.5f * (i % 10) - 7, .3f, 1.5f * (i / 10) - 4), new(.6f, .45f, .35f))
                .Transform.SetParent(place.Transform);
        for (var frame = 0; frame < 40; frame++) Studio.Window.Step();
        place.Transform.Position += new Vector3(.7f, 0, .7f);
        var kept = Studio.Take("place");
        Assert.InRange(RenderStatistics.LastFrame.ShadowCasters, 0, 30);
        Assert.InRange(kept.Difference(Studio.TakeWithNewShadows("place-fresh")), 0, .003f);
    }

    [Fact]
    public void Shadows_stay_when_only_the_eye_moves()
    {
        var camera = Studio.Clear(new(0, 9, -10), default);
        RenderSettings.Quality = RenderQuality.Levels[0] with { Cascades = 1, ShadowDistance = 16, ShadowSize = 512 };
        Studio.PutGround(new(.5f, .48f, .4f)).Shadows = ShadowMode.Off;
        Studio.Put(Primitives.Capsule, new(0, 1, 0), new(.6f, .45f, .35f));
        for (var frame = 0; frame < 40; frame++) Studio.Window.Step();
        for (var step = 0; step < 2; step++)
        {
            camera.Transform.Position += new Vector3(3, 0, 0);
            Studio.Window.Step();
        }
        var kept = Studio.Take("eye", 1);
        Assert.InRange(kept.Difference(Studio.TakeWithNewShadows("eye-fresh")), 0, .003f);
    }

    /// <summary>
    /// A man whose legs throw no shadow seems to float. With medium and low graphics there is a single coarse map, whose soft edges were
    /// broader than a leg.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Even_a_leg_throws_a_shadow_at_every_quality(int level)
    {
        Studio.Clear(new(1, 4, -3), new(.6f, 0, 0));
        RenderSettings.Quality = RenderQuality.Levels[level];
        Studio.PutGround(new(.5f, .48f, .4f));
        Studio.Put(Primitives.Cube, new(0, .5f, 0), new(.6f, .45f, .35f)).Transform.LocalScale = new(.09f, 1, .09f);
        Studio.Put(Primitives.Cube, new(0, .5f, 1.5f), new(.6f, .45f, .35f)).Transform.LocalScale = new(.8f, 1, .8f);
        var picture = Studio.Take($"leg-{level}");
        var away = Vector3.Transform(Vector3.UnitZ, Light.Sun!.Transform.Rotation) with { Y = 0 };
        var dark = Enumerable.Range(4, 10).Average(step => LightAt(0, step));
        Assert.InRange((LightAt(-1, 8) - dark) / (LightAt(-1, 8) - LightAt(1.5f, 8)), .75f, 1.1f);

        float LightAt(float z, int step) => picture.Light(new Vector3(0, 0, z) + away * (step * .1f));
    }
}
