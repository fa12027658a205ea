namespace Domain.Combat.ModifierRegions;

public enum RegionStat
{
    MovementSpeed = 0,
    MaximumHealth = 1,
    Damage = 2,
}
