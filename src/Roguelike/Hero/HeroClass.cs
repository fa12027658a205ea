namespace Roguelike.Hero;

/// <summary>The four ways to fight.</summary>
public enum HeroClass
{
    Swordsman, Bowman, Axeman, Abrek,
}
