namespace Harness.Match;

/// <summary>Counts what happens in a match. The report lists the members in this order.</summary>
public sealed record HarnessTelemetry
{
    private List<HarnessBossMutationRecord> mutations = [];
    private List<HarnessStrongholdOccupancyRecord> occupancies = [];
    private List<HarnessSpatialEventRecord> places = [];

    /// <summary>Number of the current wave, from the camp that has sent the most.</summary>
    public int FinalWave { get; set; }

    public int TotalWaves { get; set; }

    /// <summary>Share of its health that the village had at first.</summary>
    public double VillageHealthStart { get; set; } = 1;

    public double VillageHealthEnd { get; set; } = 1;

    public long ResourcesStart { get; set; }

    public long ResourcesPeak { get; set; }

    public long ResourcesFinal { get; set; }

    /// <summary>Number of waves from all camps together.</summary>
    public int Waves { get; set; }

    public int BossWaves { get; set; }

    public int UnitsSpawned { get; set; }

    public int UnitsKilled { get; set; }

    public int VillageDamageEvents { get; set; }

    public int TowersDestroyed { get; set; }

    public int TowersOwnedPeak { get; set; }

    public int MaxTowerLevel { get; set; }

    /// <summary>Most camps that were held at the same time.</summary>
    public int CampCaptures { get; set; }

    public int BuffsActivated { get; set; }

    public int LootCollected { get; set; }

    public int EnemiesSpawned { get; set; }

    public int EnemiesKilled { get; set; }

    public int TotalFeedbackEvents { get; set; }

    public int PeakActiveBuffs { get; set; }

    public int MaxOwnedTowerLevel { get; set; }

    public bool VillageDied { get; set; }

    public IReadOnlyList<HarnessBossMutationRecord> BossMutations => mutations;

    public IReadOnlyList<HarnessStrongholdOccupancyRecord> FinalOccupancies => occupancies;

    public IReadOnlyList<HarnessSpatialEventRecord> SpatialEvents => places;

    /// <summary>Notes the mutation of a boss. Returns false if that boss was noted before.</summary>
    public bool RecordBossMutation(HarnessBossMutationRecord record)
    {
        if (mutations.Exists(known => known.EntityId == record.EntityId)) return false;
        mutations.Add(record);
        return true;
    }

    /// <summary>Notes who is inside a tower, in place of what was known before.</summary>
    public void RecordStrongholdOccupancy(HarnessStrongholdOccupancyRecord record)
    {
        var known = occupancies.FindIndex(known => known.StrongholdId == record.StrongholdId);
        if (known < 0) occupancies.Add(record);
        else occupancies[known] = record;
    }

    public void RecordSpatialEvent(HarnessSpatialEventRecord record) => places.Add(record);

    public HarnessTelemetry Copy() => this with
    {
        mutations = [.. mutations], occupancies = [.. occupancies], places = [.. places],
    };
}
