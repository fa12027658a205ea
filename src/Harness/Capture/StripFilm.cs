using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films an actor while a short script drives him, as small pictures from fixed views or as frames of a video, and measures his body
/// for each. It runs after all other components, when all bones are posed. Without graphics it only measures.
/// </summary>
[Order(32000)]
internal sealed class StripFilm : Component
{
    /// <summary>Share of a picture's height at which the camera aims.</summary>
    public const float FocusHeight = .42f;

    /// <summary>Factor by which the counted steps may exceed the highest rate of an actor.</summary>
    private const float CadenceTolerance = 1.1f;

    private readonly Dictionary<HealthComponent, float> healths = [];
    private readonly StripCamera views = new();
    private readonly List<string> cadenceFailures = [];
    private RunDriver driver = null!;
    private StripBurst? currentTake;
    private SceneObject subject = null!;
    private BodyTracker body = null!;
    private RigAnimator? rig;
    private PostureLog posture = null!;
    private string folder = "";
    private int tick, framesPerPicture, stoneCount, cadenceTakes;
    private float groundHeight, pictureHeight, releaseGap;
    private double startedAt;
    private bool hasHit, isVideo;

    public StripIndex Index { get; } = new();

    /// <summary>Whether strips also show the actor from the front. Two views from the side are always taken.</summary>
    public bool ShowsFront { get; set; }

    /// <summary>Whether strips also show the actor from behind.</summary>
    public bool Back { get; set; }

    /// <summary>Whether strips also show what the player sees.</summary>
    public bool GameView { get; set; }

    /// <summary>Metres above the ground at which the camera aims, or null for <see cref="FocusHeight"/>.</summary>
    public float? AimHeight { get; set; }

    /// <summary>Whether videos also show the actor from the side.</summary>
    public bool ShowsSide { get; set; } = true;

    /// <summary>Measures how near a blade comes to its victim; null if that isn't wanted.</summary>
    public ReachProbe? Reach { get; set; }

    public string Root => Path.Combine(driver.OutputDirectory, isVideo ? "video" : "strips");

    /// <param name="video">Whether to save whole frames of what the player sees, to be joined into videos, in place of strips.</param>
    public static StripFilm Load(RunDriver driver, bool video = false)
    {
        var film = StageKit.AddObserver<StripFilm>();
        (film.driver, film.isVideo) = (driver, video);
        return film;
    }

    /// <summary>Films for this many seconds, or until the actor is gone.</summary>
    /// <param name="period">Frames from one picture to the next.</param>
    public IEnumerator<Wait> Shoot(
        string actor, string action, SceneObject actorBody, float seconds, IEnumerator<Wait>? actions = null, float frameHeight = 2.4f,
        int period = 4)
    {
        (subject, body, rig) = (actorBody, new(actorBody), actorBody.Get<RigAnimator>());
        (framesPerPicture, pictureHeight, tick, groundHeight, startedAt) = (period, frameHeight, 0, actorBody.Transform.Position.Y, Clock.Now);
        (hasHit, releaseGap, stoneCount, posture) = (false, -1, UlmarRock.Active.Count, new(driver, actorBody, $"{actor}/{action}"));
        healths.Clear();
        foreach (var health in Find.All<HealthComponent>()) healths[health] = health.CurrentHealth;
        folder = Path.Combine(Root, actor, action);
        Directory.CreateDirectory(folder);
        driver.LogEvent($"anim strip {actor}/{action}: {seconds:0.00}s, feet [{body.Feet}]");
        var take = currentTake = new() { Actor = actor, Action = action, Fps = 60f / period };
        var driving = actions is null ? null : driver.Run(actions);
        for (var framesLeft = (int)MathF.Ceiling(seconds * 60); framesLeft > 0 && subject != null; framesLeft--) yield return Wait.Frame;
        driving?.Stop();
        currentTake = null;
        CheckCadence(take);
        Index.Bursts.Add(take);
    }

    /// <summary>Saves the measurements, and logs whether an actor stepped faster than his body may.</summary>
    public void Finish(string mode, bool judgesSteps = true)
    {
        Directory.CreateDirectory(Root);
        File.WriteAllText(Path.Combine(Root, "strips.json"), Json.Write(Index, pretty: true));
        driver.LogEvent($"{mode}: {Index.Bursts.Count} {(isVideo ? "takes" : "bursts")} -> {Root}");
        if (judgesSteps) driver.Judge($"cadence self-check: {cadenceTakes} stepping takes", cadenceFailures);
    }

