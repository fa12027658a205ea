using Content.Bodies;

namespace Roguelike.Hero;

/// <summary>All that tells one class of heroes from the others, apart from the course of its blows.</summary>
public sealed record HeroClassTraits(string Name, string Note)
{
    public required MeleeKit Kit { get; init; }

    /// <summary>Factor for the class's damage to giants, unless a developer has set another by the lever.</summary>
    public required float GiantShare { get; init; }

    public required BalanceNumber GiantLever { get; init; }

    public required Func<Blueprint> Body { get; init; }

    public required RigProfile Rig { get; init; }

    /// <summary>Pictures of the class's blows on the touch screen's button.</summary>
    public required Hud.TouchControls.Icon LightIcon { get; init; }

    public required Hud.TouchControls.Icon HeavyIcon { get; init; }

    /// <summary>Boons that the class takes into trials, beside those that all classes take.</summary>
    public required (string Ability, string Seventh, string Ninth, string Last) TrialBoons { get; init; }
}
