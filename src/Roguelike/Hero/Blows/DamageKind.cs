namespace Roguelike.Hero;

/// <summary>What hurts: bosses take each kind in their own way.</summary>
public enum DamageKind
{
    Blade, Bleed, Fire, Pierce,
}
