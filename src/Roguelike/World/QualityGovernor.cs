namespace Roguelike.World;

/// <summary>
/// Measures how long frames take while a run is played. Slow frames lower the quality at once, and a long run of quick ones raises it
/// again. A phone that is too slow even for the lowest quality gets a steady 30 frames a second.
/// </summary>
public sealed class QualityGovernor : Component
{
    /// <summary>Seconds of frames that are judged together.</summary>
    private const float Window = 3;

    /// <summary>Seconds after a change for which the quality isn't raised.</summary>
    private const float NoClimbAfterChange = 30;

    /// <summary>Seconds in which nothing is measured after a change. If it lowered the quality, the shorter time applies.</summary>
    private const float Settle = 3, StepDownSettle = 1;

    /// <summary>
    /// Seconds above which frames are slow. Like the three limits below, it is compared with the length that nine of ten frames don't
    /// exceed.
    /// </summary>
    private const float SlowP90 = .018f;

    /// <summary>Seconds above which frames are so slow that the quality falls by two levels at once.</summary>
    private const float DeepP90 = .03f;

    /// <summary>Seconds below which frames are quick.</summary>
    private const float FastP90 = .014f;

    /// <summary>Seconds up to which frames are steady while they are limited to 30 a second.</summary>
    private const float HalfSlowP90 = .036f;

    /// <summary>Factor above which frames are late, compared with the pace to which they are held.</summary>
    private const float LateFactor = 1.08f;

    /// <summary>Share by which two lengths of frames may differ and still count as equal.</summary>
    private const float EqualTolerance = .05f;

    /// <summary>Factor by which long frames may exceed short ones and still count as even.</summary>
    private const float EvenFactor = 1.25f;

    /// <summary>Seconds of quick frames that raise the quality.</summary>
    private const int FastSeconds = 10;

    /// <summary>Seconds at one level after which that level is saved.</summary>
    private const int RememberAfter = 10;

    /// <summary>Seconds of slow frames at the lowest quality after which a phone is limited to 30 frames a second.</summary>
    private const int HalfAfter = 10;

    /// <summary>
    /// Seconds without slow frames after which a higher quality is tried, or 60 frames a second instead of 30, unless that has failed.
    /// </summary>
    private const int FirstProbe = 60;

    /// <summary>Seconds without slow frames after which <see cref="failedLevel"/> is tried again. Each failure doubles them.</summary>
    private static int probeAfter = FirstProbe;

    /// <summary>Seconds of steady frames at 30 a second after which 60 are tried. Each try that fails doubles them.</summary>
    private static int halfProbeAfter = FirstProbe;

    /// <summary>
    /// The level at which the last try of a higher quality has failed, or -1. Quick frames don't lead back to it: a screen shows each frame
    /// for whole refreshes, so there they may take twice as long. They still lead to the levels below it, from which a card may have
    /// fallen only because another program kept it busy.
    /// </summary>
    private static int failedLevel = -1;

    /// <summary>
    /// Seconds that frames last however little is drawn, because something else holds them to that pace, such as a driver that saves
    /// power. 0 if nothing does.
    /// </summary>
    private static float heldFrameSeconds;

    private readonly Queue<(double At, float Length)> recent = new(256);
    private readonly List<float> sorted = new(256);
    private RoguelikeGameController? game;
    private WaveManager? waves;

    /// <summary>Real time of the last decision, which is made once a second, or at which measuring begins again.</summary>
    private double judgedAt;

    /// <summary>Real time until which nothing is measured.</summary>
    private double quietUntil;

    /// <summary>Real time of the last change of quality.</summary>
    private double changedAt;

    /// <summary>Seconds in a row with quick frames, and without slow ones.</summary>
    private int fastRun, cleanRun;

    /// <summary>Seconds at the present level.</summary>
    private int heldSeconds;

    /// <summary>Seconds in a row with slow frames at the lowest quality.</summary>
    private int slowAtCheapest;

    /// <summary>Seconds in a row with steady frames at 30 a second.</summary>
    private int evenRun;

    /// <summary>The level from which a higher quality is being tried, or -1.</summary>
    private int probedFrom = -1;

    /// <summary>The level from which slow frames have lowered the quality, and how long they were; null once frames are quick again.</summary>
    private (int Level, float Length)? declinedFrom;

    /// <summary>Whether the present level has been saved.</summary>
    private bool remembered;

    /// <summary>Whether frames are limited to 30 a second.</summary>
    private bool halfRate;

    /// <summary>Whether 60 frames a second are being tried after that limit.</summary>
    private bool probingFull;

    /// <summary>
    /// Seconds above which a frame is slow, unless something holds it to its pace. No lower quality gives more frames than the screen
    /// shows.
    /// </summary>
    private static float SlowFrom => MathF.Max(SlowP90, Screen.RefreshRate > 0 ? LateFactor / Screen.RefreshRate : 0);

    /// <summary>
    /// Whether nearly all frames last equally long. On a card that is too slow only now and then, the frames that miss a refresh of the
    /// screen last twice as long as the others.
    /// </summary>
    private bool AreEven => sorted[(int)(sorted.Count * .9f)] < EvenFactor * sorted[(int)(sorted.Count * .1f)];

    /// <summary>Forgets what was learnt from failed tries.</summary>
    internal static void ForgetProbes() =>
        (probeAfter, halfProbeAfter, heldFrameSeconds, failedLevel) = (FirstProbe, FirstProbe, 0, -1);

