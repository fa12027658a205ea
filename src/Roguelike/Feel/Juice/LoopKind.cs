namespace Roguelike.Feel;

/// <summary>Loops that ride on a moving thing.</summary>
public enum LoopKind
{
    Roll, Flight, Blaze,
}
