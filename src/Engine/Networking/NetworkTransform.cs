using System.Numerics;

namespace Engine.Networking;

/// <summary>Lets an object stand on every machine where the server has put it.</summary>
public sealed class NetworkTransform : NetworkBehaviour
{
    /// <summary>Someone who stands still is mentioned now and then, since a message may get lost.</summary>
    private const float Interval = 1 / 30f, Reminder = .5f;

    /// <summary>Nobody walks so far between two messages.</summary>
    private const float Leap = 4;

    private MoveMessage last, goal;
    private Vector3 from;
    private Quaternion turnedFrom;
    private byte leaps;
    private float lastAt, share = 1, pace;

    /// <summary>Puts it somewhere else at once; nobody sees it on the way.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        Transform.Place(position, rotation);
        leaps++;
    }

    /// <summary>The server has moved it.</summary>
    internal void Follow(MoveMessage moved)
    {
        var gap = Clock.RealNow - lastAt;
        lastAt = Clock.RealNow;
        if (moved.Leaps != goal.Leaps || Vector3.DistanceSquared(moved.Position, Transform.Position) > Leap * Leap)
        {
            Transform.Place(moved.Position, moved.Rotation);
            share = 1;
        }
        else (share, pace) = (0, 1 / Math.Clamp(gap, Interval, .15f));
        (goal, from, turnedFrom) = (moved, Transform.Position, Transform.Rotation);
        Transform.LocalScale = new(moved.Scale);
    }

    protected override void OnUpdate()
    {
        if (!IsReplica || share >= 1) return;
        share = MathF.Min(1, share + pace * Clock.RealDelta);
        Transform.Place(Vector3.Lerp(from, goal.Position, share), Quaternion.Slerp(turnedFrom, goal.Rotation, share));
    }

    protected override void OnLateUpdate()
    {
        if (!IsServer || Clock.RealNow < lastAt + Interval) return;
        MoveMessage now = new(Net.NetId, leaps, Transform.Position, Transform.Rotation, Transform.LocalScale.X);
        if (now == last && Clock.RealNow < lastAt + Reminder) return;
        (last, lastAt) = (now, Clock.RealNow);
        Net.Session!.Server!.Send(now, reliable: false);
    }
}
