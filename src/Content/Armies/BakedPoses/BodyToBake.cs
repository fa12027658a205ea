using System.Numerics;
using Content.Bodies;
using Content.Rigging;

namespace Content.Armies.BakedPoses;

/// <summary>A body whose poses are computed beforehand.</summary>
/// <param name="Plan">Makes a new blueprint of the body, since each degree of detail uses one up.</param>
/// <param name="Scripts">Returns the body's animations for its skeleton.</param>
/// <param name="Triangles">Number of triangles in the finest degree of detail.</param>
public sealed record BodyToBake(string Name, Func<Blueprint> Plan, Func<Skeleton, AnimationScript[]> Scripts, int Triangles)
{
    /// <summary>Number of triangles in each coarser degree of detail, the finest first.</summary>
    public int[] CoarserTriangles { get; init; } = [500, 350, 200, 60, 40, 20];

    /// <summary>Places bones that no animation moves, a bowstring's for instance.</summary>
    public BonePlacer? Props { get; init; }
}

/// <summary>Places further bones of a body at a moment of an act.</summary>
public delegate void BonePlacer(FighterAct act, float share, Skeleton body, Span<Matrix4x4> skin);
