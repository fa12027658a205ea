using System.Numerics;

namespace Engine.Physics;

/// <summary>Where something that was cast met a collider.</summary>
/// <param name="Normal">Away from the collider, length 1.</param>
/// <param name="Distance">How far it had come, which for a sphere is the way of its centre.</param>
public readonly record struct Hit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider);
