namespace Roguelike.Hero;

/// <summary>The classes of heroes, each with its own way to fight.</summary>
public enum HeroClass
{
    Swordsman, Bowman, Axeman, Abrek,
}
