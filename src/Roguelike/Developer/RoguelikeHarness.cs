namespace Roguelike.Developer;

/// <summary>Lets the game play itself. The game only asks whether it does; what drives it stands outside of the game.</summary>
public abstract class RoguelikeHarness : Component
{
    /// <summary>A few rules of pacing and logging ask. Once true, it stays so.</summary>
    public static bool Active { get; private set; }

    protected override void OnCreate() => Active = true;
}
