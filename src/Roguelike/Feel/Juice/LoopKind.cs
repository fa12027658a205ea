namespace Roguelike.Feel;

/// <summary>Looping sounds of moving objects.</summary>
public enum LoopKind
{
    Roll, Flight, Blaze,
}
