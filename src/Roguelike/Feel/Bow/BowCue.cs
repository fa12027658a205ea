namespace Roguelike.Feel;

/// <summary>The moments of a shot that others see and hear.</summary>
public enum BowCue : byte
{
    Draw, FullDraw, Loose,
}
