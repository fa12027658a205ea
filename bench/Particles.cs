using System.Diagnostics;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;

internal static class Particles
{
    public static void Run()
    {
        Clock.FixedFrame = 1 / 60f;
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var system = new SceneObject("Air").Add<ParticleSystem>();
        (system.Capacity, system.Rate, system.Lifetime, system.Prewarms) = (2000, 1100, 2, true);
        (system.Swirl, system.Gravity, system.Drag, system.Spin) = (1, .2f, 1, 90);
        system.ColourOverLife = Gradient.Line(Colour.White, Colour.Clear);
        system.SizeOverLife = Curve.Line(.5f, 1);
        system.Play();
        BatchBuffer corners = new();
        TimeSpan best = TimeSpan.MaxValue, draw = TimeSpan.MaxValue;
        long heap = 0;
        for (var i = 0; i < 3000; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            Game.Step();
            var mid = Stopwatch.GetTimestamp();
            corners.Clear();
            _ = system.Bounds;
            system.Fill(camera, corners);
            var taken = Stopwatch.GetElapsedTime(start);
            if (taken < best) (best, draw) = (taken, Stopwatch.GetElapsedTime(mid));
            heap = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Console.WriteLine($"particles: {best.TotalMilliseconds:0.000} ms for {system.Count}, of it {draw.TotalMilliseconds:0.000} ms to fill the corners, {heap} bytes");
    }
}
