using System.Numerics;

namespace Engine.Effects;

/// <summary>The forces on all particles of a system.</summary>
/// <param name="Acceleration">Acceleration in metres per second, every second.</param>
/// <param name="Drag">The share of its present speed that a particle loses each second.</param>
/// <param name="Drift">A velocity that is always added.</param>
/// <param name="EddySpeed">Speed of the eddies in the air.</param>
/// <param name="EddiesPerMetre">Number of eddies in a metre.</param>
/// <param name="Phase">Phase of the eddies, which change with time.</param>
/// <param name="Home">The place that tethered particles are drawn back to.</param>
/// <param name="ReturnRate">The share of the way home that particles are carried each second.</param>
/// <param name="Floor">The plane that particles bounce off, and its side that they stay on; none when its normal is zero.</param>
/// <param name="Bounce">The share of the speed toward the floor with which particles come back.</param>
/// <param name="Grip">The share of the speed along the floor that a bounce costs.</param>
internal readonly record struct Forces(
    Vector3 Acceleration, float Drag, Vector3 Drift, float EddySpeed, float EddiesPerMetre, float Phase, Vector3 Home, float ReturnRate,
    Plane Floor, float Bounce, float Grip);
