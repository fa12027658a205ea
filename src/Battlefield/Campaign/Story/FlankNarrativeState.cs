namespace Battlefield.Campaign.Story;

/// <summary>How far the camp is that comes round the flank.</summary>
public enum FlankNarrativeState
{
    Absent = 0,
    Dormant = 1,
    Mobilizing = 2,
    Active = 3,
    Captured = 4,
}
