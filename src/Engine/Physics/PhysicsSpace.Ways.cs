using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

public sealed partial class PhysicsSpace
{
    /// <summary>Finds what stops a moving collider first. Something that it already touches counts if the way leads further into it.</summary>
    /// <param name="own">The collider that moves, which nothing of its own object stops.</param>
    /// <param name="probe">The probe that stands for it.</param>
    /// <param name="except">A collider that it passes through this time.</param>
    internal bool Blocks(Collider own, in Probe probe, Vector3 way, out Hit hit, Collider? except = null)
    {
        hit = default;
        var direction = way.Unit();
        if (direction == Vector3.Zero) return false;
        var length = way.Length();
        var met = false;
        foreach (var row in OnWay(probe, direction, length))
        {
            var other = members[row]!;
            if (!Stops(own, other) || ReferenceEquals(other, except)
                || !other.Meets(probe, direction, length, fromInside: true, out var distance, out var gap)
                || met && distance >= hit.Distance)
                continue;
            hit = new(other.Place + gap.Point, gap.Normal, distance, other);
            (length, met) = (distance, true);
        }
        return met;
    }

    /// <summary>Finds the collider that another one is in the deepest, and how deep.</summary>
    internal bool Holds(Collider own, in Probe probe, out Hit hit)
    {
        hit = default;
        foreach (var row in Near(probe.Bounds))
        {
            var other = members[row]!;
            if (!Stops(own, other) || !other.Touches(probe, out var gap) || probe.Radius - gap.Distance <= hit.Distance) continue;
            hit = new(other.Place + gap.Point, gap.Normal, probe.Radius - gap.Distance, other);
        }
        return hit.Distance > 0;
    }

    private static bool Stops(Collider own, Collider other)
    {
        if (other.IsTrigger || own.Ignores(other)) return false;
        for (var above = other.Transform; above is not null; above = above.Parent)
            if (ReferenceEquals(above, own.Transform)) return false;
        return true;
    }
}
