using System.Numerics;
using Engine;

namespace Content.Armies.Effects;

/// <summary>A missile that flies, and the last places where it was.</summary>
internal sealed class FlyingMissile
{
    private const int MaxPlaces = 12;

    /// <summary>Seconds between two places of the trail.</summary>
    private const float PlaceSeconds = .03f;

    /// <summary>Seconds until a missile that became visible beside its object is where the object is.</summary>
    private const float JoinSeconds = .35f;
    private readonly Vector3[] places = new Vector3[MaxPlaces];

    /// <summary>Metres from the object to the place at which the missile became visible.</summary>
    private Vector3 offset;
    private float sincePlace, age;

    /// <summary>Whether the missile's object still existed in the last frame.</summary>
    private bool flies;

    public Transform? Missile { get; private set; }

    public MissileKind Kind { get; private set; }

    public Vector3 Head => places[0];

    /// <summary>The direction in which the missile flies.</summary>
    public Vector3 Way { get; private set; }

    /// <summary>Number of places in the trail. Once the missile has hit, they become fewer.</summary>
    public int Count { get; private set; }

    public ReadOnlySpan<Vector3> Trail => places.AsSpan(0, Count);

    /// <summary>Whether the missile has hit in this frame.</summary>
    public bool HasHit { get; private set; }

    public void Begin(Transform missile, MissileKind kind, Vector3? from)
    {
        (Missile, Kind) = (missile, kind);
        Count = 1;
        sincePlace = 0;
        age = 0;
        flies = true;
        offset = from is { } start ? start - missile.Position : default;
        Array.Fill(places, missile.Position + offset);
        Way = missile.Forward;
    }

    /// <returns>Whether the missile or its trail can still be seen.</returns>
    public bool Follow(float seconds)
    {
        sincePlace += seconds;
        var isDue = sincePlace >= PlaceSeconds;
        if (isDue) sincePlace %= PlaceSeconds;
        HasHit = false;
        age += seconds;
        if (Missile == null)
        {
            // The game destroys the object when it hits. From then on only the trail is left, which grows shorter.
            HasHit = flies;
            flies = false;
            Missile = null;
            if (isDue) Count--;
            return Count > 1;
        }
        if (isDue)
        {
            Array.Copy(places, 0, places, 1, MaxPlaces - 1);
            Count = Math.Min(Count + 1, MaxPlaces);
        }
        places[0] = Missile.Position + offset * MathF.Max(0, 1 - age / JoinSeconds);
        var movement = places[0] - places[Math.Min(1, Count - 1)];
        if (movement.LengthSquared() > 1e-6f) Way = Vector3.Normalize(movement);
        return true;
    }
}
