namespace Harness.Roguelike;

/// <summary>Counts events by what the game logs about them. Only the first signal that a line contains counts.</summary>
internal sealed class LogSignals
{
    private readonly RoguelikeRunReport report;
    private readonly (string Sign, Action<string> Count)[] signals;

    /// <param name="note">Called with the lines that belong into the report's timeline.</param>
    public LogSignals(RoguelikeRunReport report, Action<string> note)
    {
        this.report = report;
        signals =
        [
            (LogMarkers.PerfectDodge, _ => report.PerfectDodges++),
            (LogMarkers.Parry, _ => report.Parries++),
            (LogMarkers.WarCharge, _ => report.WarCharges++),
            (LogMarkers.WarVolley, _ => report.WarVolleys++),
            (LogMarkers.CounterStrike, _ => report.CounterStrikes++),
            (LogMarkers.SecondWind, _ => report.SecondWinds++),
            (LogMarkers.Affix + UlmarAffix.Warlord, _ => report.WarlordsSpawned++),
            (LogMarkers.RockDeflected, _ => report.RocksDeflected++),
            (LogMarkers.RockThrown, _ => report.RocksThrown++),
            (LogMarkers.ThrallSlain, _ => report.ThrallsSlain++),
            (LogMarkers.BoonPity, _ => report.BoonPityRolls++),
            (LogMarkers.HazardBurn, _ => report.HazardPatchesBurned++),
            (LogMarkers.DualAffix, _ => report.DualAffixes++),
            (LogMarkers.Travelled, line =>
            {
                report.MapTravels++;
                note(line);
            }),
            (LogMarkers.HoardUnclaimed, line =>
            {
                report.HoardTimeouts++;
                note(line);
            }),
            (LogMarkers.HoardSpot, note),
            (LogMarkers.RouteStop, note),
            (LogMarkers.VillageKinsman, note),
            (LogMarkers.RestStop, note),
            (LogMarkers.SwordPostDrill, note),
            (LogMarkers.PassageCommitted, CountRoute),
            (LogMarkers.ShieldBearers, CountShields),
            (LogMarkers.DrummerJoined, _ => report.DrummersSpawned++),
            (LogMarkers.DrumSilenced, _ => report.DrumsSilenced++),
            (LogMarkers.ShieldHeld, _ => report.ShieldsTurnedBlows++),
            (LogMarkers.WindupStarted, _ => report.EnemyWindupsStarted++),
            (LogMarkers.WindupCompleted, _ => report.EnemyWindupsCompleted++),
            (LogMarkers.AttackCancelled, _ => report.EnemyAttacksCancelled++),
        ];
    }

    public void Read(string line)
    {
        foreach (var (sign, count) in signals)
        {
            if (!line.Contains(sign, StringComparison.Ordinal)) continue;
            count(line);
            return;
        }
    }

    private void CountRoute(string line)
    {
        report.RouteChoices.Count(line.Split(LogMarkers.PassageCommitted)[1].Split(' ')[0]);
    }

    private void CountShields(string line)
    {
        if (int.TryParse(line[(line.LastIndexOf(' ') + 1)..], out var count)) report.ShieldBearersSpawned += count;
    }
}
