namespace Roguelike.Hero;

/// <summary>A plain swing of a weapon that has no clip of its own.</summary>
public sealed partial class WeaponSwing : Component
{
    public void PlaySwing(float duration, bool flipped = false) { }

    public void PlayHeavy(float duration) { }
}
