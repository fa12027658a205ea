using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

public sealed partial class CharacterBody
{
    /// <summary>Most metres a second by which two overlapping bodies part in one attempt. A move makes up to four.</summary>
    private const float PushOutSpeed = 1.2f;

    /// <summary>
    /// Moves by an offset as far as solid things allow: first up, then to the side, then down. A body that walks on the ground also
    /// follows slopes downward.
    /// </summary>
    public void Move(Vector3 offset)
    {
        if (!IsActiveAndEnabled) return;
        var start = AsProbe();
        var up = Space.Up;
        var rise = Vector3.Dot(offset, up);
        var sideways = offset - up * rise;
        // Solid things may press in as deep as the skin, so that a body which touches them isn't caught in them yet.
        var probe = start with { Radius = MathF.Max(start.Radius - Skin, .001f) };
        PushOut(ref probe);
        if (rise > 0) probe = probe.At(probe.Centre + up * FreeLength(probe, up, rise, out _));
        Walk(ref probe, sideways, up);
        MoveDown(ref probe, MathF.Max(-rise, 0), rise > 0 || !IsGrounded ? 0 : sideways.Length() + Skin, up);
        var moved = probe.Centre - start.Centre;
        if (moved != Vector3.Zero) Transform.Position += moved;
        Velocity = Clock.Delta > 0 ? moved / Clock.Delta : default;
    }

    /// <summary>Moves the body out of what it was put into.</summary>
    private void PushOut(ref Probe probe)
    {
        for (var attempt = 0; attempt < 4 && Space.Holds(this, probe, out var hit); attempt++)
        {
            var depth = hit.Distance + Skin;
            if (hit.Collider is CharacterBody) depth = MathF.Min(depth, PushOutSpeed * Clock.Delta);
            probe = probe.At(probe.Centre + hit.Normal * depth);
        }
    }

    /// <summary>Returns how far the body can go in a direction, and what stops it there.</summary>
    private float FreeLength(in Probe probe, Vector3 direction, float length, out Hit hit)
    {
        if (!Space.Blocks(this, probe, direction * (length + Skin), out hit)) return length;
        // The body stops as soon as its skin touches, which on a slanting way is much earlier than the rest would.
        var closing = -Vector3.Dot(hit.Normal, direction);
        var freeLength = MathF.Max(hit.Distance - Skin / closing, 0);
        if (freeLength < length) return freeLength;
        hit = default;
        return length;
    }

    /// <summary>Moves to the side. What an obstacle stops goes on along it, or up it if the body can climb that, for up to five obstacles.</summary>
    private void Walk(ref Probe probe, Vector3 sideways, Vector3 up)
    {
        var feet = Vector3.Dot(probe.Centre - probe.Half, up) - probe.Radius;
        var wall = Vector3.Zero;
        var rest = sideways;
        for (var slide = 0; slide < 5 && rest.Length() > 1e-5f; slide++)
        {
            var (direction, length) = (rest.Unit(), rest.Length());
            var freeLength = FreeLength(probe, direction, length, out var hit);
            probe = probe.At(probe.Centre + direction * freeLength);
            if (hit.Collider is null) return;
            rest = direction * (length - freeLength);
            if (Climbs(hit, feet, up))
            {
                rest = rest.Along(hit.Normal).Unit() * rest.Length();
                continue;
            }
            var normal = hit.Normal.Along(up).Unit();
            rest = rest.Along(up).Along(normal);
            // In a corner the way along one wall leads into the other.
            if (Vector3.Dot(rest, wall) < 0 || Vector3.Dot(rest, sideways) <= 0) return;
            wall = normal;
        }
    }

    /// <summary>Whether the round lower end glides up an obstacle: ground that carries the body, or the edge of a low step.</summary>
    private bool Climbs(in Hit hit, float feet, Vector3 up)
    {
        // An upright wall lifts nothing, whatever lies on top of it.
        var lift = Vector3.Dot(hit.Normal, up);
        return lift > .01f && Carries(hit, up) && (lift >= LeastLift || Vector3.Dot(hit.Point, up) - feet <= StepHeight);
    }

    /// <summary>Whether the body can stand on what it touches: on level enough ground, but on no other body.</summary>
    private bool Carries(in Hit hit, Vector3 up) =>
        hit.Collider is not CharacterBody && Vector3.Dot(hit.Collider.FaceAt(hit.Point, up), up) >= LeastLift;

    /// <summary>Moves down until something carries the body, and slips off what is too steep.</summary>
    /// <param name="follow">Metres down to which ground is followed even without a fall.</param>
    private void MoveDown(ref Probe probe, float fall, float follow, Vector3 up)
    {
        IsGrounded = false;
        var freeFall = FreeLength(probe, -up, MathF.Max(fall, follow), out var hit);
        if (hit.Collider is null)
        {
            probe = probe.At(probe.Centre - up * fall);
            return;
        }
        probe = probe.At(probe.Centre - up * freeFall);
        IsGrounded = true;
        if (freeFall >= fall || Carries(hit, up)) return;
        var way = (-up * (fall - freeFall)).Along(hit.Normal);
        if (way.Length() < 1e-5f) return;
        probe = probe.At(probe.Centre + way.Unit() * FreeLength(probe, way.Unit(), way.Length(), out _));
    }
}
