using System.Numerics;

namespace Engine.Numerics;

/// <summary>
/// Wanders about in a circle of radius 1, for a view that shakes. If the view jumped in every frame, all edges in the picture would
/// flicker, which makes some people ill.
/// </summary>
public struct Tremor
{
    /// <summary>Places a second that the movement passes.</summary>
    private const float Pace = 10;

    private static readonly Dice Rng = new(271);

    private Vector2 from, to;
    private float share;
    private bool moves;

    /// <summary>Returns the place after some more seconds. The first one is random.</summary>
    public Vector2 After(float seconds)
    {
        if (!moves) (to, share, moves) = (Rng.InDisc(), 1, true);
        else share += Pace * seconds;
        if (share >= 1) (from, to, share) = (to, Rng.InDisc(), share % 1);
        return Vector2.Lerp(from, to, Smooth.Ease(share));
    }
}
