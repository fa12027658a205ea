using Domain.Strongholds.Towers;

namespace Battlefield.Economy;

/// <summary>What a player's lasting upgrades multiply by, held fast for one battle.</summary>
public readonly record struct MetaProgressionSnapshot(
    float WarriorHealth,
    float WarriorDamage,
    float WarriorSpeed,
    float WarriorAttackSpeed,
    float WarriorArmor,
    float TowerHealth,
    float TowerDamage,
    float TowerRange,
    float TowerAttackSpeed,
    float ResourcePerSecond,
    float KillReward)
{
    /// <summary>Of somebody who has bought nothing yet.</summary>
    public static readonly MetaProgressionSnapshot None = new(1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1);

    public float GetStatMultiplier(string statKey)
    {
        switch (statKey)
        {
            case "warriorHealth": return WarriorHealth;
            case "warriorDamage": return WarriorDamage;
            case "warriorSpeed": return WarriorSpeed;
            case "warriorAttackSpeed": return WarriorAttackSpeed;
            case "warriorArmor": return WarriorArmor;
            case "towerHealth": return TowerHealth;
            case "towerDamage": return TowerDamage;
            case "towerRange": return TowerRangePolicy.ClampMetaMultiplier(TowerRange);
            case "towerAttackSpeed": return TowerAttackSpeed;
            case "resourcePerSecond": return ResourcePerSecond;
            case "killReward": return KillReward;
            default:
                Log.Warning($"Stat key not found: {statKey}, returning default multiplier");
                return 1;
        }
    }
}
