namespace Roguelike.Hero;

/// <summary>Results of a guard against a blow.</summary>
public enum GuardResult
{
    None, Block, HeavyBlock, Parry,
}
