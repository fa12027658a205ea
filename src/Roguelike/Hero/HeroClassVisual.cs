namespace Roguelike.Hero;

/// <summary>The look of a class: its body, its weapon and what the rig must know of them.</summary>
public sealed partial class HeroClassVisual : Component
{
    public static bool Dress(RigAnimator? rig, HeroClass heroClass) => false;
}
