using System.Numerics;

namespace Content.Lights;

/// <summary>A light on the ground around it: a village's yard, a tower's foot, a torch.</summary>
/// <param name="Radius">Metres around it that it lights.</param>
/// <param name="Brightness">Factor for its tint when it burns in full.</param>
/// <param name="Seed">A random number, which lets each light flicker at its own time.</param>
public readonly record struct LocalLight(Vector3 At, float Radius, float Brightness, float Seed = 0)
{
    public Vector3 Tint { get; init; } = new(1, .53f, .16f);

    /// <summary>Whether the light burns by day as well.</summary>
    public bool BurnsByDay { get; init; }

    /// <param name="night">How far night has come, from 0 by day to 1.</param>
    public float Intensity(float night, double time)
    {
        var burns = BurnsByDay ? 1 : night;
        return burns <= 0 ? 0
            : burns * Brightness * (.94f + .04f * (float)Math.Sin(7 * time + Seed) + .02f * (float)Math.Sin(13 * time + Seed));
    }
}
