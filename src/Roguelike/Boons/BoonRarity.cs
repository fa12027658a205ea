namespace Roguelike.Boons;

public enum BoonRarity : byte
{
    Common, Uncommon, Rare, Legendary,
}
