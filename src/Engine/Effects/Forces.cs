using System.Numerics;

namespace Engine.Effects;

/// <summary>What moves all particles of a system alike.</summary>
/// <param name="Pull">In metres per second, every second.</param>
/// <param name="Drag">The share of its speed that a particle loses each second, going on from what is left.</param>
/// <param name="Drift">A speed that is always added.</param>
/// <param name="Swirl">The speed of eddies in the air.</param>
/// <param name="Eddies">How many there are in a metre.</param>
/// <param name="Phase">How far the eddies have changed.</param>
/// <param name="Home">What they are drawn back to.</param>
/// <param name="Tether">The share of the way home that they are carried each second.</param>
/// <param name="Floor">What particles bounce off, and its side that they stay on; none when its normal is zero.</param>
/// <param name="Bounce">The share of the speed toward the floor with which they come back.</param>
/// <param name="Grip">The share of the speed along the floor that a bounce costs.</param>
internal readonly record struct Forces(
    Vector3 Pull, float Drag, Vector3 Drift, float Swirl, float Eddies, float Phase, Vector3 Home, float Tether,
    Plane Floor, float Bounce, float Grip);
