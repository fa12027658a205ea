namespace Roguelike.Hud;

/// <summary>The roguelike's own words in the player's language.</summary>
public static partial class RoguelikeText
{
    /// <summary>Marks a text that is translated only when it is shown.</summary>
    public static string N(string english) => english;

    public static string T(string english) => english;
}
