using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Content.Strongholds.Towers;
using Harness.Capture;
using Harness.Gallery;

namespace Harness.Probes;

/// <summary>
/// Photographs and measures everything in a battle, to compare the sizes: the views that its scene has, then every level of a tower,
/// then all who go on foot and must walk some metres. The program ends with 0 when all was well; any error that is logged counts
/// against it.
/// </summary>
internal sealed class RelativeScaleRuntimeProbe : Component
{
    private const float WalkDistance = 8, MinWalked = .2f, SettleSeconds = .5f, WalkSeconds = 2, Frame = 1 / 30f;

    private readonly List<string> checks = [], errors = [];
    private Routine trial = null!;

    /// <summary>Things side by side: the view's name, their root, its middle, and the metres that it shows from side to side.</summary>
    public List<(string Name, SceneObject Root, Vector3 Centre, float Width)> Views { get; } = [];

    public Tower Tower { get; set; } = null!;

    public Template[] Units { get; set; } = [];

    /// <summary>Where the first unit stands, and how far apart they are.</summary>
    public (Vector3 First, Vector3 Apart) Row { get; set; }

    public string Output { get; set; } = "";

    private static Camera View => Camera.Main!;

    protected override void OnCreate() => Log.Written += Notice;

    protected override void OnStart() => trial = Run(Look());

    /// <summary>Ends the program if the trial breaks off, so that no script waits for a verdict.</summary>
    protected override void OnUpdate()
    {
        if (trial.Failure is not null) Platform.Current.Quit(1);
    }

    protected override void OnDestroy() => Log.Written -= Notice;

    private void Notice(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception) errors.Add(line.Message);
    }

    private IEnumerator<Wait> Look()
    {
        Clock.FixedFrameSeconds = Frame;
        ShaderGlobals.Set("_StorybookNight", 0f);
        foreach (var view in Views) view.Root.SetActive(false);
        Tower.Owner.SetActive(false);
        yield return Wait.Frame;
        foreach (var (name, root, centre, width) in Views)
        {
            root.SetActive(true);
            yield return Wait.For(Capture(name, 2400, 900, centre - new Vector3(0, 0, 120), width / 2 * 900 / 2400));
            root.SetActive(false);
        }
        Tower.Owner.SetActive(true);
        yield return Wait.Frame;
        for (var level = 0; level <= Tower.Level.MaximumLevel; level++) yield return Wait.For(Raise(level));
        Tower.Owner.SetActive(false);
        yield return Wait.For(March());
        File.WriteAllLines(Path.Combine(Output, "runtime-checks.txt"), [.. checks, .. errors.Select(static error => $"FAIL: {error}")]);
        File.WriteAllText(Path.Combine(Output, "result.txt"), errors.Count == 0 ? "PASS" : "FAIL");
        Log.Info($"[Gallery] {(errors.Count == 0 ? "OK" : $"FAIL: {string.Join("; ", errors)}")}");
        // If this scene is also to be photographed, the photographer ends the program.
        if (errors.Count > 0 || Find.First<Photographer>() is null) Platform.Current.Quit(errors.Count == 0 ? 0 : 1);
    }

    private IEnumerator<Wait> Raise(int level)
    {
        Tower.Level.SetLevel(level);
        Tower.Level.ApplyCurrentLevel();
        // The tower changes at once, not stone by stone.
        if (Tower.Get<TowerLook>() is { } look) look.Level = level;
        yield return Wait.Seconds(SettleSeconds);
        Bounds bounds = default;
        foreach (var part in Tower.Owner.GetAllInChildren<MeshRenderer>())
            if (part.IsActiveAndEnabled) bounds = bounds.With(part.Bounds);
        if (bounds == default)
        {
            errors.Add($"Invisible runtime tower {level}");
            yield break;
        }
        checks.Add($"Tower level {level}: world bounds {bounds.Size.Format(2)}; model scale {Tower.Transform.Scale.Format(2)}");
        yield return Wait.For(Capture($"runtime-tower-{level}", 1200, 1000, Tower.Transform.Position + new Vector3(0, 12, -40), 13.5f));
    }

    private IEnumerator<Wait> March()
    {
        var units = Units.Select((kind, i) => kind.Spawn(Row.First + i * Row.Apart, Quaternion.Identity).Get<Fighter>()!).ToArray();
        yield return Wait.Seconds(SettleSeconds);
        for (var i = 0; i < units.Length; i++)
        {
            var unit = units[i];
            if (!unit.Walker.IsOnGround) errors.Add($"No navigation connection: {unit.Name}");
            var (cameraPosition, halfHeight) = (unit.Transform.Position + new Vector3(0, .5f, 15), unit.Get<Boss>() is null ? 3 : 5);
            yield return Wait.For(Capture($"runtime-unit-{i}", 900, 900, cameraPosition, halfHeight, yaw: 180));
            if (unit.Get<Enemy>() is { } foe) foe.Enabled = false;
            if (unit.Get<WarriorAI>() is { } behaviour) behaviour.Enabled = false;
        }
        foreach (var unit in units)
        {
            unit.EnterArena();
            unit.Walker.Stopped = false;
            unit.Walker.SendTo(unit.Transform.Position + Vector3.UnitZ * WalkDistance);
        }
        var startPositions = units.Select(static unit => unit.Transform.Position).ToArray();
        yield return Wait.Seconds(WalkSeconds);
        foreach (var (unit, start) in units.Zip(startPositions))
        {
            var moved = Vector3.Distance(unit.Transform.Position, start);
            checks.Add(string.Create(CultureInfo.InvariantCulture, $"{unit.Name}: moved {moved:F2}m; root scale {unit.Transform.Scale.Format(2)}"));
            if (moved < MinWalked) errors.Add($"Movement failed: {unit.Name}");
        }
    }

    /// <param name="halfHeight">Metres from the middle of the picture to its top.</param>
    private IEnumerator<Wait> Capture(string name, int width, int height, Vector3 cameraPosition, float halfHeight, float yaw = 0)
    {
        if (Platform.Current.HasGraphics)
        {
            (View.Orthographic, View.HalfHeight, View.Aspect) = (true, halfHeight, (float)width / height);
            View.Transform.Place(cameraPosition, Rotations.Euler(0, yaw, 0));
            // A crowd draws only the bodies that the camera saw when the frame began.
            yield return Wait.EndOfFrame;
            yield return Wait.EndOfFrame;
            using RenderTarget film = new(width, height, name);
            View.Save(film, Path.Combine(Output, name + ".png"));
        }
    }
}
