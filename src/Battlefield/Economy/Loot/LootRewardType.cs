namespace Battlefield.Economy.Loot;

public enum LootRewardType
{
    RandomBuffChoice = 0,
    MetaPoints = 1,
    Money = 2,
}
