using System.Numerics;
using Engine.Graphics;

namespace Engine.Desktop.Tests;

public class GarbageTests
{
    [Fact]
    public void A_frame_leaves_nothing_on_the_heap()
    {
        var camera = Studio.Clear(new(0, 2, -6), new(0, 1, 0));
        Studio.PutGround(new(.4f, .4f, .35f));
        var mover = Studio.Put(Primitives.Capsule, new(0, 1, 0), new(.2f, .5f, .5f));
        var fire = Studio.Put(Primitives.Sphere, new(2, 1, 0), new(1, .5f, .2f), "Sprites/Default");
        fire.Material!.Blend = BlendMode.Additive;
        var line = new SceneObject("Line").Add<LineRenderer>();
        line.Material = new(Shader.Find("Sprites/Default"));
        line.SetPoints([new(-2, 1, 0), new(-2, 2, 1)]);
        new SceneObject("Lamp").Add<Light>().Transform.Position = new(1, 1, -1);
        Walk(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Walk(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Walk(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                mover.Transform.Position += new Vector3(.01f, 0, 0);
                camera.Transform.Position += new Vector3(.05f, 0, 0);
                Studio.Window.Step();
            }
        }
    }
}
