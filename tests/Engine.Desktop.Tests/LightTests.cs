using System.Numerics;
using Engine.Graphics;

namespace Engine.Desktop.Tests;

public class LightTests
{
    [Fact]
    public void The_sun_lights_things_and_they_throw_shadows()
    {
        Studio.Clear(new(0, 3, -8), new(0, .8f, 0));
        Studio.PutGround(new(.5f, .5f, .42f));
        Studio.Put(Primitives.Cube, new(-1.4f, .5f, 0), new(.6f, .3f, .25f));
        Studio.Put(Primitives.Sphere, new(0, .5f, 0), new(.2f, .5f, .5f));
        var post = Studio.Put(Primitives.Capsule, new(1.5f, 1, 0), new(.7f, .6f, .4f));
        var picture = Studio.Take("light");
        var shadow = post.Transform.Position + new Vector3(3, -1, -2.1f);
        Assert.True(picture.Light(shadow) < .8f * picture.Light(shadow + new Vector3(0, 0, 2)));

        post.Transform.Position += new Vector3(0, 0, 30);
        picture = Studio.Take("light-gone", 1);
        Assert.Equal(picture.Light(shadow + new Vector3(0, 0, 2)), picture.Light(shadow), .05f);
    }

    [Fact]
    public void Lamps_light_what_is_near_them()
    {
        Studio.Clear(new(0, 2.5f, -7), new(0, .8f, 0));
        Light.Sun!.Intensity = 0;
        Studio.PutGround(new(.5f, .5f, .45f), cells: 60);
        for (var i = -3; i <= 3; i++) Studio.Put(Primitives.Cylinder, new(i * 1.6f, 1, 1.5f), new(.6f, .6f, .55f));
        foreach (var (x, colour) in new[] { (-2.4f, new Numerics.Colour(1, .6f, .25f)), (2.4f, new(.35f, .6f, 1)) })
        {
            var lamp = new SceneObject("Lamp").Add<Light>();
            lamp.Transform.Position = new(x, 1.2f, 0);
            (lamp.Colour, lamp.Intensity, lamp.Range) = (colour, 2.5f, 6);
        }
        var picture = Studio.Take("lamps");
        Vector3 warm = picture.At(new Vector3(-2.4f, 0, -.5f)), cold = picture.At(new Vector3(2.4f, 0, -.5f));
        var dark = picture.At(new Vector3(0, 0, -4));
        Assert.True(warm.X > warm.Z && cold.Z > cold.X);
        Assert.True(warm.X > dark.X * 1.3f && cold.Z > dark.Z * 1.2f);
    }

    [Fact]
    public void Far_things_sink_into_the_haze_and_low_ones_into_the_mist()
    {
        Studio.Clear(new(0, 3, -6), new(0, 1.5f, 10));
        (RenderSettings.FogDensity, RenderSettings.MistDensity) = (.03f, .9f);
        Studio.PutGround(new(.3f, .35f, .2f), cells: 40);
        for (var i = 0; i < 7; i++) Studio.Put(Primitives.Capsule, new(-3 + i * 1.4f, 1, i * i * 1.6f), new(.15f, .12f, .1f));
        var picture = Studio.Take("haze");
        float near = picture.Light(new Vector3(-3, 1.5f, 0)), far = picture.Light(new Vector3(5.4f, 1.5f, 57.6f));
        Assert.True(far > near * 1.6f);

        // The mist lies about the feet of things.
        RenderSettings.MistDensity = 0;
        var clear = Studio.Take("haze-without-mist");
        Assert.True(MistAt(.3f) > MistAt(1.8f) + .2f);

        float MistAt(float height)
        {
            Vector3 place = new(-.2f, height, 6.4f);
            return picture.Light(place) / clear.Light(place);
        }
    }
}
