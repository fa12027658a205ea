using Engine.Numerics;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>
/// Disturbs a game that plays itself as restless players do, at random moments, and checks once a second that everything in it is as it
/// must always be. Each fault becomes an error in the log that begins with "[Soak]". Works beside every bot of either game.
/// </summary>
[Order(20000)]
public sealed class SoakRun : Component
{
    private const float CheckEvery = 1, ShortestRest = .5f, LongestRest = 6;

    private readonly Findings findings = new();
    private Dice dice = new(0);
    private int disturbanceCount;

    /// <summary>Starts when the switch SOAK gives a seed for the disturbances.</summary>
    public static void TryLaunch()
    {
        if (Switches.Soak.Whole is not { } seed) return;
        Game.Lasting.Add("Soak").Add<SoakRun>().dice = new(seed);
    }

    protected override void OnStart()
    {
        // Nothing needs to be drawn here, and the interface exists all the same.
        if (Clock.FixedFrameSeconds > 0 || Platform.Current.IsBatch) Screen.IsDrawn = false;
        Log.Written += Notice;
        Game.Quitting += Conclude;
        Run(Check());
        Run(Disturb());
    }

    protected override void OnDestroy()
    {
        Log.Written -= Notice;
        Game.Quitting -= Conclude;
    }

    /// <summary>Counts every exception as a fault, since the game only logs it and goes on.</summary>
    private void Notice(LogLine line)
    {
        if (line.Kind == LogKind.Exception) findings.RunCheck("exceptions", found => found.Add(line.Message));
    }

    private IEnumerator<Wait> Check()
    {
        while (true)
        {
            foreach (var (name, run) in SoakChecks.All) findings.RunCheck(name, run);
            findings.EndRound();
            yield return Wait.RealSeconds(CheckEvery);
        }
    }

    private IEnumerator<Wait> Disturb()
    {
        while (true)
        {
            yield return Wait.RealSeconds(dice.Between(ShortestRest, LongestRest));
            var possible = Disturbances.All.Where(static one => one.IsPossible()).ToArray();
            if (possible.Length == 0) continue;
            var chosen = dice.Pick<Disturbance>(possible);
            disturbanceCount++;
            Log.Info($"[Soak disturbance] {chosen.Name}");
            yield return Wait.For(chosen.Play(dice));
        }
    }

    private void Conclude() => Log.Info($"[Soak ended] {findings.Rounds} checks, {disturbanceCount} disturbances, {findings.Count} faults");
}
