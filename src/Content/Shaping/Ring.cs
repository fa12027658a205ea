using System.Numerics;

namespace Content.Shaping;

/// <summary>One ring of a body that is turned on a lathe.</summary>
public readonly record struct Ring(float Height, float Radius, Vector3 Colour);
