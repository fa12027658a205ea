namespace Roguelike.Boons;

/// <summary>How rare a boon is, from the most common on: the code compares these values, and <see cref="RarityInfo"/> has a row for each.</summary>
public enum BoonRarity : byte
{
    Common, Uncommon, Rare, Legendary,
}
