namespace Roguelike.Hero;

/// <summary>Kinds of damage, of which great bosses take more or less.</summary>
public enum DamageKind
{
    Blade, Bleed, Fire, Pierce,
}
