using System.Numerics;

namespace Engine.Navigation;

/// <summary>A walker's state, as the others need it while a step is computed.</summary>
internal struct WalkerState(Walker walker)
{
    /// <summary>The share of their width that two walkers who face each other can save by turning their shoulders.</summary>
    public const float Narrowing = .55f;

    public Vector2 At = walker.At;
    public readonly Vector2 Velocity = walker.GroundVelocity, Way = walker.Way, Goal = walker.Goal;
    public readonly float Radius = walker.Radius, Remaining = walker.Remaining, Held = walker.Held;
    public readonly bool HasArrived = walker.HasArrived;

    /// <summary>
    /// Readiness to be pushed aside: a walker who stands about makes room for one on the way, one who was stopped hardly moves.
    /// </summary>
    public readonly float Yield = walker.Stopped ? .3f : walker.HasArrived || !walker.HasGoal ? 4 : 1;

    /// <summary>Returns how near two walkers may come. Once they have kept each other from walking on, they squeeze past.</summary>
    public static float MinDistance(in WalkerState one, in WalkerState other)
    {
        var touch = one.Radius + other.Radius;
        var held = MathF.Max(one.Held, other.Held);
        return held > 0 && Vector2.Dot(one.Way, other.Way) < 0 ? touch * (1 - Narrowing * held) : touch;
    }
}
