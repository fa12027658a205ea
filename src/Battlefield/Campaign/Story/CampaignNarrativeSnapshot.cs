namespace Battlefield.Campaign.Story;

/// <summary>The state of a battle at one moment, as far as the narrator needs it.</summary>
public readonly record struct CampaignNarrativeSnapshot()
{
    public bool SelectedTower { get; init; }

    /// <summary>Whether the selected tower is still a ruin.</summary>
    public bool SelectedRuin { get; init; }

    public bool SelectedFlank { get; init; }

    public bool TroopsDispatched { get; init; }

    public bool BossSeen { get; init; }

    public bool TowerLost { get; init; }

    public bool Ended { get; init; }

    public int OwnedTowers { get; init; }

    /// <summary>Level of the highest tower that the player owns.</summary>
    public int HighestLevel { get; init; }

    public int GarrisonedArchers { get; init; }

    public int Wave { get; init; }

    public int CapturedCamps { get; init; }

    /// <summary>Whether no foes are on their way.</summary>
    public bool RoadClear { get; init; }

    public float VillageHealthFraction { get; init; } = 1;

    public FlankNarrativeState Flank { get; init; }

    /// <summary>Total of the tower levels that the flank camp watches. It wakes at <see cref="FlankRequired"/>.</summary>
    public int FlankLevels { get; init; }

    public int FlankRequired { get; init; }

    public int FlankSeconds { get; init; }
}

/// <summary>State of the camp whose foes come round the flank.</summary>
public enum FlankNarrativeState
{
    Absent = 0,
    Dormant = 1,
    Mobilizing = 2,
    Active = 3,
    Captured = 4,
}
