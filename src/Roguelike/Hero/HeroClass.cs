namespace Roguelike.Hero;

/// <summary>
/// The classes of heroes, each with its own way to fight. A new one goes to the end, since saved games contain their numbers; the compiler
/// then names everything that it needs.
/// </summary>
public enum HeroClass
{
    Swordsman, Bowman, Axeman, Abrek,
}
