namespace Roguelike.Foes;

/// <summary>Ground that a great boss is about to burn. Bots keep clear of it.</summary>
public sealed class BurnZone
{
    /// <summary>Metres and degrees beyond the edge at which a fighter still counts as in danger.</summary>
    private const float SafetyMetres = .6f, SafetyDegrees = 12;

    private static readonly List<BurnZone> Zones = [];

    public Vector3 Centre { get; set; }

    /// <summary>Middle direction of the arc; unused for a full circle.</summary>
    public Vector3 Forward { get; set; }

    public float Radius { get; private init; }

    /// <summary>Degrees of the burning arc; 360 for a full circle.</summary>
    public float Arc { get; private init; }

    /// <summary>Game time at which the fire is over.</summary>
    public double Until { get; private init; }

    public static BurnZone Add(Vector3 centre, float radius, float seconds, Vector3 forward = default, float arc = 360)
    {
        BurnZone zone = new() { Centre = centre, Forward = forward, Radius = radius, Arc = arc, Until = Clock.Now + seconds };
        Zones.Add(zone);
        return zone;
    }

    public static void Clear() => Zones.Clear();

    /// <summary>Whether a place is about to burn, and the direction that leads out.</summary>
    public static bool InDanger(Vector3 place, out Vector3 escape)
    {
        Zones.RemoveAll(static zone => Clock.Now > zone.Until);
        for (var i = Zones.Count - 1; i >= 0; i--)
        {
            var zone = Zones[i];
            var offset = Ground.Flat(place - zone.Centre);
            if (offset.Length() > zone.Radius + SafetyMetres) continue;
            if (zone.Arc >= 360)
            {
                escape = Ground.Heading(offset, Vector3.UnitZ);
                return true;
            }
            if (Angles.Between(zone.Forward, offset) > zone.Arc / 2 + SafetyDegrees) continue;
            var right = Vector3.Cross(Vector3.UnitY, zone.Forward).Unit();
            escape = Vector3.Dot(right, offset) >= 0 ? right : -right;
            return true;
        }
        escape = default;
        return false;
    }

    public void Remove() => Zones.Remove(this);
}
