using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// Finds out whether a walker has to wait behind others who have reached the same goal: when such walkers stand before him on both
/// sides of his way, or on one side if he is very near or gets no further. Only walkers nearer to the goal count, so the foremost
/// always moves up.
/// </summary>
internal struct QueueDetection(in WalkerState own, Walker walker)
{
    /// <summary>Square metres between goals that count as the same, and metres to the goal that are very near.</summary>
    private const float SameGoal = 1, VeryNear = 1.5f;

    /// <summary>Metres before the walker that he leaves free; more while he waits already.</summary>
    private readonly float gap = walker.Reserve + (own.HasArrived ? .3f : 0);
    private readonly bool isContent = own.HasArrived || own.Held == 1 || walker.Remaining < VeryNear;
    private bool left, right;

    public readonly bool IsFull => isContent ? left || right : left && right;

    /// <summary>Notes another walker.</summary>
    /// <param name="offset">The way to him.</param>
    /// <param name="distance">Metres between the shoulders of the two.</param>
    public void Meet(in WalkerState other, Vector2 offset, float distance)
    {
        if (!other.HasArrived || distance > gap || other.Remaining >= walker.Remaining) return;
        if (Vector2.DistanceSquared(other.Goal, walker.Goal) > SameGoal) return;
        // Walkers beside him or behind him aren't in his way.
        if (Vector2.Dot(offset, walker.Way) < .2f * offset.Length()) return;
        if (offset.X * walker.Way.Y > offset.Y * walker.Way.X) right = true;
        else left = true;
    }
}
