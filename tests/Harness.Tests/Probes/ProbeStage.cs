using Engine;
using Engine.Graphics;

namespace Harness.Tests.Probes;

/// <summary>A scene with nothing but a camera, on a machine without graphics whose user has his own data folder.</summary>
internal sealed class ProbeStage : Platform, IDisposable
{
    private readonly Platform before = Current;
    private readonly (int Wide, int High, RenderQuality Quality) picture = (Screen.Width, Screen.Height, RenderSettings.Quality);

    public ProbeStage(params string[] arguments)
    {
        Arguments = ["game", .. arguments.Select(word => word + (word.EndsWith('=') ? DataFolder : ""))];
        (Current, Clock.FixedFrameSeconds) = (this, 1 / 30f);
        Screen.Resize(64, 36);
        Game.Register("Bench", static _ => Eye = new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>());
        Game.Load("Bench");
        Game.Step();
    }

    public static Camera Eye { get; private set; } = null!;

    public override bool HasGraphics => false;

    public override IReadOnlyList<string> Arguments { get; }

    public override string DataFolder { get; } = Directory.CreateTempSubdirectory("orvane-probe").FullName;

    public void Write(string file, string text = "")
    {
        var path = Path.Combine(DataFolder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Runs frames until a file of that name exists, and returns its text.</summary>
    public string Await(string folder, string pattern)
    {
        for (var frame = 0; frame < 3000; frame++)
        {
            if (Directory.GetFiles(Path.Combine(DataFolder, folder), pattern) is [var found, ..]) return File.ReadAllText(found);
            Game.Step();
        }
        throw new TimeoutException($"There is no {pattern}.");
    }

    public void Dispose()
    {
        foreach (var probe in Game.Lasting.Roots.ToArray())
            if (probe.Name.EndsWith("Probe", StringComparison.Ordinal)) probe.Owner.Destroy();
        Game.Step();
        (Current, Clock.FixedFrameSeconds, Clock.Scale) = (before, 0, 1);
        Screen.Resize(picture.Wide, picture.High);
        RenderSettings.Quality = picture.Quality;
        Directory.Delete(DataFolder, recursive: true);
    }
}
