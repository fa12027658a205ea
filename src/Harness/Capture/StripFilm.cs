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

    private const float CadenceTolerance = 1.1f;

    private readonly Dictionary<HealthComponent, float> healths = [];
    private readonly StripCamera views = new();
    private readonly List<string> cadenceFailures = [];
    private RunDriver driver = null!;
    private StripBurst? burst;
    private SceneObject subject = null!;
    private BodyTracker body = null!;
    private RigAnimator? rig;
    private PostureLog notes = null!;
    private string folder = "";
    private int tick, every, stones, cadenceTakes;
    private float floor, height, releaseGap;
    private double began;
    private bool hit, video, cut;

    public StripIndex Index { get; } = new();

    /// <summary>Whether strips also show the actor from the front. Two views from the side are always taken.</summary>
    public bool ShowsFront { get; set; }

    public bool Back { get; set; }

    public bool GameView { get; set; }

    /// <summary>Metres above the ground at which the camera aims, or null for <see cref="FocusHeight"/>.</summary>
    public float? AimHeight { get; set; }

    /// <summary>Whether videos also show the actor from the side.</summary>
    public bool ShowsSide { get; set; } = true;

    /// <summary>Measures how near a blade comes to its victim; null if that isn't wanted.</summary>
    public ReachProbe? Reach { get; set; }

    public string Root => Path.Combine(driver.OutputDirectory, video ? "video" : "strips");

    /// <param name="video">Whether to save whole frames of what the player sees, to be joined into videos, in place of strips.</param>
    public static StripFilm Load(RunDriver driver, bool video = false)
    {
        var film = StageKit.AddObserver<StripFilm>();
        (film.driver, film.video) = (driver, video);
        return film;
    }

    /// <summary>Ends the film that is being taken.</summary>
    public void Cut() => cut = true;

    /// <summary>Films for this many seconds, or until the actor is gone or <see cref="Cut"/> is called.</summary>
    /// <param name="period">Frames from one picture to the next.</param>
    public IEnumerator<Wait> Shoot(
        string actor, string action, SceneObject who, float seconds, IEnumerator<Wait>? drive = null, float frameHeight = 2.4f, int period = 4)
    {
        (subject, body, rig) = (who, new(who), who.Get<RigAnimator>());
        (every, height, tick, floor, began) = (period, frameHeight, 0, who.Transform.Position.Y, Clock.Now);
        (hit, cut, releaseGap, stones, notes) = (false, false, -1, UlmarRock.Active.Count, new(driver, who, $"{actor}/{action}"));
        healths.Clear();
        foreach (var health in Find.All<HealthComponent>()) healths[health] = health.CurrentHealth;
        folder = Path.Combine(Root, actor, action);
        Directory.CreateDirectory(folder);
        var shot = burst = new() { Actor = actor, Action = action, Fps = 60f / period };
        var driving = drive is null ? null : driver.Run(drive);
        for (var left = (int)MathF.Ceiling(seconds * 60); left > 0 && subject != null && !cut; left--) yield return Wait.Frame;
        driving?.Stop();
        burst = null;
        views.SaveSheet(Path.Combine(Root, $"{actor}-{action}.png"));
        Index.Bursts.Add(shot);
        // While an actor walks, one of his feet must come to rest now and then.
        var slide = shot.Frames.Where(static frame => frame.Cadence > 0).Select(static frame => frame.FootSpeed).DefaultIfEmpty(0).Min();
        driver.LogEvent(
            $"anim strip {actor}/{action}: {Clock.Now - began:0.00}s, {shot.Frames.Count} pictures, feet [{body.Feet}], "
            + $"fastest hand {shot.Frames.Max(static frame => frame.HandSpeed):0.0} m/s, foot at its stillest {slide:0.0} m/s");
        CheckCadence(shot);
    }

    /// <summary>Saves the measurements, and fails the run if an actor stepped faster than his body may.</summary>
    public void Finish()
    {
        Directory.CreateDirectory(Root);
        File.WriteAllText(Path.Combine(Root, "strips.json"), Json.Write(Index, pretty: true));
        driver.LogEvent($"anim strips: {Index.Bursts.Count} bursts -> {Root}");
        driver.Judge($"cadence self-check: {cadenceTakes} stepping takes", cadenceFailures);
    }

    protected override void OnLateUpdate()
    {
        if (burst is null || subject == null) return;
        body.Sample(Clock.Delta, stepping: rig != null && rig.Cadence > 0);
        foreach (var (health, before) in healths.ToArray())
        {
            if (health == null) continue;
            hit |= health.CurrentHealth < before - .01f;
            healths[health] = health.CurrentHealth;
        }
        if (UlmarRock.Active.Count > stones && subject.Get<Foe>() is not null) releaseGap = body.GapToHand(UlmarRock.Active[^1].Transform.Position);
        stones = UlmarRock.Active.Count;
        if (tick++ % every == 0) Take(burst);
    }

    private void Take(StripBurst shot)
    {
        var hero = subject.Get<PlayerController>();
        var (speed, reach) = body.Hand;
        StripFrame frame = new()
        {
            Index = shot.Frames.Count, T = (float)(Clock.Now - began), Hit = hit, Release = releaseGap >= 0, ReleaseGap = releaseGap,
            Iframes = hero != null && hero.IsDodging, Charge = hero != null && hero.IsChargingHeavy, Guard = hero != null && hero.IsGuarding,
            Windup = subject.Get<Foe>() is { IsWindingUp: true }, Clip = rig != null ? rig.Describe() : "",
            FootSpeed = body.FootSpeed, BodySpeed = body.BodySpeed, HandSpeed = speed, HandReach = reach, HandTop = body.HandTop,
            HipsYaw = body.HipsYaw, Hips = body.Height("LeftUpLeg", "RightUpLeg"), Head = body.Height("Head"),
            Tip = rig != null && rig.WeaponTip is { } tip ? tip.Y - floor : -1,
            Cadence = rig != null ? rig.Cadence : 0, StepRate = body.StepRate,
            Gap = Reach != null ? Reach.Gap : StripFrame.NoGap,
        };
        (hit, releaseGap) = (false, -1);
        body.Forget();
        shot.Frames.Add(frame);
        notes.Tell(frame, floor, withProps: !video);
        // The picture must show both the attacker and his victim.
        var focus = (Reach.OrNull()?.Middle ?? subject.Transform.Position) with { Y = floor + (AimHeight ?? FocusHeight * height) };
        if (video)
        {
            views.Film(Path.Combine(folder, $"game_{frame.Index:D4}.jpg"));
            if (ShowsSide) views.FilmSide(Path.Combine(folder, $"side_{frame.Index:D4}.jpg"), focus, height);
            return;
        }
        var ahead = subject.Transform.Forward;
        views.Shoot(Named("side"), focus, new(0, .08f, -1), height, ontoSheet: true);
        views.Shoot(Named("q34"), focus, new(.7f, .25f, -.7f), height);
        if (GameView) views.ShootGame(Named("game"));
        if (ShowsFront || subject.Get<Foe>() is not null) views.Shoot(Named("front"), focus, ahead + new Vector3(0, .2f, 0), height);
        if (Back) views.Shoot(Named("back"), focus, new Vector3(0, .2f, 0) - ahead, height);

        string Named(string view) => Path.Combine(folder, $"{view}_{frame.Index:D3}.png");
    }

    private void CheckCadence(StripBurst shot)
    {
        var played = shot.Frames.Max(static frame => frame.Cadence);
        // Feet that come to rest pass each other once more, which is no step.
        var counted = shot.Frames.Where(frame => frame.Cadence >= played / 2).Max(static frame => frame.StepRate);
        if (rig == null || played <= 0) return;
        cadenceTakes++;
        var ceiling = rig.CadenceCeiling;
        var summary = $"{shot.Actor}/{shot.Action} played max {played:0.00}, counted max {counted:0.00} steps/s, ceiling {ceiling:0.0}";
        var fails = played > ceiling + .05f || counted > ceiling * CadenceTolerance;
        if (fails) cadenceFailures.Add(summary);
        driver.LogEvent($"cadence self-check {summary} -> {(fails ? "FAIL" : "OK")}");
    }
}
