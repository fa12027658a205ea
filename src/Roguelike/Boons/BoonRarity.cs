namespace Roguelike.Boons;

public enum BoonRarity
{
    Common, Uncommon, Rare, Legendary,
}
