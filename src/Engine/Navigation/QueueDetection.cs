using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// Finds out whether a walker has to wait behind others who have reached the same goal: when such walkers stand before him on both
/// sides of his way, or on one side if he is very near or gets no further. Only walkers nearer to the goal count, so the foremost
/// always moves up.
/// </summary>
internal struct QueueDetection(in WalkerState own, Walker walker)
{
    private const float SameGoal = 1, VeryNear = 1.5f;

    /// <summary>Metres before the walker that he leaves free; more while he waits already.</summary>
    private readonly float gap = walker.Reserve + (own.HasArrived ? .3f : 0);
    private readonly bool isContent = own.HasArrived || own.Held == 1 || walker.Remaining < VeryNear;
    private bool left, right;

    public readonly bool IsFull => isContent ? left || right : left && right;

    public void Meet(in WalkerState other, Vector2 offset, float distance)
    {
        if (!other.HasArrived || distance > gap || other.Remaining >= walker.Remaining) return;
        if (Vector2.DistanceSquared(other.Goal, walker.Goal) > SameGoal) return;
        if (Vector2.Dot(offset, walker.Way) < .2f * offset.Length()) return;
        if (offset.X * walker.Way.Y > offset.Y * walker.Way.X) right = true;
        else left = true;
    }
}
