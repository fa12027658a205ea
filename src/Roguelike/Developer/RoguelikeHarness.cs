namespace Roguelike.Developer;

/// <summary>Base of the component with which the harness plays the game. The game itself only asks <see cref="Active"/>.</summary>
public abstract class RoguelikeHarness : Component
{
    /// <summary>Whether the game plays itself, which changes a few rules of pacing and logging. Once true, it stays so.</summary>
    public static bool Active { get; private set; }

    protected override void OnCreate() => Active = true;
}
