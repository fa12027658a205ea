using System.Numerics;

namespace Engine.Physics;

/// <summary>The place where a moving ray or shape met a collider.</summary>
/// <param name="Normal">Away from the collider, length 1.</param>
/// <param name="Distance">Length of the way that the ray or the shape's centre had come.</param>
public readonly record struct Hit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider);
