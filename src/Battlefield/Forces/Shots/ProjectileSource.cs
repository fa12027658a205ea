namespace Battlefield.Forces;

/// <summary>Who shoots.</summary>
public enum ProjectileSource
{
    Tower = 0,
    Warrior = 1,
    Enemy = 2,
}
