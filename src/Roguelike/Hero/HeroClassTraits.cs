using Content.Bodies;

namespace Roguelike.Hero;

/// <summary>All that tells one class of heroes from the others. How it fights is in its kit.</summary>
public sealed record HeroClassTraits(string Name, string Note)
{
    public required MeleeKit Kit { get; init; }

    public required Func<Blueprint> Body { get; init; }

    /// <summary>The body in a coat of another dye, by which guests are told apart; null if the class has only one coat.</summary>
    public Func<Vector3, Blueprint>? DyedBody { get; init; }

    public required RigProfile Rig { get; init; }

    /// <summary>Pictures of the class's blows on the touch screen's button.</summary>
    public required Hud.TouchControls.Icon LightIcon { get; init; }

    public required Hud.TouchControls.Icon HeavyIcon { get; init; }

    /// <summary>Boons that the class takes into trials, beside those that all classes take.</summary>
    public required (string Ability, string Seventh, string Ninth, string Last) TrialBoons { get; init; }
}
