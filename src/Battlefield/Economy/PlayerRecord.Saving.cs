using Domain.Economy.Production;
using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <content>Stores the progress on this device, and takes over progress from the player's account.</content>
public sealed partial class PlayerRecord
{
    /// <summary>Prefix of every key, so that progress in another format is never misread.</summary>
    public const string SAVE_VERSION = "v4_";

    private const string MetaPointsKey = SAVE_VERSION + "MetaPoints", ConquestPointsKey = SAVE_VERSION + "ConquestPoints";

    /// <summary>Stored values at the time when this window last read them.</summary>
    private readonly Dictionary<string, int> known = [];

    public void SaveProgress(bool scheduleCloud)
    {
        StoreMerged();
        if (scheduleCloud) cloudProgressSaves?.Schedule();
    }

    /// <summary>Adds what other windows of the game have won and spent since the last call. The first call loads all progress.</summary>
    public void MergeOtherWindows()
    {
        MetaPoints += Gain(MetaPointsKey);
        ConquestPoints = AddWithoutOverflow(ConquestPoints, Gain(ConquestPointsKey));
        foreach (var (strength, upgrade) in statUpgrades) upgrade.Level += Gain(KeyOf(strength), upgrade.MaxLevel);

        int Gain(string key, int most = int.MaxValue)
        {
            var (stored, before) = (Math.Clamp(Preferences.GetInt(key), 0, most), known.GetValueOrDefault(key));
            known[key] = stored;
            return stored - before;
        }
    }

    /// <summary>Replaces the progress with that of the account. Upgrades that the account doesn't know keep their level.</summary>
    public void ApplyCloudProgress(
        float cloudMetaPoints, int cloudConquestPoints, IReadOnlyDictionary<Strength, int> cloudUpgradeLevels)
    {
        if (!float.IsFinite(cloudMetaPoints) || cloudMetaPoints < 0) throw new ArgumentOutOfRangeException(nameof(cloudMetaPoints));
        ArgumentOutOfRangeException.ThrowIfNegative(cloudConquestPoints);
        (MetaPoints, ConquestPoints) = (cloudMetaPoints, cloudConquestPoints);
        foreach (var (strength, level) in cloudUpgradeLevels) statUpgrades[strength].Level = level;
        Store();
    }

    public void ResetProgress()
    {
        (ConquestPointsEarnedThisRun, MetaPoints, ConquestPoints) = (0, 0, 0);
        foreach (var upgrade in statUpgrades.Values) upgrade.Level = 0;
        Store();
        cloudProgressSaves?.Schedule();
    }

    private static string KeyOf(Strength strength) => $"{SAVE_VERSION}Upgrade_{MetaUpgradeTree.Of(strength).Key}";

    /// <summary>Adds points without an overflow, which would turn a full purse into debt.</summary>
    private static int AddWithoutOverflow(int purse, int more) => (int)Math.Clamp((long)purse + more, 0, int.MaxValue);

    private void StoreMerged() => Store(MergeOtherWindows);

    /// <param name="first">Called before anything is written, while the latest stored values can be read.</param>
    private void Store(Action? first = null)
    {
        var saved = Preferences.Save(() =>
        {
            first?.Invoke();
            Preferences.SetInt(MetaPointsKey, ProgressivePricePolicy.RoundToEven(MetaPoints));
            Preferences.SetInt(ConquestPointsKey, ConquestPoints);
            foreach (var (strength, upgrade) in statUpgrades) Preferences.SetInt(KeyOf(strength), upgrade.Level);
        }, StoreMerged);
        if (!saved) return;
        foreach (var key in known.Keys) known[key] = Preferences.GetInt(key);
    }
}
