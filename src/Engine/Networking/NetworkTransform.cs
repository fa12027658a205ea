using System.Numerics;

namespace Engine.Networking;

/// <summary>Keeps an object on every machine where the server has put it.</summary>
public sealed class NetworkTransform : NetworkBehaviour
{
    /// <summary>Seconds between messages while the object moves.</summary>
    private const float Interval = 1 / 30f;

    /// <summary>Seconds between messages while the object stands still, which repeat its place in case one got lost.</summary>
    private const float Reminder = .5f;

    /// <summary>Metres between two messages beyond which the object was put elsewhere.</summary>
    private const float Leap = 4;

    /// <summary>Number of messages that repeat where the object has stopped, since others would otherwise see it go on.</summary>
    private const int LastWords = 3;

    private readonly MoveTrack track = new();
    private MoveMessage last;
    // In single precision, a server that has been up for weeks would send the object's place in every frame.
    private double nextAt, lastAt;
    private byte leaps;

    /// <summary>On the server: how often the present place was sent again. On a client: 0 until a place arrives, then 1.</summary>
    private int repeats;

    /// <summary>Puts the object somewhere else at once, without showing it on the way.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        Transform.Place(position, rotation);
        leaps++;
    }

    /// <summary>Takes over a movement from the server.</summary>
    internal void Follow(MoveMessage moved)
    {
        if (repeats == 0 || moved.Leaps != last.Leaps || Vector3.DistanceSquared(moved.Position, last.Position) > Leap * Leap)
        {
            track.Begin(moved.At, moved.Position, moved.Rotation);
            Transform.Place(moved.Position, moved.Rotation);
        }
        else track.Add(moved.At, moved.Position, moved.Rotation, Interval, Identity.Session!.Client!.Shown);
        (last, repeats) = (moved, 1);
        Transform.LocalScale = new(moved.Scale);
    }

    protected override void OnUpdate()
    {
        if (!IsReplica || repeats == 0) return;
        var (position, rotation) = track.PlaceAt(Identity.Session!.Client!.Shown);
        Transform.Place(position, rotation);
    }

    protected override void OnLateUpdate()
    {
        var at = Clock.RealNow;
        if (!IsServer || at < nextAt) return;
        MoveMessage now = new(Identity.NetId, at, leaps, Transform.Position, Transform.Rotation, Transform.LocalScale.X);
        var stands = now with { At = last.At } == last;
        if (stands && repeats >= LastWords && at < lastAt + Reminder) return;
        repeats = stands ? repeats + 1 : 0;
        (last, lastAt, nextAt) = (now, at, Math.Max(nextAt + Interval, at));
        Identity.Session!.Server!.Send(now, reliable: false, about: Owner.Scene);
    }
}
