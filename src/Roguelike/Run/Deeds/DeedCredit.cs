namespace Roguelike.Run;

/// <summary>Whose feat it is.</summary>
public enum DeedCredit
{
    Hero, Party,
}
