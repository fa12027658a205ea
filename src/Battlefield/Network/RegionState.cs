using Domain.Combat.ModifierRegions;

namespace Battlefield.Network;

internal sealed record RegionState(string Team, float Radius, float HalfHeight, RegionTargetRelation Relation, RegionStatModifier[] Effects)
{
    public static readonly RegionState Empty = new("", 0, 0, default, []);
}
