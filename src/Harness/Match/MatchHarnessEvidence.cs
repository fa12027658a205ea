using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match;
using Harness.Capture;
using Harness.Replay;

namespace Harness.Match;

/// <summary>
/// Photographs a match while it plays itself, the whole screen from time to time and what happens where it happens, and looks in
/// the end whether the scene is put together as players need it.
/// </summary>
[Order(10000)]
public sealed partial class MatchHarnessEvidence : Component
{
    private const int Width = 1280, Height = 720, UsualCaptures = 40;

    private readonly HashSet<GameplayFeedbackEventType> events = [];
    private readonly Dictionary<GameplayFeedbackEventType, double> nextAllowed = [];
    private readonly List<string> notes = [], screenshots = [], checks = [];
    private MatchHarnessConfig config = new();
    private Camera? eye;
    private double sincePeriodic = double.MaxValue;
    private bool isClosed;

    public IReadOnlyList<string> Notes => notes;

    /// <summary>The names of the pictures' files.</summary>
    public IReadOnlyList<string> Screenshots => screenshots;

    public IReadOnlyList<string> CompositionChecks => checks;

    public string ScreenshotDirectory { get; private set; } = "";

    public bool WantsCaptures => config.CaptureIntervalSeconds > 0 || events.Count > 0;

    private int MaximumCaptures => config.MaximumCaptures < 1 ? UsualCaptures : config.MaximumCaptures;

    private bool CanShoot => !isClosed && eye != null && Platform.Current.HasGraphics && screenshots.Count < MaximumCaptures;

    public static MatchHarnessEvidence Attach(SceneObject host, MatchHarnessConfig config)
    {
        var made = host.Add<MatchHarnessEvidence>();
        made.Configure(config);
        return made;
    }

    /// <summary>Ends the pictures; what the scene looks like now goes into the report.</summary>
    public void CloseAndVerify()
    {
        if (isClosed) return;
        isClosed = true;
        GameplayFeedbackEvents.Raised -= Shoot;
        if (screenshots.Count >= MaximumCaptures) notes.Add($"capture budget hit ({MaximumCaptures} shots)");
        if (config.VerifyComposition) checks.AddRange(Verify());
    }

    protected override void OnLateUpdate()
    {
        if (!CanShoot || config.CaptureIntervalSeconds <= 0) return;
        sincePeriodic += Clock.Delta;
        if (sincePeriodic < config.CaptureIntervalSeconds) return;
        sincePeriodic = 0;
        Run(ShootScreen());
    }

    protected override void OnDestroy() => GameplayFeedbackEvents.Raised -= Shoot;

    private void Configure(MatchHarnessConfig wanted)
    {
        (config, eye) = (wanted, Camera.Main);
        foreach (var name in wanted.ShootOn.Where(static name => !string.IsNullOrWhiteSpace(name)))
            if (Enum.TryParse<GameplayFeedbackEventType>(name.Trim(), ignoreCase: true, out var type) && Enum.IsDefined(type)) events.Add(type);
            else notes.Add($"unknown capture event '{name}'");
        if (!WantsCaptures) return;
        ScreenshotDirectory = Path.GetFullPath(wanted.CaptureDirectory.Length > 0
            ? wanted.CaptureDirectory
            : Path.Combine(JsonHarnessReportPort.DefaultFolder, "shots"));
        if (!Platform.Current.HasGraphics)
        {
            notes.Add("captures requested under a null graphics device; no screenshots were written");
            return;
        }
        Screen.Resize(Width, Height);
        // Where time is made up, most of it would go into frames of which there is no picture.
        Screen.IsDrawn = Clock.FixedFrame <= 0;
        Directory.CreateDirectory(ScreenshotDirectory);
        if (eye == null) notes.Add("captures requested without a main game camera");
        else GameplayFeedbackEvents.Raised += Shoot;
    }

    /// <summary>The whole picture with its interface, when its frame is finished, and the land with everybody on it from above.</summary>
    private IEnumerator<Wait> ShootScreen()
    {
        LookAtFight();
        // What hangs over people follows them only then.
        yield return Wait.Frame;
        yield return Wait.For(ReplayFrameCapture.Draw());
        var name = $"{screenshots.Count:D3}_{Math.Round(Clock.Now):0}s.png";
        Save($"shot_{name}", Screenshot.Take);
        PvPArenaOverviewCapture.Save(Path.Combine(ScreenshotDirectory, $"land_{name}"));
    }

    /// <summary>A player would look at whoever is nearest to his houses.</summary>
    private static void LookAtFight()
    {
        var player = Find.First<Commander>()!;
        if (player.LocalVillage.OrNull()?.Transform.Position is not { } home) return;
        var nearest = Find.All<Enemy>().MinBy(foe => Vector3.DistanceSquared(foe.Transform.Position, home));
        if (nearest != null) player.View.FocusOn(nearest.Transform.Position);
    }

    private void Shoot(GameplayFeedbackEvent what)
    {
        if (!CanShoot || !events.Contains(what.Type) || nextAllowed.GetValueOrDefault(what.Type) > Clock.RealNow) return;
        nextAllowed[what.Type] = Clock.RealNow + config.AimedCaptureCooldownSeconds;
        Run(ShootAt(what.Target != null ? what.Target.Position : what.Position, $"{(what.IsBoss ? "boss" : "")}{what.Type}".ToLowerInvariant()));
    }

    /// <summary>A place in the middle of the picture, seen from the usual height and without the interface.</summary>
    private IEnumerator<Wait> ShootAt(Vector3 target, string label)
    {
        yield return Wait.EndOfFrame;
        if (!CanShoot) yield break;
        var (player, second) = (eye!.Transform, OffScreen.SecondEye());
        var way = player.Forward;
        second.Transform.Place(target - way * MathF.Max((target - player.Position).Y / way.Y, 1), player.Rotation);
        using RenderTarget film = new(Width, Height, "Evidence");
        Save($"mark_{screenshots.Count:D3}_{label}.png", () => second.Take(film));
        second.Owner.Destroy();
    }

    /// <summary>A picture that can't be had is a note and never the end of a run.</summary>
    private void Save(string name, Func<Texture?> take)
    {
        if (screenshots.Count == 0) DescribeCamera();
        try
        {
            using var picture = take() ?? throw new InvalidOperationException("Nothing is drawn in this process.");
            ImageFile.Save(picture, Path.Combine(ScreenshotDirectory, name));
            screenshots.Add(name);
        }
        catch (Exception error)
        {
            notes.Add($"capture failed: {error.Message}");
        }
    }
}
