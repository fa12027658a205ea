using System.Text;
using Application.Accounts.Progress;
using Battlefield.Economy;
using Battlefield.Match.Shell;
using SharedKernel.Identifiers;

namespace Battlefield.Accounts;

/// <summary>Hands the player's points, upgrades and place in the campaign to his account, and takes them from there.</summary>
public sealed class MetaProgressionCloudProgressPort(PlayerRecord progression) : ICloudProgressPort
{
    private const string UpgradePrefix = "upgrade.", KnownKey = "account.progress";

    private readonly PlayerRecord progression =
        progression != null ? progression : throw new ArgumentNullException(nameof(progression));

    private KnownCloudProgress? known;

    /// <summary>Told when another progress has taken the place of the one here.</summary>
    public event Action? Applied;

    public KnownCloudProgress? Known
    {
        get => known ??= KnownProgressRecord.Read(Preferences.GetString(KnownKey));
        set
        {
            known = value;
            if (value is null) Preferences.Delete(KnownKey);
            else Preferences.SetString(KnownKey, KnownProgressRecord.Write(value));
            Preferences.Save();
        }
    }

    public CloudProgressSnapshot Capture()
    {
        // What another window of the game has won meanwhile is the account's too.
        Preferences.Refresh();
        progression.TakeOver();
        return new(
            progression.MetaPoints,
            progression.ConquestPoints,
            progression.StatUpgrades.Select(static upgrade =>
                new KeyValuePair<CatalogId, int>(CatalogId.Parse(UpgradePrefix + ToKebabCase(upgrade.Key)), upgrade.Value.Level)),
            MapProgressionStore.FinishedVillage);
    }

    public void Apply(CloudProgressSnapshot snapshot)
    {
        ArgumentNullException.ThrowIfNull(snapshot);
        var levels = snapshot.Upgrades
            .Where(static upgrade => upgrade.Key.Value.StartsWith(UpgradePrefix, StringComparison.Ordinal))
            .Select(static upgrade => (Key: FromKebabCase(upgrade.Key.Value[UpgradePrefix.Length..]), upgrade.Value))
            .Where(upgrade => progression.StatUpgrades.ContainsKey(upgrade.Key))
            .ToDictionary(static upgrade => upgrade.Key, static upgrade => upgrade.Value);
        progression.ApplyCloudProgress((float)snapshot.MetaPoints, checked((int)snapshot.ConquestPoints), levels);
        MapProgressionStore.Replace(snapshot.FinishedVillage);
        Applied?.Invoke();
    }

    private static string ToKebabCase(string key)
    {
        StringBuilder words = new();
        foreach (var letter in key)
        {
            if (char.IsUpper(letter) && words.Length > 0) words.Append('-');
            words.Append(char.ToLowerInvariant(letter));
        }
        return words.ToString();
    }

    private static string FromKebabCase(string words)
    {
        StringBuilder key = new();
        for (var i = 0; i < words.Length; i++)
            if (words[i] != '-') key.Append(i > 0 && words[i - 1] == '-' ? char.ToUpperInvariant(words[i]) : words[i]);
        return key.ToString();
    }
}
