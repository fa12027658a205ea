namespace Roguelike.Rig;

/// <summary>The kinds of body, each with its own gaits and actions.</summary>
public enum AnimationRig
{
    Swordsman, Giant, Thrall, Slinger, Kinsman, Pkharmat, Seska, Bowman, Axeman, AbrekHero,
}
