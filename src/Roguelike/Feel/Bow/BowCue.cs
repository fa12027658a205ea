namespace Roguelike.Feel;

/// <summary>Moments of a shot that are seen and heard on all machines.</summary>
public enum BowCue : byte
{
    Draw, FullDraw, Loose,
}
