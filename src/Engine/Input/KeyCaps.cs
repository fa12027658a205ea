namespace Engine.Input;

/// <summary>
/// The labels on the player's keyboard and pad. Letter keys are named by their place on an English one, so that keys which lie together
/// there lie together for every player.
/// </summary>
public static class KeyCaps
{
    private const int Letters = 26;

    /// <summary>How texts write four buttons of a pad. Players see what is printed on theirs.</summary>
    private const string PadButtons = "ⒶⒷⓍⓎ";

    private static readonly char[] Caps = [.. Enumerable.Range('A', Letters).Select(static letter => (char)letter)];

    /// <summary>What is printed on <see cref="PadButtons"/>, on the pad that was used last.</summary>
    public static string OnPad { get; private set; } = "ABXY";

    /// <summary>Translates letters, alone or with blanks between them, into those on the player's keyboard. Names of other keys stay.</summary>
    public static string Of(string keys) =>
        keys == "WASD" || keys.Split(' ').All(static key => key is [>= 'A' and <= 'Z'])
            ? string.Concat(keys.Select(static letter => letter == ' ' ? ' ' : Caps[letter - 'A']))
            : keys;

    /// <summary>Translates a pad's button into what is printed there. Other letters stay.</summary>
    public static char OfPad(char letter) => PadButtons.IndexOf(letter) is >= 0 and var button ? OnPad[button] : letter;

    /// <summary>Sets whether the pad has signs in place of letters.</summary>
    internal static void SetPad(bool hasSigns) => OnPad = hasSigns ? "✕○□△" : "ABXY";

    /// <summary>Sets what is printed on a letter's place. If that is no letter, the key keeps its English name.</summary>
    internal static void SetLabel(int place, int printed) =>
        Caps[place] = printed is >= 'a' and <= 'z' ? (char)(printed - 'a' + 'A') : (char)('A' + place);
}
