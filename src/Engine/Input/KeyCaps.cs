namespace Engine.Input;

/// <summary>
/// What stands on the keys of the player's keyboard. Letter keys are named by their place on an English one, so that those
/// which lie together there lie together for everyone.
/// </summary>
public static class KeyCaps
{
    private const int Letters = 26;

    private static readonly char[] Caps = [.. Enumerable.Range('A', Letters).Select(static letter => (char)letter)];

    /// <summary>Turns letters, alone or with blanks between them, into those of the player. Names of other keys stay.</summary>
    public static string Of(string keys) =>
        keys == "WASD" || keys.Split(' ').All(static key => key is [>= 'A' and <= 'Z'])
            ? string.Concat(keys.Select(static letter => letter == ' ' ? ' ' : Caps[letter - 'A']))
            : keys;

    /// <summary>Tells what is printed on a letter's place. Where that is no letter, the key keeps its name.</summary>
    internal static void Print(int place, int printed) =>
        Caps[place] = printed is >= 'a' and <= 'z' ? (char)(printed - 'a' + 'A') : (char)('A' + place);
}