    protected override void OnLateUpdate()
    {
        if (currentTake is null || subject == null) return;
        body.Sample(Clock.Delta, rig != null ? rig.Cadence : 0);
        foreach (var (health, previous) in healths.ToArray())
        {
            if (health == null) continue;
            hasHit |= health.CurrentHealth < previous - .01f;
            healths[health] = health.CurrentHealth;
        }
        if (UlmarRock.Active.Count > stoneCount) releaseGap = body.GapToHand(UlmarRock.Active[^1].Transform.Position);
        stoneCount = UlmarRock.Active.Count;
        if (tick++ % framesPerPicture == 0) Take(currentTake);
    }

    private void Take(StripBurst take)
    {
        var hero = subject.Get<PlayerController>();
        var (speed, reach) = body.Hand;
        StripFrame frame = new()
        {
            Index = take.Frames.Count, T = (float)(Clock.Now - startedAt), Hit = hasHit, Release = releaseGap >= 0, ReleaseGap = releaseGap,
            Iframes = hero != null && hero.IsDodging, Charge = hero != null && hero.IsChargingHeavy, Guard = hero != null && hero.IsGuarding,
            Windup = subject.Get<Foe>() is { IsWindingUp: true }, Clip = rig != null ? rig.Describe() : "",
            FootSpeed = body.FootSpeed, BodySpeed = body.BodySpeed, HandSpeed = speed, HandReach = reach, HandTop = body.HandTop,
            HipsYaw = body.HipsYaw, Hips = body.Height("LeftUpLeg", "RightUpLeg"), Head = body.Height("Head"),
            Tip = rig != null && rig.WeaponTip is { } tip ? tip.Y - groundHeight : -1,
            Cadence = rig != null ? rig.Cadence : 0, StepRate = body.StepRate,
            Gap = Reach != null ? Reach.Gap : StripFrame.NoGap,
        };
        (hasHit, releaseGap) = (false, -1);
        body.Forget();
        take.Frames.Add(frame);
        posture.Tell(frame, groundHeight, withProps: !isVideo);
        // The picture must show both the attacker and his victim.
        var focus = (Reach.OrNull()?.Middle ?? subject.Transform.Position) with { Y = groundHeight + (AimHeight ?? FocusHeight * pictureHeight) };
        if (isVideo)
        {
            views.Film(Path.Combine(folder, $"game_{frame.Index:D4}.jpg"));
            if (ShowsSide) views.FilmSide(Path.Combine(folder, $"side_{frame.Index:D4}.jpg"), focus, pictureHeight);
            return;
        }
        var ahead = subject.Transform.Forward;
        views.Shoot(Named("side"), focus, new(0, .08f, -1), pictureHeight);
        views.Shoot(Named("q34"), focus, new(.7f, .25f, -.7f), pictureHeight);
        if (GameView) views.ShootGame(Named("game"));
        if (ShowsFront || subject.Get<Foe>() is not null) views.Shoot(Named("front"), focus, ahead + new Vector3(0, .2f, 0), pictureHeight);
        if (Back) views.Shoot(Named("back"), focus, new Vector3(0, .2f, 0) - ahead, pictureHeight);

        string Named(string view) => Path.Combine(folder, $"{view}_{frame.Index:D3}.png");
    }

    private void CheckCadence(StripBurst take)
    {
        var maxCadence = take.Frames.Max(static frame => frame.Cadence);
        // Feet that come to rest pass each other once more, which is no step.
        var maxStepRate = take.Frames.Where(frame => frame.Cadence >= maxCadence / 2).Max(static frame => frame.StepRate);
        if (rig == null || maxCadence <= 0) return;
        cadenceTakes++;
        var maxAllowed = rig.CadenceCeiling;
        var summary = $"{take.Actor}/{take.Action} played max {maxCadence:0.00}, counted max {maxStepRate:0.00} steps/s, ceiling {maxAllowed:0.0}";
        var isTooFast = maxCadence > maxAllowed + .05f || maxStepRate > maxAllowed * CadenceTolerance;
        if (isTooFast) cadenceFailures.Add(summary);
        driver.LogEvent($"cadence self-check {summary} -> {(isTooFast ? "FAIL" : "OK")}");
    }
}
