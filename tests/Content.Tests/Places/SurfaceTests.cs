using Content.Places;
using Content.Shaders;
using Engine;
using Engine.Desktop;
using Engine.Graphics;

namespace Content.Tests.Places;

public class SurfaceTests
{
    [Fact]
    public void Every_surface_can_be_drawn_in_every_season_with_all_its_switches()
    {
        ContentShaders.Load();
        using DesktopWindow window = new("Surfaces", 64, 36, offscreen: true);
        List<string> faults = [];
        Log.Written += Listen;
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 0, -3);
        new SceneObject("Sun").Add<Light>().IsSun = true;
        List<SceneObject> samples = [];
        foreach (var name in Names())
        {
            var shader = Shader.Find(name)!;
            foreach (var keyword in shader.Keywords.Prepend(""))
            {
                Material material = new(shader);
                if (keyword.Length > 0) material.SetKeyword(keyword, true);
                var sample = new SceneObject(name).Add<MeshRenderer>();
                (sample.Mesh, sample.Material) = (Primitives.Cube, material);
                samples.Add(sample.Owner);
            }
        }
        foreach (var theme in ArenaTheme.Presets.Values)
        {
            Weather.Mix(theme, theme, 1, null);
            RenderSettings.Sky = Weather.Sky(theme);
            window.Step();
        }
        Log.Written -= Listen;
        RenderSettings.Sky = null;
        foreach (var sample in samples) sample.Destroy();

        Assert.InRange(samples.Count, 20, 200);
        Assert.Empty(faults);

        void Listen(LogLine line)
        {
            if (line.Kind == LogKind.Error) faults.Add(line.Message);
        }
    }

    private static IEnumerable<string> Names()
    {
        var texts = typeof(ContentShaders).Assembly;
        foreach (var file in texts.GetManifestResourceNames().Where(static file => file.StartsWith("Shaders/", StringComparison.Ordinal)))
        {
            using StreamReader lines = new(texts.GetManifestResourceStream(file)!);
            while (lines.ReadLine() is { } line)
                if (line.StartsWith("#pragma name ", StringComparison.Ordinal)) yield return line[13..].Trim();
        }
    }
}
