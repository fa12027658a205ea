namespace Domain.Combat.Health;

public enum HealthChangeKind
{
    Uninitialized = 0,
    Rejected = 1,
    Healed = 2,
    Revived = 3,
    MaximumChanged = 4,
    Reset = 5,
}
