namespace Battlefield.Campaign.Story;

/// <summary>What the narrator knows of a battle at one moment.</summary>
public readonly record struct CampaignNarrativeSnapshot()
{
    public bool SelectedTower { get; init; }

    /// <summary>The selected tower is one that has to be raised.</summary>
    public bool SelectedRuin { get; init; }

    public bool SelectedFlank { get; init; }

    public bool TroopsDispatched { get; init; }

    public bool BossSeen { get; init; }

    public bool TowerLost { get; init; }

    public bool Ended { get; init; }

    public int OwnedTowers { get; init; }

    /// <summary>Of the highest owned tower.</summary>
    public int HighestLevel { get; init; }

    public int GarrisonedArchers { get; init; }

    public int Wave { get; init; }

    public int CapturedCamps { get; init; }

    /// <summary>No raider is on his way.</summary>
    public bool RoadClear { get; init; }

    public float VillageHealthFraction { get; init; } = 1;

    public FlankNarrativeState Flank { get; init; }

    /// <summary>The tower levels that the flank camp counts, and those that wake it.</summary>
    public int FlankLevels { get; init; }

    public int FlankRequired { get; init; }

    public int FlankSeconds { get; init; }
}

/// <summary>How far the camp is that comes round the flank.</summary>
public enum FlankNarrativeState
{
    Absent = 0,
    Dormant = 1,
    Mobilizing = 2,
    Active = 3,
    Captured = 4,
}
