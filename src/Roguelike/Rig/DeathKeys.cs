namespace Roguelike.Rig;

/// <summary>How a body falls and comes to rest.</summary>
public readonly record struct DeathKeys(string? State, float Start, float FallSeconds, float Fallen, float RestSeconds, float Rest);
