namespace Roguelike.Feel;

/// <summary>The area that a blow will hit, which the ground shows beforehand.</summary>
/// <param name="Way">Direction of a sweep's middle, or of a lane.</param>
/// <param name="Reach">Metres of the radius, or of a lane's length.</param>
/// <param name="Breadth">Degrees of a sweep's arc, or metres of a lane's width.</param>
public readonly record struct Danger(Danger.Kind Shape, Vector3 At, Vector3 Way, float Reach, float Breadth, float Seconds)
{
    /// <summary>Shapes of the area. Their numbers are sent to other machines.</summary>
    public enum Kind : byte
    {
        Ring, Sweep, Lane,
    }

    public static Danger Ring(Vector3 at, float radius, float seconds) => new(Kind.Ring, at, Vector3.UnitZ, radius, 0, seconds);

    public static Danger Sweep(Vector3 at, Vector3 way, float radius, float arc, float seconds) =>
        new(Kind.Sweep, at, way, radius, arc, seconds);

    public static Danger Lane(Vector3 from, Vector3 way, float length, float width, float seconds) =>
        new(Kind.Lane, from, way, length, width, seconds);

    /// <summary>Returns the same area with a time of 0, which tells other machines to remove its warning.</summary>
    public Danger Over() => this with { Seconds = 0 };

    /// <param name="under">Body that the warning of a sweep stays under and turns with.</param>
    public DangerMarkerPulse Show(Transform? under = null)
    {
        var sign = Shape switch
        {
            Kind.Ring => JuiceKit.DangerMarker(At, Reach, Seconds),
            Kind.Sweep => JuiceKit.DangerSector(At, Way, Reach, Breadth, Seconds, under),
            _ => JuiceKit.DangerLane(At, Way, Reach, Breadth, Seconds),
        };
        sign.SharedDanger = this;
        return sign;
    }
}
