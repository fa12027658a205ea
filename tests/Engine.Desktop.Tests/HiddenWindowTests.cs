using System.Diagnostics;
using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using SDL;

namespace Engine.Desktop.Tests;

public class HiddenWindowTests
{
    /// <summary>Without a picture, nothing but the window itself keeps frames from following each other at full speed.</summary>
    [Fact]
    public unsafe void A_hidden_window_draws_nothing_keeps_its_pace_and_returns_with_a_whole_picture()
    {
        Studio.Clear(new(-9, 5, -8), new(0, .5f, 4));
        RenderSettings.Quality = RenderQuality.Levels[0] with { Cascades = 1, ShadowDistance = 20, ShadowSize = 512 };
        Studio.PutGround(new(.5f, .48f, .4f));
        var thing = Studio.Put(Primitives.Cube, new(0, .5f, 0), new(.6f, .45f, .35f));
        // Until all shaders are compiled, hidden frames are drawn as well.
        var last = Studio.Take("hidden", 80);

        var pictures = 0;
        Camera.AfterDraw += Count;
        SDL3.SDL_HideWindow(Studio.Window.Handle);
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; frame < 40; frame++)
        {
            thing.Transform.Position += new Vector3(0, 0, .1f);
            Studio.Window.Step();
        }
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        SDL3.SDL_ShowWindow(Studio.Window.Handle);
        Camera.AfterDraw -= Count;
        Assert.Equal(0, pictures);
        Assert.InRange(seconds, .6, double.MaxValue);

        var first = Studio.Take("returned", 1);
        Assert.InRange(first.Difference(Studio.TakeWithNewShadows("returned-fresh")), 0, .003f);
        Assert.InRange(first.Difference(last), .01f, 1);

        void Count(Camera camera) => pictures++;
    }
}
