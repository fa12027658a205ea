namespace Roguelike.Run;

/// <summary>Whether a feat must happen within one run or adds up over all of them.</summary>
public enum DeedScope
{
    Run, Life,
}
