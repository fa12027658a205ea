using Battlefield.Accounts;

namespace Battlefield.Network;

/// <summary>The name that the player has chosen for matches. It is kept from one session to another.</summary>
public static class PlayerName
{
    public const int MaxLength = 20;

    /// <summary>Shown in the list of challenges for a player who has chosen no name.</summary>
    public const string DefaultName = "Challenger";

    /// <summary>Preference with the name that the player has chosen for matches.</summary>
    public const string Key = "match.name";

    /// <summary>
    /// The player's name. If he has chosen none for matches, it is his name on the leaderboards, or empty if he has none there either.
    /// </summary>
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

    /// <summary>Returns the name of a player in a match: his name in the list, or an empty text if that is only the substitute.</summary>
    public static string InMatch(string listed) => listed == DefaultName ? "" : Cut(listed);

    private static string Cut(string name) => name.Length > MaxLength ? name[..MaxLength] : name;
}
