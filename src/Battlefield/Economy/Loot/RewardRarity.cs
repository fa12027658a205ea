namespace Battlefield.Economy.Loot;

public enum RewardRarity
{
    Common = 0,
    Uncommon = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
}
