namespace Domain.Combat.Health;

/// <summary>What becomes of current health when its maximum changes.</summary>
public enum MaximumHealthPolicy
{
    ClampCurrent = 0,
    PreserveRatio = 1,
}
