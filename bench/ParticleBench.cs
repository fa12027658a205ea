using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;

namespace Bench;

/// <summary>Measures 2,000 particles in eddying air, which are moved and turned into vertices, but not drawn.</summary>
internal static class ParticleBench
{
    private const int Frames = 3000;

    public static void Run()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var system = new SceneObject("Air").Add<ParticleSystem>();
        (system.Capacity, system.Rate, system.Lifetime, system.Prewarms) = (2000, 1100, 2, true);
        (system.EddySpeed, system.Gravity, system.Drag, system.Spin) = (1, .2f, 1, 90);
        (system.ColourOverLife, system.SizeOverLife) = (Gradient.Line(Colour.White, Colour.Clear), Curve.Line(.5f, 1));
        system.Play();
        BatchBuffer corners = new();
        for (var i = 0; i < Frames; i++) Frame();
        var taken = Measure.Bytes(1, Frame);
        Console.WriteLine($"  {system.Count} live, {taken} bytes");
        Measure.Print("a frame", Measure.Times(Frames, Frame));
        system.Owner.DestroyNow();

        void Frame()
        {
            Game.Step();
            corners.Clear();
            _ = system.Bounds;
            system.Fill(camera, corners);
        }
    }
}
