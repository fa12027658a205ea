namespace Domain.Combat.ModifierRegions;

public readonly record struct RegionStatModifier(RegionStat Stat, float Multiplier);
