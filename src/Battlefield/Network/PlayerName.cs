using Battlefield.Accounts;

namespace Battlefield.Network;

/// <summary>What the player calls himself before others. It is remembered from one game to the next.</summary>
public static class PlayerName
{
    public const int Longest = 20;

    /// <summary>Under which a challenge stands in the list whose player hasn't said his name.</summary>
    public const string Nameless = "Challenger";

    private const string Key = "match.name";

    /// <summary>Whoever hasn't said one here goes by that of the boards. Empty where there is none either.</summary>
    public static string Current
    {
        get => Preferences.GetString(Key) is { Length: > 0 } said ? said : Cut(PlayerPrefsLeaderboardIdentityStore.ChosenName);
        set
        {
            if (value == Current) return;
            Preferences.SetString(Key, Cut(value));
            Preferences.Save();
        }
    }

    /// <summary>What somebody calls himself in a match: his name in the list, or nothing where that is only a stopgap.</summary>
    public static string InMatch(string listed) => listed == Nameless ? "" : Cut(listed);

    private static string Cut(string name) => name.Length > Longest ? name[..Longest] : name;
}