    /// <summary>Records a frame, and decides once a second whether to change the quality.</summary>
    internal void RecordFrame(double now, float length)
    {
        // Another window may take the time that frames need, or the machine may have slept. A coarser picture wouldn't change that.
        if (!Screen.HasFocus || length > Window) PauseMeasuring(now, Settle);
        if (now < quietUntil) return;
        recent.Enqueue((now, length));
        while (now - recent.Peek().At > Window) recent.Dequeue();
        if (now - judgedAt < 1 || now - quietUntil < Window) return;
        sorted.Clear();
        foreach (var frame in recent) sorted.Add(frame.Length);
        sorted.Sort();
        judgedAt = now;
        Judge(sorted[(int)(sorted.Count * .9f)], now);
    }

    protected override void OnCreate()
    {
        (game, waves) = (Find.First<RoguelikeGameController>(), Find.First<WaveManager>());
        if (waves != null) waves.OnWaveStarted += HandleWaveStarted;
        changedAt = Clock.RealNow;
        PauseMeasuring(changedAt, Settle);
    }

    protected override void OnUpdate()
    {
        if (game == null || game.State != RunState.Playing || Clock.Scale == 0 || FrameRate.MenuCapped)
            PauseMeasuring(Clock.RealNow, Settle);
        else RecordFrame(Clock.RealNow, Clock.RealDelta);
    }

    protected override void OnDestroy()
    {
        if (waves != null) waves.OnWaveStarted -= HandleWaveStarted;
    }

    private void HandleWaveStarted(int wave, int giants) => PauseMeasuring(Clock.RealNow, Settle);

    private void PauseMeasuring(double now, float settle)
    {
        judgedAt = quietUntil = now + settle;
        recent.Clear();
    }

    /// <summary>Decides what to do about the last seconds.</summary>
    /// <param name="p90">Seconds that nine of ten frames don't exceed.</param>
    private void Judge(float p90, double now)
    {
        if (halfRate)
        {
            evenRun = p90 <= HalfSlowP90 ? evenRun + 1 : 0;
            if (evenRun < halfProbeAfter) return;
            SetHalfRate(half: false, $"probe 60 fps after {evenRun} s at an even 30", now);
            probingFull = true;
            return;
        }
        if (p90 <= SlowFrom) heldFrameSeconds = 0;
        var slow = p90 > MathF.Max(SlowFrom, LateFactor * heldFrameSeconds);
        if (!slow) declinedFrom = null;
        slowAtCheapest = slow && RenderBudget.Level == RenderBudget.Cheapest ? slowAtCheapest + 1 : 0;
        if (slowAtCheapest >= HalfAfter && Platform.Current.IsMobile)
        {
            if (probingFull) halfProbeAfter *= 2;
            SetHalfRate(half: true, $"p90 {p90 * 1000:0.0} ms for {HalfAfter} s at the cheapest level", now);
            return;
        }
        // Frames that last as long as before the quality fell are held to their pace by something else, so the old level returns.
        if (slowAtCheapest >= HalfAfter && AreEven && declinedFrom is { } declined && MathF.Abs(p90 / declined.Length - 1) <= EqualTolerance)
        {
            (heldFrameSeconds, slowAtCheapest) = (p90, 0);
            Change(declined.Level, $"p90 {p90 * 1000:0.0} ms whatever is drawn", now, Settle);
            return;
        }
        fastRun = p90 < FastP90 ? fastRun + 1 : 0;
        cleanRun = slow ? 0 : cleanRun + 1;
        heldSeconds++;
        if (probingFull && cleanRun >= FastSeconds) (probingFull, halfProbeAfter) = (false, FirstProbe);
        if (slow && RenderBudget.Level < RenderBudget.Cheapest) StepDown(p90, now);
        else TryStepUp(now);
    }

    private void StepDown(float p90, double now)
    {
        // A try that fails leads back to the level that was quick enough before it, and no further down.
        var level = RenderBudget.Level;
        var failsTry = probedFrom == level + 1;
        if (failsTry) (probeAfter, failedLevel) = (2 * (level == failedLevel ? probeAfter : FirstProbe), level);
        probedFrom = -1;
        declinedFrom ??= (level, p90);
        Change(level + (p90 > DeepP90 && !failsTry ? 2 : 1), $"p90 {p90 * 1000:0.0} ms over {Window:0} s", now, StepDownSettle);
    }

    private void TryStepUp(double now)
    {
        var level = RenderBudget.Level;
        var mayClimb = level > 0 && now - changedAt > NoClimbAfterChange;
        var hasFailed = level - 1 == failedLevel;
        if (mayClimb && fastRun >= FastSeconds && !hasFailed)
        {
            probedFrom = level;
            Change(level - 1, $"p90 under {FastP90 * 1000:0} ms for {FastSeconds} s", now, Settle);
        }
        else if (mayClimb && cleanRun >= (hasFailed ? probeAfter : FirstProbe))
        {
            probedFrom = level;
            Change(level - 1, $"probe after {cleanRun} s clean", now, Settle);
        }
        else if (!remembered && heldSeconds >= RememberAfter)
        {
            remembered = true;
            if (level == failedLevel) failedLevel = -1;
            probedFrom = -1;
            RenderBudget.Remember();
        }
    }

    private void Change(int level, string why, double now, float settle)
    {
        RenderBudget.SetLevel(level, why);
        (changedAt, remembered) = (now, false);
        heldSeconds = fastRun = cleanRun = 0;
        PauseMeasuring(now, settle);
    }

    private void SetHalfRate(bool half, string why, double now)
    {
        halfRate = half;
        if (half) probingFull = false;
        FrameRate.Play = half ? 30 : 60;
        Log.Info($"[RenderBudget] {(half ? "steady 30 fps" : "60 fps")} at L{RenderBudget.Level} ({why})");
        changedAt = now;
        fastRun = cleanRun = slowAtCheapest = evenRun = 0;
        PauseMeasuring(now, Settle);
    }
}
