using Application.Accounts.Progress;
using Battlefield.Battles;
using Battlefield.Economy;
using Battlefield.Match.Shell;
using Domain.Economy.Upgrades;
using SharedKernel.Identifiers;

namespace Battlefield.Accounts;

/// <summary>Passes the player's points, upgrades and place in the campaign to his account, and takes them from there.</summary>
public sealed class MetaProgressionCloudProgressPort(PlayerRecord progression) : ICloudProgressPort
{
    private const string KnownKey = "account.progress";

    private readonly PlayerRecord progression =
        progression != null ? progression : throw new ArgumentNullException(nameof(progression));

    /// <summary>Raised when progress from the account has replaced the progress on this device.</summary>
    public event Action? Applied;

    public KnownCloudProgress? Known
    {
        get
        {
            // Another window of the game may have sent progress since, its own and this one's.
            Preferences.Refresh();
            return KnownProgressRecord.Read(Preferences.GetString(KnownKey));
        }
        set
        {
            if (value is null) Preferences.Delete(KnownKey);
            else Preferences.SetString(KnownKey, KnownProgressRecord.Write(value));
            Preferences.Save();
        }
    }

    public CloudProgressSnapshot Capture()
    {
        // Progress from other windows of the game belongs to the account as well.
        Preferences.Refresh();
        progression.MergeOtherWindows();
        return new(
            progression.MetaPoints,
            progression.ConquestPoints,
            progression.StatUpgrades.Select(static upgrade => KeyValuePair.Create(IdOf(upgrade.Key), upgrade.Value.Level)),
            MapProgressionStore.FinishedVillage);
    }

    public void Apply(CloudProgressSnapshot snapshot)
    {
        ArgumentNullException.ThrowIfNull(snapshot);
        var levels = progression.StatUpgrades.Keys
            .Where(strength => snapshot.Upgrades.ContainsKey(IdOf(strength)))
            .ToDictionary(static strength => strength, strength => snapshot.Upgrades[IdOf(strength)]);
        progression.ApplyCloudProgress((float)snapshot.MetaPoints, checked((int)snapshot.ConquestPoints), levels);
        MapProgressionStore.Replace(snapshot.FinishedVillage);
        Applied?.Invoke();
    }

    public string FartherVillage(string village, string other) =>
        BattleTable.PlaceInCampaign(village) < BattleTable.PlaceInCampaign(other) ? other : village;

    /// <summary>Returns an upgrade's id in accounts, such as "upgrade.tower-health" for "towerHealth".</summary>
    private static CatalogId IdOf(Strength strength) => CatalogId.Parse("upgrade." + string.Concat(
        MetaUpgradeTree.Of(strength).Key.Select(static letter => char.IsUpper(letter) ? "-" + char.ToLowerInvariant(letter) : $"{letter}")));
}
