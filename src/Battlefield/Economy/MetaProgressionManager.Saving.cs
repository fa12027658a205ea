using Domain.Economy.Production;

namespace Battlefield.Economy;

/// <content>Keeps the progress on this device, and takes over what the player's account remembers.</content>
public sealed partial class MetaProgressionManager
{
    /// <summary>Begins every key, so that progress of another form is never misread.</summary>
    public const string SAVE_VERSION = "v4_";

    private const string MetaPointsKey = SAVE_VERSION + "MetaPoints", ConquestPointsKey = SAVE_VERSION + "ConquestPoints",
        UpgradeKey = SAVE_VERSION + "Upgrade_";

    public void SaveProgress(bool scheduleCloud)
    {
        Preferences.SetInt(MetaPointsKey, ProgressivePricePolicy.RoundToEven(MetaPoints));
        Preferences.SetInt(ConquestPointsKey, ConquestPoints);
        foreach (var (key, upgrade) in statUpgrades) Preferences.SetInt(UpgradeKey + key, upgrade.Level);
        Preferences.Save();
        if (scheduleCloud) cloudProgressSaves?.Schedule();
    }

    /// <summary>Upgrades that the account doesn't know keep their level.</summary>
    public void ApplyCloudProgress(
        float cloudMetaPoints, int cloudConquestPoints, IReadOnlyDictionary<string, int> cloudUpgradeLevels)
    {
        if (!float.IsFinite(cloudMetaPoints) || cloudMetaPoints < 0) throw new ArgumentOutOfRangeException(nameof(cloudMetaPoints));
        ArgumentOutOfRangeException.ThrowIfNegative(cloudConquestPoints);
        (MetaPoints, ConquestPoints) = (cloudMetaPoints, cloudConquestPoints);
        foreach (var (key, level) in cloudUpgradeLevels)
            if (level >= 0 && statUpgrades.TryGetValue(key, out var upgrade)) upgrade.Level = Math.Min(level, upgrade.MaxLevel);
        SaveProgress(scheduleCloud: false);
    }

    public void ResetProgress()
    {
        (ConquestPointsEarnedThisRun, MetaPoints, ConquestPoints) = (0, 0, 0);
        foreach (var upgrade in statUpgrades.Values) upgrade.Level = 0;
        SaveProgress(scheduleCloud: true);
    }

    private void LoadProgress()
    {
        MetaPoints = Preferences.GetInt(MetaPointsKey);
        ConquestPoints = Preferences.GetInt(ConquestPointsKey);
        foreach (var (key, upgrade) in statUpgrades) upgrade.Level = Preferences.GetInt(UpgradeKey + key);
    }
}
