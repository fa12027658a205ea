namespace Battlefield.Forces;

/// <summary>How many of each trade are on their way somewhere.</summary>
public readonly record struct WarriorAssignmentCounts(int Builders, int Archers, int Swordsmen);
