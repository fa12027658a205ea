using Application.Accounts.Progress;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Economy;

/// <summary>A player's progress between battles: his points, and the upgrades that he bought with them. Every change is saved.</summary>
[OnlyOne]
public sealed partial class PlayerRecord : Component, IMetaStatSource
{
    private static PlayerRecord? instance;

    private readonly Dictionary<Strength, StatUpgrade> statUpgrades =
        Enum.GetValues<Strength>().ToDictionary(static strength => strength, CreateUpgrade);

    private ICloudProgressSaveScheduler? cloudProgressSaves;

    /// <summary>The instance of this process, which is created when it is first used.</summary>
    public static PlayerRecord Instance
    {
        get
        {
            if (instance != null) return instance;
            SceneObject keeper = new("MetaProgressionManager");
            Game.KeepAcrossScenes(keeper);
            return keeper.Add<PlayerRecord>();
        }
    }

    public IReadOnlyDictionary<Strength, StatUpgrade> StatUpgrades => statUpgrades;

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
        ConquestPoints = AddWithoutOverflow(ConquestPoints, points);
        ConquestPointsEarnedThisRun += points;
        SaveProgress(scheduleCloud: true);
    }

    public void ResetRunConquestPoints() => ConquestPointsEarnedThisRun = 0;

    public int GetUpgradeLevel(Strength strength) => statUpgrades[strength].Level;

    public bool IsUpgradeUnlocked(Strength strength) => MetaUpgradeTree.IsUnlocked(strength, GetUpgradeLevel);

    /// <summary>Returns which points the next level would be paid with.</summary>
    public UpgradePayment GetUpgradePayment(Strength strength) =>
        statUpgrades[strength] is var upgrade && upgrade.Level < upgrade.MaxLevel && IsUpgradeUnlocked(strength)
            ? UpgradeProgressionPolicy.SelectPayment(MetaPoints, ConquestPoints, upgrade.GetUpgradeCost())
            : UpgradePayment.Unavailable;

    /// <summary>Buys the next level of an upgrade. Returns false if it is locked, complete or too expensive.</summary>
    public bool UpgradeStat(Strength strength)
    {
        if (!IsUpgradeUnlocked(strength)) return false;
        var upgrade = statUpgrades[strength];
        if (upgrade.Level >= upgrade.MaxLevel)
        {
            Log.Info($"{upgrade.Name} is already at max level");
            return false;
        }
        var cost = upgrade.GetUpgradeCost();
        switch (GetUpgradePayment(strength))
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

    public float GetMetaStatMultiplier(Strength strength) => statUpgrades[strength].GetMultiplier();

    public Strengths CreateSnapshot() => new(GetMetaStatMultiplier);

    protected override void OnCreate()
    {
        if (instance != null && instance != this)
        {
            Owner.Destroy();
            return;
        }
        instance = this;
        MergeOtherWindows();
    }

    private static StatUpgrade CreateUpgrade(Strength strength) => strength switch
    {
        Strength.WarriorHealth => new("Warrior Health", "Increases the base health of all warriors", .15f),
        Strength.WarriorDamage => new("Warrior Damage", "Increases the base damage of all warriors", .1f),
        Strength.WarriorSpeed => new("Warrior Speed", "Increases the movement speed of all warriors"),
        Strength.WarriorAttackSpeed => new("Warrior Attack Speed", "Increases the attack speed of warriors"),
        Strength.WarriorArmor => new("Warrior Armor", "Increases the damage reduction of all warriors", .1f),
        Strength.TowerHealth => new("Tower Health", "Increases the base health of all towers"),
        Strength.TowerDamage => new("Tower Damage", "Increases the base damage of all towers"),
        Strength.TowerRange => new("Tower Range", "Increases the attack range of all towers", TowerRangePolicy.MetaIncreasePerLevel),
        Strength.TowerAttackSpeed => new("Tower Attack Speed", "Increases the attack speed of all towers"),
        Strength.Income => new("Resource Per Second", "Increases resource gain per second", .1f),
        Strength.KillReward => new("Kill Reward Scale", "Kill reward scale", .025f),
    };
}
