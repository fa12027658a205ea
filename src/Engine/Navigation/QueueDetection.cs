using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// Finds out whether a walker has to wait behind others who have reached the same goal: when such walkers stand before him on both
/// sides of his way, or on one side if he is very near or gets no further. Only walkers nearer to the goal count, so the foremost
/// always moves up.
/// </summary>
internal struct QueueDetection(in WalkerState own, Walker walker)
{
    /// <summary>Metres between two goals up to which they count as the same.</summary>
    private const float SameGoalDistance = 1;

    /// <summary>Metres to the goal below which a single walker before this one is enough to make him wait.</summary>
    private const float VeryNear = 1.5f;

    /// <summary>Metres that a walker who waits already lets others get ahead before he moves up.</summary>
    private const float MoveUpDistance = .3f;

    /// <summary>Cosine of the angle from a walker's way beyond which others are beside or behind him.</summary>
    private const float AheadCosine = .2f;

    /// <summary>Metres between the shoulders up to which another walker stands in this one's way.</summary>
    private readonly float gap = walker.Reserve + (own.HasArrived ? MoveUpDistance : 0);

    /// <summary>Whether the walker waits as soon as one side of his way is taken, and not only when both are.</summary>
    private readonly bool isContent = own.HasArrived || own.Held == 1 || walker.Remaining < VeryNear;

    /// <summary>Whether another walker stands before the walker on the left or the right of his way.</summary>
    private bool left, right;

    /// <summary>Whether the walkers noted so far make this one wait.</summary>
    public readonly bool IsFull => isContent ? left || right : left && right;

    /// <summary>Notes another walker.</summary>
    /// <param name="offset">The way to him.</param>
    /// <param name="distance">Metres between the shoulders of the two.</param>
    public void Meet(in WalkerState other, Vector2 offset, float distance)
    {
        if (!other.HasArrived || distance > gap || other.Remaining >= walker.Remaining) return;
        if (Vector2.DistanceSquared(other.Goal, walker.Goal) > SameGoalDistance * SameGoalDistance) return;
        if (Vector2.Dot(offset, walker.Way) < AheadCosine * offset.Length()) return;
        if (offset.X * walker.Way.Y > offset.Y * walker.Way.X) right = true;
        else left = true;
    }
}
