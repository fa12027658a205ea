using System.Numerics;
using Content.Bodies;
using Content.Rigging;

namespace Content.Armies.Films;

/// <summary>Somebody to be filmed.</summary>
/// <param name="Plan">Makes his blueprint anew: every degree of detail takes one apart.</param>
/// <param name="Scripts">What he does, worked out for his skeleton.</param>
/// <param name="Props">Moves what has a way of its own, a bowstring say.</param>
/// <param name="Details">How many triangles he has in each degree of detail, and in some his shadow.</param>
public sealed record Extra(string Name, Func<Blueprint> Plan, Func<Skeleton, Script[]> Scripts, Handle? Props, params int[] Details);

/// <summary>Places further bones of a body at a moment of an act.</summary>
public delegate void Handle(Act act, float share, Skeleton body, Span<Matrix4x4> skin);
