using System.Diagnostics;
using Engine;
using Engine.Desktop;
using Engine.Graphics;

namespace Bench;

/// <summary>Measures how long a new process takes until its first frame is drawn.</summary>
internal static class StartBench
{
    /// <summary>Environment variable that is set in the process to be measured.</summary>
    private const string Child = "BENCH_START_CHILD";

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(Child) is not null)
        {
            Draw();
            return;
        }
        Measure.Print("process start to first picture", Measure.Times(7, Start));
    }

    private static void Start()
    {
        ProcessStartInfo info = new("dotnet", [typeof(StartBench).Assembly.Location, "start"]) { RedirectStandardOutput = true };
        info.Environment[Child] = "1";
        using var process = Process.Start(info)!;
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException("The measured process failed.");
    }

    private static void Draw()
    {
        using DesktopWindow window = new("Start", 1280, 720, offscreen: true);
        RenderSettings.Sky = new(Shader.Find("Sky/Air"));
        var sun = new SceneObject("Sun").Add<Light>();
        sun.IsSun = true;
        sun.Transform.Rotation = System.Numerics.Quaternion.CreateFromYawPitchRoll(2, .4f, 0);
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 1, -5);
        var thing = new SceneObject("Sphere").Add<MeshRenderer>();
        (thing.Mesh, thing.Material) = (Primitives.Sphere, new(Shader.Find("Standard")));
        window.Step();
        window.Finish();
    }
}
