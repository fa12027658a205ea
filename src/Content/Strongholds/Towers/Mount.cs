using System.Numerics;
using Content.Strongholds.Siege;

namespace Content.Strongholds.Towers;

/// <summary>Where a tower carries a weapon, and how it is turned while it waits.</summary>
public readonly record struct Mount(ArtilleryMechanism Kind, Vector3 At, float Turn);
