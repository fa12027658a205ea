namespace Roguelike.Hero;

/// <summary>The kinds of body, each with its own gaits and actions.</summary>
public enum AnimationRig
{
    Swordsman,
}
