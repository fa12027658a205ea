using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

public sealed partial class PhysicsSpace
{
    /// <summary>Metres to which longer or endless ways are shortened.</summary>
    private const float Farthest = 1e5f;

    /// <summary>Writes all colliders that the probe touches, as far as there is room, always in the same order.</summary>
    internal int Overlap(in Probe probe, Span<Collider> found, int layers, bool triggers)
    {
        var count = 0;
        foreach (var row in Near(probe.Bounds))
        {
            if (count == found.Length) break;
            var collider = members[row]!;
            if (Counts(collider, layers, triggers) && collider.Touches(probe, out _)) found[count++] = collider;
        }
        // Callers that search again and again keep their span for ever, and a collider that is left in it keeps its whole scene in
        // memory.
        found[count..].Clear();
        return count;
    }

    internal bool Overlaps(in Probe probe, int layers, bool triggers)
    {
        foreach (var row in Near(probe.Bounds))
            if (Counts(members[row]!, layers, triggers) && members[row]!.Touches(probe, out _)) return true;
        return false;
    }

    /// <summary>Moves a probe and finds what it meets first.</summary>
    internal bool Cast(in Probe probe, Vector3 direction, float length, out Hit hit, int layers, bool triggers)
    {
        hit = default;
        (direction, length) = (direction.Unit(), MathF.Min(length, Farthest));
        var met = false;
        foreach (var row in OnWay(probe, direction, length))
        {
            var collider = members[row]!;
            if (!Counts(collider, layers, triggers)
                || !collider.Meets(probe, direction, length, fromInside: false, out var distance, out var gap)
                || met && distance >= hit.Distance)
                continue;
            hit = new(collider.Place + gap.Point, gap.Normal, distance, collider);
            length = distance;
            met = true;
        }
        return met;
    }

    /// <summary>Moves a probe and writes everything that it meets, as far as there is room, in no order of distance.</summary>
    internal int Cast(in Probe probe, Vector3 direction, float length, Span<Hit> hits, int layers, bool triggers)
    {
        (direction, length) = (direction.Unit(), MathF.Min(length, Farthest));
        var count = 0;
        foreach (var row in OnWay(probe, direction, length))
        {
            if (count == hits.Length) break;
            var collider = members[row]!;
            if (Counts(collider, layers, triggers)
                && collider.Meets(probe, direction, length, fromInside: false, out var distance, out var gap))
                hits[count++] = new(collider.Place + gap.Point, gap.Normal, distance, collider);
        }
        hits[count..].Clear();
        return count;
    }

    private static bool Counts(Collider collider, int layers, bool triggers) =>
        (layers >> collider.Owner.Layer & 1) != 0 && (triggers || !collider.IsTrigger);
}
