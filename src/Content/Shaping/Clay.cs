using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static System.MathF;

namespace Content.Shaping;

/// <summary>
/// Body of soft lumps that melt into one another, as a signed distance field: negative inside, in metres. Each lump has a width over
/// which it blends with those before it.
/// </summary>
public sealed class Clay
{
    private enum Form { Limb, Ball, Block }

    /// <summary>
    /// A limb runs from A to B, with a radius at each end. Balls and blocks have their middle in A and their half size in B; a block's first
    /// radius rounds its edges.
    /// </summary>
    private readonly record struct Lump(Form Form, Vector3 A, Vector3 B, float RadiusA, float RadiusB, float Blend, bool Carved);

    private readonly List<Lump> lumps = [];

    /// <summary>Corners of the box around all lumps that were added.</summary>
    public Vector3 Low { get; private set; } = new(float.MaxValue);
    public Vector3 High { get; private set; } = new(float.MinValue);

    /// <summary>Returns how many metres a fine relief pushes the surface outwards at a point.</summary>
    public Func<Vector3, float>? Relief { get; init; }

    /// <summary>Adds a limb between two places, with a radius at each.</summary>
    /// <param name="carve">Whether the lump is taken away from the clay instead of added.</param>
    public Clay Limb(Vector3 from, Vector3 to, float fromRadius, float toRadius, float blend = .03f, bool carve = false)
    {
        Cover(from, new Vector3(fromRadius), carve);
        Cover(to, new Vector3(toRadius), carve);
        return Add(new(Form.Limb, from, to, fromRadius, toRadius, blend, carve));
    }

    /// <summary>Adds a ball, stretched to the given radii.</summary>
    public Clay Ball(Vector3 centre, Vector3 radii, float blend = .03f, bool carve = false)
    {
        Cover(centre, radii, carve);
        return Add(new(Form.Ball, centre, radii, RadiusA: 0, RadiusB: 0, blend, carve));
    }

    /// <summary>Adds a block with rounded edges.</summary>
    public Clay Block(Vector3 centre, Vector3 halfSize, float rounding, float blend = .02f, bool carve = false)
    {
        Cover(centre, halfSize, carve);
        return Add(new(Form.Block, centre, halfSize - new Vector3(rounding), rounding, 0, blend, carve));
    }

    /// <summary>Adds lumps on both sides: the action gets -1 for the left and 1 for the right.</summary>
    public Clay BothSides(Action<Clay, float> add)
    {
        add(this, -1);
        add(this, 1);
        return this;
    }

    /// <summary>Returns the metres from a point to the surface, below 0 inside.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Distance(Vector3 point)
    {
        var distance = 1e6f;
        foreach (var lump in CollectionsMarshal.AsSpan(lumps))
        {
            var other = lump.Form switch
            {
                Form.Limb => LimbDistance(point, lump),
                Form.Ball => BallDistance(point - lump.A, lump.B),
                _ => BlockDistance(point - lump.A, lump.B, lump.RadiusA),
            };
            distance = lump.Carved
                ? -Melt(-distance, other, lump.Blend)
                : Melt(distance, other, lump.Blend);
        }
        return Relief is null ? distance : distance - Relief(point);
    }

    /// <summary>Returns the direction that leads straight away from the clay.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Vector3 Normal(Vector3 point)
    {
        const float step = .004f;
        return Vector3.Normalize(new Vector3(
            Distance(point + new Vector3(step, 0, 0)) - Distance(point - new Vector3(step, 0, 0)),
            Distance(point + new Vector3(0, step, 0)) - Distance(point - new Vector3(0, step, 0)),
            Distance(point + new Vector3(0, 0, step)) - Distance(point - new Vector3(0, 0, step))));
    }

    /// <summary>Returns the nearest place on the surface, lifted by some metres.</summary>
    public Vector3 Press(Vector3 point, float lift = 0)
    {
        for (var i = 0; i < 4; i++) point -= Normal(point) * (Distance(point) - lift);
        return point;
    }

    private Clay Add(Lump lump)
    {
        lumps.Add(lump);
        return this;
    }

    private void Cover(Vector3 centre, Vector3 reach, bool carve)
    {
        if (carve) return;
        Low = Vector3.Min(Low, centre - reach);
        High = Vector3.Max(High, centre + reach);
    }

    /// <summary>Returns the lesser of two distances, rounded off where they differ by less than the width.</summary>
    private static float Melt(float a, float b, float width)
    {
        if (width <= 0) return Min(a, b);
        var overlap = Max(width - Abs(a - b), 0) / width;
        return Min(a, b) - overlap * overlap * width * .25f;
    }

    private static float LimbDistance(Vector3 point, in Lump limb)
    {
        var axis = limb.B - limb.A;
        var along = Math.Clamp(Vector3.Dot(point - limb.A, axis) / axis.LengthSquared(), 0, 1);
        return (point - limb.A - axis * along).Length() - float.Lerp(limb.RadiusA, limb.RadiusB, along);
    }

    /// <summary>Returns a close estimate of the distance to an ellipsoid, since there is no formula for the true one.</summary>
    private static float BallDistance(Vector3 point, Vector3 radii)
    {
        var scaled = (point / radii).Length();
        var gradient = (point / (radii * radii)).Length();
        return gradient < 1e-6f ? -Min(radii.X, Min(radii.Y, radii.Z)) : scaled * (scaled - 1) / gradient;
    }

    private static float BlockDistance(Vector3 point, Vector3 halfSize, float rounding)
    {
        var outside = Vector3.Abs(point) - halfSize;
        return Vector3.Max(outside, Vector3.Zero).Length() + Min(Max(outside.X, Max(outside.Y, outside.Z)), 0) - rounding;
    }
}
