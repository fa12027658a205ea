namespace Roguelike.Rig;

/// <summary>How a body falls and comes to rest. Its clip runs from one time to the next, all of them from 0 to 1.</summary>
/// <param name="FallSeconds">Seconds after death at which the clip is at <paramref name="Fallen"/>.</param>
/// <param name="RestSeconds">Seconds after death at which the clip is at <paramref name="Rest"/>, where it stays.</param>
public readonly record struct DeathKeys(string? State, float Start, float FallSeconds, float Fallen, float RestSeconds, float Rest);
