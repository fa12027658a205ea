using System.Numerics;

namespace Engine.Physics;

/// <summary>The gap between a line and a shape, relative to the shape's own place.</summary>
/// <param name="Distance">From the surface to the line; below 0 when the line runs through the shape.</param>
/// <param name="Normal">From the shape toward the line, length 1.</param>
/// <param name="Point">The nearest place on the surface.</param>
internal readonly record struct Gap(float Distance, Vector3 Normal, Vector3 Point);
