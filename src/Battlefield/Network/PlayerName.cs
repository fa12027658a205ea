namespace Battlefield.Network;

/// <summary>What the player calls himself before others. It is remembered from one game to the next.</summary>
public static class PlayerName
{
    public const int Longest = 20;

    private const string Key = "match.name";

    /// <summary>Empty for whoever hasn't said.</summary>
    public static string Current
    {
        get => Preferences.GetString(Key);
        set
        {
            if (value == Current) return;
            Preferences.SetString(Key, value);
            Preferences.Save();
        }
    }
}
