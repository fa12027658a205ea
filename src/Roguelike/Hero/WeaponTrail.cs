namespace Roguelike.Hero;

/// <summary>The ribbon that a blade leaves in the air.</summary>
public sealed partial class WeaponTrail : Component
{
    public bool Fitted => false;
}
