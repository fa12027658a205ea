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
            (CountedLines.PerfectDodge, _ => report.PerfectDodges++),
            (CountedLines.Parry, _ => report.Parries++),
            (CountedLines.WarCharge, _ => report.WarCharges++),
            (CountedLines.WarVolley, _ => report.WarVolleys++),
            (CountedLines.CounterStrike, _ => report.CounterStrikes++),
            (CountedLines.SecondWind, _ => report.SecondWinds++),
            (CountedLines.Affix + UlmarAffix.Warlord, _ => report.WarlordsSpawned++),
            (CountedLines.RockDeflected, _ => report.RocksDeflected++),
            (CountedLines.RockThrown, _ => report.RocksThrown++),
            (CountedLines.ThrallSlain, _ => report.ThrallsSlain++),
            (CountedLines.BoonPity, _ => report.BoonPityRolls++),
            (CountedLines.HazardBurn, _ => report.HazardPatchesBurned++),
            (CountedLines.DualAffix, _ => report.DualAffixes++),
            (CountedLines.Travelled, line =>
            {
                report.MapTravels++;
                note(line);
            }),
            (CountedLines.HoardUnclaimed, line =>
            {
                report.HoardTimeouts++;
                note(line);
            }),
            (CountedLines.HoardSpot, note),
            (CountedLines.RouteStop, note),
            (CountedLines.VillageKinsman, note),
            (CountedLines.RestStop, note),
            (CountedLines.SwordPostDrill, note),
            (CountedLines.PassageCommitted, CountRoute),
            (CountedLines.ShieldBearers, CountShields),
            (CountedLines.DrummerJoined, _ => report.DrummersSpawned++),
            (CountedLines.DrumSilenced, _ => report.DrumsSilenced++),
            (CountedLines.ShieldHeld, _ => report.ShieldsTurnedBlows++),
            (CountedLines.WindupStarted, _ => report.EnemyWindupsStarted++),
            (CountedLines.WindupCompleted, _ => report.EnemyWindupsCompleted++),
            (CountedLines.AttackCancelled, _ => report.EnemyAttacksCancelled++),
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
        report.RouteChoices.Count(line.Split(CountedLines.PassageCommitted)[1].Split(' ')[0]);
    }

    private void CountShields(string line)
    {
        if (int.TryParse(line[(line.LastIndexOf(' ') + 1)..], out var count)) report.ShieldBearersSpawned += count;
    }
}
