using System.Numerics;
using Content.Strongholds.Siege;

namespace Content.Strongholds.Towers;

/// <summary>Place for a weapon on a tower, and the direction in which the weapon rests.</summary>
public readonly record struct Mount(ArtilleryMechanism Kind, Vector3 At, float Degrees);
