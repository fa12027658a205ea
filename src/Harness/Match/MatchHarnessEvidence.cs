using System.Numerics;
using Harness.Capture;
using Harness.Replay;

namespace Harness.Match;

/// <summary>
/// Photographs a battle that plays itself: the whole screen at intervals, and chosen events where they happen. At the end it checks
/// that the scene has all that players need.
/// </summary>
[Order(10000)]
public sealed partial class MatchHarnessEvidence : Component
{
    private const int Width = 1280, Height = 720, UsualCaptures = 40;

    private readonly HashSet<GameplayFeedbackEventType> events = [];
    private readonly Dictionary<GameplayFeedbackEventType, double> nextAllowed = [];
    private readonly List<string> notes = [], screenshots = [], checks = [];
    private MatchHarnessConfig config = new();
    private Camera? mainCamera;
    private double sincePeriodic = double.MaxValue;
    private bool isClosed;

    public IReadOnlyList<string> Notes => notes;

    /// <summary>Names of the picture files.</summary>
    public IReadOnlyList<string> Screenshots => screenshots;

    public IReadOnlyList<string> CompositionChecks => checks;

    public string ScreenshotDirectory { get; private set; } = "";

    public bool WantsCaptures => config.CaptureIntervalSeconds > 0 || events.Count > 0;

    private int MaximumCaptures => config.MaximumCaptures < 1 ? UsualCaptures : config.MaximumCaptures;

    private bool CanShoot => !isClosed && mainCamera != null && Platform.Current.HasGraphics && screenshots.Count < MaximumCaptures;

    public static MatchHarnessEvidence Attach(SceneObject host, MatchHarnessConfig config)
    {
        var evidence = host.Add<MatchHarnessEvidence>();
        evidence.Configure(config);
        return evidence;
    }

    /// <summary>Takes no more pictures, and checks the scene if the configuration asks for it.</summary>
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
        (config, mainCamera) = (wanted, Camera.Main);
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
        // With a fixed frame time, drawing every frame would take most of the time, so only those that are saved are drawn.
        Screen.IsDrawn = Clock.FixedFrameSeconds <= 0;
        Directory.CreateDirectory(ScreenshotDirectory);
        if (mainCamera == null) notes.Add("captures requested without a main game camera");
        else GameplayFeedbackEvents.Raised += Shoot;
    }

    /// <summary>Saves the whole screen with its interface.</summary>
    private IEnumerator<Wait> ShootScreen()
    {
        yield return Wait.For(ReplayFrameCapture.Draw());
        Save($"shot_{screenshots.Count:D3}_{Math.Round(Clock.Now):0}s.png", Screenshot.Take, "composed capture failed");
    }

    private void Shoot(GameplayFeedbackEvent feedback)
    {
        if (!CanShoot || !events.Contains(feedback.Type) || nextAllowed.GetValueOrDefault(feedback.Type) > Clock.RealNow) return;
        nextAllowed[feedback.Type] = Clock.RealNow + config.AimedCaptureCooldownSeconds;
        Run(ShootAt(
            feedback.Target != null ? feedback.Target.Position : feedback.Position,
            $"{(feedback.IsBoss ? "boss" : "")}{feedback.Type}".ToLowerInvariant()));
    }

    /// <summary>Photographs a place in the middle of the picture, from the usual height and without the interface.</summary>
    private IEnumerator<Wait> ShootAt(Vector3 target, string label)
    {
        yield return Wait.EndOfFrame;
        if (!CanShoot) yield break;
        var (playerView, copy) = (mainCamera!.Transform, OffScreen.CopyCamera());
        var forward = playerView.Forward;
        copy.Transform.Place(target - forward * MathF.Max((target - playerView.Position).Y / forward.Y, 1), playerView.Rotation);
        using RenderTarget film = new(Width, Height, "Evidence");
        Save($"mark_{screenshots.Count:D3}_{label}.png", () => copy.Take(film), "capture failed");
        copy.Owner.Destroy();
    }

    /// <summary>Saves a picture. A failure is noted under its heading, and never ends the run.</summary>
    private void Save(string name, Func<Texture?> take, string failure)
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
            notes.Add($"{failure}: {error.Message}");
        }
    }
}
