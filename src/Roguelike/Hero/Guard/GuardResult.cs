namespace Roguelike.Hero;

/// <summary>What a guard makes of a blow.</summary>
public enum GuardResult
{
    None, Block, HeavyBlock, Parry,
}
