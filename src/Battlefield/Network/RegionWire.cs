using Battlefield.Forces;
using Domain.Combat.ModifierRegions;
using Engine.Networking;
using SharedKernel.Teams;

namespace Battlefield.Network;

/// <summary>Tells guests of a region that slows fighters down or helps them. The host decides how long it lasts, and removes it.</summary>
[OnlyOne]
public sealed class RegionWire : NetworkBehaviour
{
    private readonly Synced<RegionState> state;

    public RegionWire() => state = Share(RegionState.Empty, (_, now) => Region.Configure(
        new(now.Radius, now.HalfHeight, now.Relation, now.Effects), TeamId.Parse(now.Team), Region.RequiredTrait));

    private ModifierRegionComponent Region => Add<ModifierRegionComponent>();

    protected override void OnServerStart()
    {
        var region = Region.Definition;
        state.Value = new($"{Region.SourceTeam}", (float)region.Radius, (float)region.HalfHeight, region.Relation, [.. region.Effects]);
    }
}

internal sealed record RegionState(string Team, float Radius, float HalfHeight, RegionTargetRelation Relation, RegionStatModifier[] Effects)
{
    public static readonly RegionState Empty = new("", 0, 0, default, []);
}
