namespace Domain.Combat.ModifierRegions;

/// <summary>Whom a region affects, as seen by who placed it.</summary>
public enum RegionTargetRelation
{
    Hostile = 0,
    Allied = 1,
    Any = 2,
}
