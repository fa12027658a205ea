namespace Roguelike.Feel;

/// <summary>Where a blow will land, as the ground shows it beforehand.</summary>
/// <param name="Reach">Its radius, or how long a lane is.</param>
/// <param name="Breadth">The arc of a sweep in degrees, or how wide a lane is.</param>
public readonly record struct Danger(Danger.Kind Shape, Vector3 At, Vector3 Way, float Reach, float Breadth, float Seconds)
{
    /// <summary>Their numbers travel.</summary>
    public enum Kind : byte
    {
        Ring, Sweep, Lane,
    }

    public static Danger Ring(Vector3 at, float radius, float seconds) => new(Kind.Ring, at, Vector3.UnitZ, radius, 0, seconds);

    public static Danger Sweep(Vector3 at, Vector3 way, float radius, float arc, float seconds) =>
        new(Kind.Sweep, at, way, radius, arc, seconds);

    public static Danger Lane(Vector3 from, Vector3 way, float length, float width, float seconds) =>
        new(Kind.Lane, from, way, length, width, seconds);

    /// <summary>What is told instead of it when the blow won't land. A sign that lasts for no time is one that is over.</summary>
    public Danger Over() => this with { Seconds = 0 };

    /// <param name="under">Whom a sweep stays under and turns with.</param>
    public DangerMarkerPulse Show(Transform? under = null)
    {
        var sign = Shape switch
        {
            Kind.Ring => JuiceKit.DangerMarker(At, Reach, Seconds),
            Kind.Sweep => JuiceKit.DangerSector(At, Way, Reach, Breadth, Seconds, under),
            _ => JuiceKit.DangerLane(At, Way, Reach, Breadth, Seconds),
        };
        sign.Shared = this;
        return sign;
    }
}
