using Application.Accounts.Progress;
using Domain.Economy.Production;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Economy;

/// <summary>What a player keeps between battles: his points, and the upgrades that he bought for them. Every change is saved.</summary>
[OnlyOne]
public sealed partial class PlayerRecord : Component, IMetaStatSource
{
    private static PlayerRecord? instance;

    private readonly Dictionary<string, StatUpgrade> statUpgrades = new()
    {
        ["warriorHealth"] = new("Warrior Health", "Increases the base health of all warriors", .15f),
        ["warriorDamage"] = new("Warrior Damage", "Increases the base damage of all warriors", .1f),
        ["warriorSpeed"] = new("Warrior Speed", "Increases the movement speed of all warriors"),
        ["warriorAttackSpeed"] = new("Warrior Attack Speed", "Increases the attack speed of warriors"),
        ["warriorArmor"] = new("Warrior Armor", "Increases the damage reduction of all warriors", .1f),
        ["towerHealth"] = new("Tower Health", "Increases the base health of all towers"),
        ["towerDamage"] = new("Tower Damage", "Increases the base damage of all towers"),
        ["towerRange"] = new("Tower Range", "Increases the attack range of all towers", TowerRangePolicy.MetaIncreasePerLevel),
        ["towerAttackSpeed"] = new("Tower Attack Speed", "Increases the attack speed of all towers"),
        ["resourcePerSecond"] = new("Resource Per Second", "Increases resource gain per second", .1f),
        ["killReward"] = new("Kill Reward Scale", "Kill reward scale", .025f),
    };

    private ICloudProgressSaveScheduler? cloudProgressSaves;

    /// <summary>The one of this process, made when it is first asked for.</summary>
    public static PlayerRecord Instance
    {
        get
        {
            if (instance != null) return instance;
            SceneObject keeper = new("MetaProgressionManager");
            Game.Keep(keeper);
            return keeper.Add<PlayerRecord>();
        }
    }

    public IReadOnlyDictionary<string, StatUpgrade> StatUpgrades => statUpgrades;

    public float MetaPoints { get; set => field = MathF.Max(value, 0); }

    public int ConquestPoints { get; set => field = Math.Max(value, 0); }

    public int ConquestPointsEarnedThisRun { get; set; }

    public void InstallCloudProgressSaveScheduler(ICloudProgressSaveScheduler? scheduler) => cloudProgressSaves = scheduler;

    public void AddMetaPoints(float points)
    {
        MetaPoints += points;
        SaveProgress(scheduleCloud: true);
    }

    public void AddConquestPoints(int points)
    {
        if (points <= 0) return;
        ConquestPoints = Sum(ConquestPoints, points);
        ConquestPointsEarnedThisRun += points;
        SaveProgress(scheduleCloud: true);
    }

    public void ResetRunConquestPoints() => ConquestPointsEarnedThisRun = 0;

    public int GetUpgradeLevel(string statKey) => statUpgrades.GetValueOrDefault(statKey)?.Level ?? 0;

    public bool IsUpgradeUnlocked(string statKey) => MetaUpgradeTree.IsUnlocked(statKey, GetUpgradeLevel);

    /// <summary>What the next level would be paid with.</summary>
    public UpgradePayment GetUpgradePayment(string statKey) =>
        statUpgrades.GetValueOrDefault(statKey) is { } upgrade && upgrade.Level < upgrade.MaxLevel && IsUpgradeUnlocked(statKey)
            ? UpgradeProgressionPolicy.SelectPayment(MetaPoints, ConquestPoints, upgrade.GetUpgradeCost())
            : UpgradePayment.Unavailable;

    /// <summary>Buys the next level.</summary>
    public bool UpgradeStat(string statKey)
    {
        if (!statUpgrades.TryGetValue(statKey, out var upgrade))
        {
            Log.Error($"Stat upgrade key not found: {statKey}");
            return false;
        }
        if (!IsUpgradeUnlocked(statKey)) return false;
        if (upgrade.Level >= upgrade.MaxLevel)
        {
            Log.Info($"{upgrade.Name} is already at max level");
            return false;
        }
        var cost = upgrade.GetUpgradeCost();
        switch (GetUpgradePayment(statKey))
        {
            case UpgradePayment.Meta:
                MetaPoints -= cost;
                break;
            case UpgradePayment.Conquest:
                ConquestPoints -= UpgradeProgressionPolicy.ConquestCost;
                break;
            default:
                Log.Info($"Not enough points. Need {cost} meta or {UpgradeProgressionPolicy.ConquestCost} conquest.");
                return false;
        }
        upgrade.Level++;
        SaveProgress(scheduleCloud: true);
        Log.Info($"Upgraded {upgrade.Name} to level {upgrade.Level}");
        return true;
    }

    public float GetStatMultiplier(string statKey)
    {
        if (!statUpgrades.TryGetValue(statKey, out var upgrade))
        {
            Log.Warning($"Stat key not found: {statKey}, returning default multiplier");
            return 1;
        }
        var multiplier = upgrade.GetMultiplier();
        return statKey == "towerRange" ? TowerRangePolicy.ClampMetaMultiplier(multiplier) : multiplier;
    }

    float IMetaStatSource.GetMetaStatMultiplier(string statKey) => GetStatMultiplier(statKey);

    public MetaProgressionSnapshot CreateSnapshot() => new(
        GetStatMultiplier("warriorHealth"),
        GetStatMultiplier("warriorDamage"),
        GetStatMultiplier("warriorSpeed"),
        GetStatMultiplier("warriorAttackSpeed"),
        GetStatMultiplier("warriorArmor"),
        GetStatMultiplier("towerHealth"),
        GetStatMultiplier("towerDamage"),
        GetStatMultiplier("towerRange"),
        GetStatMultiplier("towerAttackSpeed"),
        GetStatMultiplier("resourcePerSecond"),
        GetStatMultiplier("killReward"));

    protected override void OnCreate()
    {
        if (instance != null && instance != this)
        {
            Owner.Destroy();
            return;
        }
        instance = this;
        TakeOver();
    }
}
