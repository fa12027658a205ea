namespace Harness.Roguelike;

/// <summary>
/// Counts what the game says of itself. The wording of those lines is a contract: the first signal that a line contains
/// decides, and only that one counts.
/// </summary>
internal sealed class LogSignals
{
    private const string Committed = "passage committed: ";

    private readonly RoguelikeRunReport report;
    private readonly Action<string> note;
    private readonly (string Sign, Action<string> Count)[] signals;

    /// <param name="note">Takes the lines that belong into the report's timeline.</param>
    public LogSignals(RoguelikeRunReport report, Action<string> note)
    {
        (this.report, this.note) = (report, note);
        signals =
        [
            ("perfect dodge", _ => report.PerfectDodges++),
            ("[Roguelike] parry", _ => report.Parries++),
            ("war drum: charge", _ => report.WarCharges++),
            ("war drum: volley", _ => report.WarVolleys++),
            ("counter strike", _ => report.CounterStrikes++),
            ("Second Wind triggered", _ => report.SecondWinds++),
            ("affix applied: Warlord", _ => report.WarlordsSpawned++),
            ("rock deflected", _ => report.RocksDeflected++),
            ("rock thrown", _ => report.RocksThrown++),
            ("thrall slain", _ => report.ThrallsSlain++),
            ("boon pity applied", _ => report.BoonPityRolls++),
            ("hazard burn", _ => report.HazardPatchesBurned++),
            ("dual affix", _ => report.DualAffixes++),
            ("party traveled to wave", line =>
            {
                report.MapTravels++;
                note(line);
            }),
            ("hoard unclaimed", line =>
            {
                report.HoardTimeouts++;
                note(line);
            }),
            ("hoard spot (", note),
            ("route stop ", note),
            ("village: a kinsman", note),
            ("rest stop mended", note),
            ("sword-post drill", note),
            (Committed, CountRoute),
            ("shield-bearers this wave", CountShields),
            ("vota drummer joined", _ => report.DrummersSpawned++),
            ("drum silenced", _ => report.DrumsSilenced++),
            ("shield turned a blow", _ => report.ShieldsTurnedBlows++),
            ("enemy windup start", _ => report.EnemyWindupsStarted++),
            ("enemy windup completed", _ => report.EnemyWindupsCompleted++),
            ("enemy attack cancelled", _ => report.EnemyAttacksCancelled++),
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
        var rest = line[(line.IndexOf(Committed, StringComparison.Ordinal) + Committed.Length)..];
        report.RouteChoices.Count(rest.Split(' ')[0].Trim());
    }

    private void CountShields(string line)
    {
        if (int.TryParse(line[(line.LastIndexOf(' ') + 1)..], out var count)) report.ShieldBearersSpawned += count;
    }
}
