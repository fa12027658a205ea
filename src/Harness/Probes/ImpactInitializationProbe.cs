using Battlefield.Scenes;
using Content.Strongholds.Fire;
using Content.Strongholds.Marks;

namespace Harness.Probes;

/// <summary>
/// Measures on a player's own device what the first shells cost that strike in a battle. Files in the folder "impact-cost-probe" of his
/// data control it: "enabled" switches it on if it is there when the game starts, and each "run" asks for a report about the next
/// twenty seconds. The text of that file can leave out parts of each strike: "no-projector", "no-light", "no-particles" or "none".
/// </summary>
public sealed class ImpactInitializationProbe : Component
{
    private const string Folder = "impact-cost-probe", Whole = "full", Nothing = "none";
    private const float MeasuredSeconds = 20;

    private static readonly (string Name, string Unit)[] Counters =
    [
        ("Main Thread", "time in nanoseconds"), ("Render Thread", "time in nanoseconds"),
        (Profiler.Compiling, "time in nanoseconds"), (Profiler.Upload, "time in nanoseconds"),
        (Profiler.Instantiating, "time in nanoseconds"), (ShellStrike.Showing, "time in nanoseconds"),
        (MissileFigure.ImpactProfilerName, "time in nanoseconds"), ("effects", "time in nanoseconds"), ("sound", "time in nanoseconds"),
        ("draw", "time in nanoseconds"), ("garbage collections", "count"), ("garbage", "bytes"),
    ];

    private readonly ControlFolder files = new(Folder);
    private ImpactReport? report;
    private double until;
    private (int Collections, long Garbage) heapBefore;

    private static (int Collections, long Garbage) Heap => (GC.CollectionCount(0), GC.GetTotalAllocatedBytes());

    public static void Install()
    {
        if (new ControlFolder(Folder).IsSwitchedOn) Game.Lasting.Add("ImpactInitializationProbe").Add<ImpactInitializationProbe>();
    }

    protected override void OnEnable() => ShellStrike.Shown += ConfigureEffect;

    protected override void OnUpdate()
    {
        if (report is null) Await();
        else Note(report);
    }

    protected override void OnDisable()
    {
        ShellStrike.Shown -= ConfigureEffect;
        if (report is not null) Listen(false);
        report = null;
    }

    private static void Listen(bool isOn)
    {
        (Profiler.TimesSections, Profiler.TimesStages) = (isOn, isOn);
        _ = Profiler.Take();
    }

    private static int SwitchOff<T>(ShellStrike effect, bool isOff)
        where T : Component
    {
        var parts = effect.Owner.GetAllInChildren<T>(includeInactive: true);
        // The effect enables its light by itself, so the whole object is switched off.
        if (isOff)
            foreach (var part in parts) part.Owner.SetActive(false);
        return parts.Length;
    }

    private void Await()
    {
        if (Profiler.TimesSections || files.Take(ControlFolder.Request) is not { } mode) return;
        report = new()
        {
            Mode = mode.Length > 0 ? mode : Whole, Gpu = Screen.Device,
            Available = [.. Counters.Select(static counter => $"{counter.Name} [{counter.Unit}]")],
        };
        until = Clock.RealNow + MeasuredSeconds;
        Listen(true);
        heapBefore = Heap;
    }

    private void Note(ImpactReport report)
    {
        var heap = Heap;
        var values = Profiler.Take().GroupBy(static part => part.Name)
            .ToDictionary(static part => part.Key, static part => Nanoseconds(part.Sum(static calls => calls.Milliseconds)));
        values["Main Thread"] = Nanoseconds(Clock.FrameMilliseconds - Clock.DrawMilliseconds);
        values["Render Thread"] = Nanoseconds(Clock.DrawMilliseconds);
        (values["garbage collections"], values["garbage"]) = (heap.Collections - heapBefore.Collections, heap.Garbage - heapBefore.Garbage);
        report.Frames.Add(new(
            Clock.Frame - 1, Clock.RealNow, Clock.RealDelta * 1000,
            [.. Counters.Select(counter => new ImpactReport.Counter(counter.Name, values.GetValueOrDefault(counter.Name)))
                .Where(static counter => counter.Value > 0)]));
        // Garbage that was left by this measurement isn't the game's.
        heapBefore = Heap;
        if (Clock.RealNow < until) return;
        Listen(false);
        this.report = null;
        Log.Info($"Impact report: {files.Save(string.Join('_', report.Mode.Split(Path.GetInvalidFileNameChars())), report)}");

        static long Nanoseconds(double milliseconds) => (long)(milliseconds * 1e6);
    }

    private void ConfigureEffect(ShellStrike effect)
    {
        if (report is null) return;
        var mode = report.Mode;
        report.Impacts.Add(new(
            Clock.Frame, Clock.RealNow, effect.Name,
            SwitchOff<GroundMark>(effect, mode is "no-projector" or Nothing),
            SwitchOff<Light>(effect, mode is "no-light" or Nothing),
            SwitchOff<MeshRenderer>(effect, mode is "no-particles" or Nothing)));
    }
}
