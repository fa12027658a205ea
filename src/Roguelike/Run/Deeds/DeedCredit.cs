namespace Roguelike.Run;

/// <summary>Whether a feat counts for one hero or for the whole party.</summary>
public enum DeedCredit
{
    Hero, Party,
}
