namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Seconds over which the foes of a surge appear, one after the other.</summary>
    private const float SurgeSeconds = 3;

    /// <summary>Seconds for which a ring on the ground warns of reinforcements before they appear.</summary>
    private const float WarningSeconds = .8f;

    /// <summary>Metres of the ring's radius.</summary>
    private const float WarningRadius = 2.6f;

    private int GiantsOnField => alive.Count(static foe => foe.Kind.IsGiant);

    private int SlingersOnField => alive.Count(static foe => foe.Kind.IsRanged);

    private int MeleeOnField => alive.Count - GiantsOnField - SlingersOnField;

    private bool IsCurrent(WavePlan plan) => WaveNumber == plan.Wave && !AllHeroesDead();

    /// <summary>Sends the later surges of a composed wave as the earlier ones wear down.</summary>
    private IEnumerator<Wait> RunSurges(WavePlan plan)
    {
        var surges = plan.Surges!;
        var (remnant, maxWait) = RunDifficulty.SurgePace(RunDifficulty.Current);
        int giantIndex = plan.GiantCount, lastSize = surges[0].Count;
        var waveStart = Clock.Now;
        for (var number = 1; number < surges.Count; number++)
        {
            var waitFrom = Clock.Now;
            while (IsCurrent(plan) && alive.Count > remnant * lastSize && Clock.Now - waitFrom < maxWait)
                yield return Wait.Seconds(.25f);
            if (!IsCurrent(plan)) break;
            var surge = surges[number];
            // A surge comes from one to three sides, a third of the circle apart.
            var sides = Math.Min(Chance.Whole(1, 4), surge.Count);
            var firstRegion = plan.Regions.Count > 0 ? Chance.Whole(0, plan.Regions.Count) : 0;
            var firstAngle = Chance.Between(0, 360);
            Log.Info(
                $"[Roguelike] surge {number + 1}/{surges.Count} wave {plan.Wave} at {Clock.Now - waveStart:0.0}s: "
                + $"{SpawnDirector.Describe(surge)} from {sides} side(s); alive before {alive.Count}");
            for (var side = 0; side < sides; side++)
                Warn(PickSpawn(plan, side + firstRegion, shift: 0, 120 * side + firstAngle, PackInset), WarningSeconds);
            yield return Wait.Seconds(WarningSeconds);
            lastSize = surge.Count;
            for (var i = 0; i < surge.Count; i++)
            {
                var unit = surge[i];
                var side = i % Math.Max(sides, 1);
                var angle = 120 * side + firstAngle + Chance.Between(-15, 15);
                var spot = PickSpawn(plan, firstRegion + side, shift: 0, angle, PackInset);
                if (unit.IsGiant)
                {
                    SpawnGiant(plan, giantIndex++, spot);
                }
                else if (unit.IsRanged)
                {
                    var cap = Math.Max(plan.SlingerCap, 1);
                    if (SlingersOnField >= cap && surge.FindIndex(i + 1, static later => !later.IsRanged) >= 0)
                    {
                        // The others don't wait for a slinger, so he moves to the end.
                        surge.Add(unit);
                        continue;
                    }
                    while (SlingersOnField >= cap && IsCurrent(plan)) yield return Wait.Seconds(.25f);
                    if (!IsCurrent(plan)) break;
                    SpawnSlinger(plan, spot);
                }
                else
                {
                    while (MeleeOnField >= plan.PackCap && IsCurrent(plan)) yield return Wait.Seconds(.25f);
                    if (!IsCurrent(plan)) break;
                    SpawnThrall(plan, spot, i, surge.Count);
                }
                yield return Wait.Seconds(SurgeSeconds / surge.Count);
            }
            lastReinforcedAt = Clock.Now;
        }
        pendingThralls = pendingSlingers = 0;
    }

    private static void Warn(Vector3 spot, float seconds) => JuiceKit.PlayEverywhere(Danger.Ring(spot, WarningRadius, seconds));

    /// <summary>Logs the wave's numbers once a second.</summary>
    private IEnumerator<Wait> Census(int wave)
    {
        var started = Clock.Now;
        while (WaveNumber == wave && !(Clock.Now - started >= 3 && AliveCount <= 0))
        {
            Log.Info(
                $"[Roguelike] census wave {wave} t={Clock.Now - started:0}s: on field {GiantsOnField} giants "
                + $"{MeleeOnField} thralls {SlingersOnField} slingers, "
                + $"pending {pendingGiants} giants {pendingThralls} thralls {pendingSlingers} slingers");
            yield return Wait.Seconds(1);
        }
    }
}
