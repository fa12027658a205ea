using System.Numerics;
using Content.Bodies;
using Content.Rigging;

namespace Content.Armies.BakedPoses;

/// <summary>A body whose poses are computed beforehand.</summary>
/// <param name="Plan">Makes a new blueprint of the body, since each degree of detail uses one up.</param>
/// <param name="Scripts">Returns the body's animations for its skeleton.</param>
/// <param name="Props">Places bones that no animation moves, a bowstring's for instance.</param>
/// <param name="Details">Number of triangles in each degree of detail, the finest first.</param>
public sealed record BodyToBake(
    string Name, Func<Blueprint> Plan, Func<Skeleton, AnimationScript[]> Scripts, BonePlacer? Props, params int[] Details);

/// <summary>Places further bones of a body at a moment of an act.</summary>
public delegate void BonePlacer(FighterAct act, float share, Skeleton body, Span<Matrix4x4> skin);
