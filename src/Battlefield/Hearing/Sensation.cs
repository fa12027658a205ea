namespace Battlefield.Hearing;

/// <summary>What goes through somebody for a moment.</summary>
/// <param name="Flash">The colour in which all of him shines.</param>
/// <param name="Swells">How many times as large he gets; walls stay as they are.</param>
public readonly record struct Sensation(Colour Flash, float Seconds, float Swells = 1)
{
    /// <summary>He grows and shrinks again within this time.</summary>
    public const float Pulse = .16f;
}
