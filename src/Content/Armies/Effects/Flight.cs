using System.Numerics;
using Engine;

namespace Content.Armies.Effects;

/// <summary>Something that flies, and the last places where it was.</summary>
internal sealed class Flight
{
    private const int Places = 12;

    /// <summary>Seconds between two of them.</summary>
    private const float Apart = .03f;

    private readonly Vector3[] places = new Vector3[Places];
    private float since;

    public Transform? Missile { get; private set; }

    public MissileKind Kind { get; private set; }

    public Vector3 Head => places[0];

    /// <summary>The way that it has gone since the place before.</summary>
    public Vector3 Way { get; private set; }

    /// <summary>How many places are left; the trail catches up with what has hit.</summary>
    public int Count { get; private set; }

    public ReadOnlySpan<Vector3> Trail => places.AsSpan(0, Count);

    public void Begin(Transform missile, MissileKind kind)
    {
        (Missile, Kind, Count, since) = (missile, kind, 1, 0);
        Array.Fill(places, missile.Position);
        Way = missile.Forward;
    }

    /// <returns>Whether there is still something of it to be seen.</returns>
    public bool Follow(float seconds)
    {
        since += seconds;
        var isDue = since >= Apart;
        if (isDue) since %= Apart;
        if (Missile == null)
        {
            Missile = null;
            if (isDue) Count--;
            return Count > 1;
        }
        if (isDue)
        {
            Array.Copy(places, 0, places, 1, Places - 1);
            Count = Math.Min(Count + 1, Places);
        }
        places[0] = Missile.Position;
        var way = places[0] - places[Math.Min(1, Count - 1)];
        if (way.LengthSquared() > 1e-6f) Way = Vector3.Normalize(way);
        return true;
    }
}
