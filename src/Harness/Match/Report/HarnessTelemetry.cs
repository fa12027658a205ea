namespace Harness.Match;

/// <summary>What happened in a match. Its order is that of the report.</summary>
public sealed record HarnessTelemetry
{
    private List<HarnessBossMutationRecord> mutations = [];
    private List<HarnessStrongholdOccupancyRecord> occupancies = [];
    private List<HarnessSpatialEventRecord> places = [];

    /// <summary>Of the camp that has sent most.</summary>
    public int FinalWave { get; set; }

    public int TotalWaves { get; set; }

    /// <summary>Shares of the whole.</summary>
    public double VillageHealthStart { get; set; } = 1;

    public double VillageHealthEnd { get; set; } = 1;

    public long ResourcesStart { get; set; }

    public long ResourcesPeak { get; set; }

    public long ResourcesFinal { get; set; }

    /// <summary>Of all camps together.</summary>
    public int Waves { get; set; }

    public int BossWaves { get; set; }

    public int UnitsSpawned { get; set; }

    public int UnitsKilled { get; set; }

    public int VillageDamageEvents { get; set; }

    public int TowersDestroyed { get; set; }

    public int TowersOwnedPeak { get; set; }

    public int MaxTowerLevel { get; set; }

    /// <summary>The most that were held at one time.</summary>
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

    /// <summary>Each boss counts once.</summary>
    public bool RecordBossMutation(HarnessBossMutationRecord record)
    {
        if (mutations.Exists(known => known.EntityId == record.EntityId)) return false;
        mutations.Add(record);
        return true;
    }

    /// <summary>Takes the place of what was known about the same tower.</summary>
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
