namespace Battlefield.Campaign.Story;

/// <summary>
/// Decides what the narrator says. Events come before lessons, urgent texts before others, and every text stays long enough to be read.
/// </summary>
public sealed class CampaignNarrativeDirector(NarrativeScript script, NarrativeChapter chapter)
{
    public const double ReadingSeconds = 15;

    /// <summary>
    /// The events that the narrator tells of. If two are equally urgent, the upper one is told. Each is told once, unless it is marked
    /// as standing.
    /// </summary>
    private static readonly Signal[] Signals =
    [
        new(NarrativeBeat.VillageDanger, 100, static now => now.VillageHealthFraction is > 0 and <= .4f),
        new(NarrativeBeat.VillageHit, 80, static now => now.VillageHealthFraction is > .4f and < 1),
        new(NarrativeBeat.FlankMobilizing, 90, static now => now.Flank == FlankNarrativeState.Mobilizing, IsStanding: true),
        new(NarrativeBeat.FlankActive, 90, static now => now.Flank == FlankNarrativeState.Active),
        new(NarrativeBeat.FlankSecured, 65, static now => now.Flank == FlankNarrativeState.Captured),
        new(NarrativeBeat.FlankNear, 75, static now => IsFlankAsleep(now) && now.FlankLevels >= now.FlankRequired - 2),
        new(NarrativeBeat.FlankDormant, 5, static now => IsFlankAsleep(now) && now.SelectedFlank, IsStanding: true),
        new(NarrativeBeat.Boss, 85, static now => now.BossSeen),
        new(NarrativeBeat.TowerLost, 75, static now => now.TowerLost),
        new(NarrativeBeat.FirstRaid, 70, static now => now is { Wave: > 0, RoadClear: false }),
        new(NarrativeBeat.BreathingRoom, 50, static now => now is { Wave: > 0, RoadClear: true }),
        new(NarrativeBeat.CampCaptured, 60, static now => now.CapturedCamps > 0 && now.Flank != FlankNarrativeState.Captured),
        new(NarrativeBeat.TowerUpgraded, 45, static now => now.HighestLevel > 1),
        new(NarrativeBeat.ArchersPosted, 35, static now => now is { GarrisonedArchers: > 0, HighestLevel: 1 }),
        new(NarrativeBeat.TowerBuilt, 40, static now => now is { OwnedTowers: > 0, HighestLevel: 1 }),
        new(NarrativeBeat.TroopsOnRoad, 20, static now => now is { TroopsDispatched: true, OwnedTowers: 0 }),
        new(NarrativeBeat.MapTactic, 15, static now => now.OwnedTowers > 1),
    ];

    private readonly NarrativeScript script = script ?? throw new ArgumentNullException(nameof(script));
    private readonly NarrativeChapter chapter = chapter ?? throw new ArgumentNullException(nameof(chapter));
    private readonly HashSet<NarrativeBeat> delivered = [];
    private CampaignNarrativeSnapshot facts = new();
    private NarrativeCue? current;
    private double lastTime = double.NegativeInfinity, shownAt = double.NegativeInfinity;
    private bool ended, builtOnce, garrisonedOnce, upgradedOnce;

    /// <summary>The advice for this village, which can be read at any time.</summary>
    public NarrativeLine ReferenceHelp => script.Resolve(NarrativeBeat.MapTactic, chapter, facts);

    /// <summary>Returns the text to show now, or null.</summary>
    /// <param name="now">Seconds of a clock that never runs backwards.</param>
    public NarrativeCue? Evaluate(in CampaignNarrativeSnapshot snapshot, double now)
    {
        if (!double.IsFinite(now) || now < lastTime)
            throw new ArgumentOutOfRangeException(nameof(now), "Narrative time must be finite and monotonic.");
        (lastTime, facts) = (now, snapshot);
        ended |= facts.Ended;
        if (ended) return current = null;
        builtOnce |= facts.OwnedTowers > 0;
        garrisonedOnce |= facts.GarrisonedArchers > 0;
        upgradedOnce |= facts.HighestLevel > 1;
        if (HasBegun(facts)) delivered.Add(NarrativeBeat.Arrival);
        return now - shownAt < ReadingSeconds ? KeepReading() : Replace(MostUrgent() ?? Lesson(), now);
    }

    private static bool IsFlankAsleep(in CampaignNarrativeSnapshot now) => now is { Flank: FlankNarrativeState.Dormant, FlankRequired: > 0 };

    /// <summary>Whether the player has begun to act, and so needs no welcome.</summary>
    private static bool HasBegun(in CampaignNarrativeSnapshot now) => now.SelectedTower || now.TroopsDispatched || now.OwnedTowers > 0
        || now.Wave > 0 || now.Flank > FlankNarrativeState.Dormant;

    /// <summary>Keeps the current text and updates the numbers in it.</summary>
    private NarrativeCue? KeepReading()
    {
        if (current is { Persistent: true } && Array.Find(Signals, signal => signal.Beat == current.Beat) is { } signal && signal.Holds(facts))
            current = Write(current.Beat, current.Priority, persistent: true);
        return current;
    }

    private NarrativeCue? Replace(NarrativeCue? next, double now)
    {
        if (next?.Beat != current?.Beat) shownAt = now;
        if (next is { Persistent: false }) delivered.Add(next.Beat);
        return current = next;
    }

    private NarrativeCue? MostUrgent()
    {
        Signal? best = null;
        foreach (var signal in Signals)
            if ((best is null || signal.Priority > best.Priority) && (signal.IsStanding || !delivered.Contains(signal.Beat)) && signal.Holds(facts))
                best = signal;
        return best is null ? null : Write(best.Beat, best.Priority, best.IsStanding);
    }

    /// <summary>Returns the next lesson for a beginner, or null.</summary>
    private NarrativeCue? Lesson()
    {
        if (!delivered.Contains(NarrativeBeat.Arrival)) return Write(NarrativeBeat.Arrival, 0, persistent: false);
        if (!chapter.GuideConstruction || upgradedOnce && garrisonedOnce && builtOnce) return null;
        var beat = builtOnce ? garrisonedOnce ? NarrativeBeat.Upgrade : NarrativeBeat.Garrison
            : facts is { SelectedTower: true, SelectedRuin: true } ? NarrativeBeat.RaiseTower : NarrativeBeat.SelectTower;
        return Write(beat, 0, persistent: true);
    }

    private NarrativeCue Write(NarrativeBeat beat, int priority, bool persistent) => new(script.Resolve(beat, chapter, facts), priority, persistent);

    /// <param name="IsStanding">Whether the text stays as long as the event lasts, with numbers that are updated.</param>
    private sealed record Signal(NarrativeBeat Beat, int Priority, Func<CampaignNarrativeSnapshot, bool> Holds, bool IsStanding = false);
}
