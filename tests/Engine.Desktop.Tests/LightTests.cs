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
        Studio.Put(Primitives.Capsule, new(1.5f, 1, 0), new(.7f, .6f, .4f));
        var picture = Studio.Take("light");
        Assert.True(picture.Colours() > 40);
    }
}
