namespace Roguelike.Developer;

/// <summary>Whether the game is playing itself. A few rules of pacing and logging ask.</summary>
public static partial class RoguelikeHarness
{
    public static bool Active { get; set; }
}
