using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;
using static Domain.Combat.ModifierRegions.RegionStat;
using static Domain.Combat.ModifierRegions.RegionTargetRelation;

namespace Domain.Tests.Combat;

public class ModifierRegionTests
{
    [Fact]
    public void A_region_affects_only_the_teams_it_is_meant_for()
    {
        TeamId[] teams = [default, TeamId.Neutral, TeamId.Team1, TeamId.Enemy];
        string Affected(RegionTargetRelation relation, TeamId source) =>
            string.Join(' ', teams.Where(team => Region(relation: relation).Affects(source, team)));

        Assert.Equal("team.enemy", Affected(Hostile, TeamId.Team1));
        Assert.Equal("team.1", Affected(Allied, TeamId.Team1));
        Assert.Equal("", Affected(Allied, TeamId.Neutral) + Affected(Allied, default) + Affected(Hostile, TeamId.Neutral));
        Assert.Equal("team.neutral team.1 team.enemy", Affected(Any, TeamId.Neutral));
    }

    [Theory]
    [InlineData(0, 3, 2, 0, true)]
    [InlineData(0, 3.01, 0, 0, false)]
    [InlineData(0, 0, -2.01, 0, false)]
    [InlineData(0, double.NaN, 0, 0, false)]
    [InlineData(1, 2, 0, 0, true)]
    [InlineData(1, 2.01, 0, 0, false)]
    [InlineData(1, 0, 3, 0, true)]
    public void A_region_lies_on_the_slope_of_its_ground(double slope, double x, double y, double z, bool inside) =>
        Assert.Equal(
            inside,
            Region().Contains(new(1, 1, 1), slope > 0 ? new(1, 0, 0) : GroundSurfaceNormal.Up, new(1 + x, 1 + y, 1 + z)));

    [Fact]
    public void Effects_on_the_same_strength_multiply()
    {
        var region = Region(effects: [new(Damage, 1.5f), new(MaximumHealth, 0), new(Damage, 2)]);

        Assert.Equal([1, 0, 3], Enum.GetValues<RegionStat>().Select(region.Multiplier));
    }

    [Fact]
    public void Regions_that_make_no_sense_are_refused()
    {
        const string Modifiers = "Region modifiers must be finite, non-negative stat multipliers.";
        var actor = PlayerId.Parse("anna");

        Refused.For("radius", () => new ModifierRegionDefinition(0, -1, (RegionTargetRelation)3, null!));
        Refused.For("halfHeight", () => new ModifierRegionDefinition(1, -1, (RegionTargetRelation)3, null!));
        Refused.For("relation", () => new ModifierRegionDefinition(1, 0, (RegionTargetRelation)3, null!));
        Refused.For("effects", () => new ModifierRegionDefinition(1, 0, Any, null!));
        Refused.For("effects", Modifiers, () => Region(effects: new RegionStatModifier(Damage, -1)));
        Refused.For("effects", Modifiers, () => Region(effects: new RegionStatModifier(Damage, float.NaN)));
        Refused.For("effects", Modifiers, () => Region(effects: new RegionStatModifier((RegionStat)3, 1)));
        Refused.For(
            "actor", "A region actor is required.",
            () => new ModifierRegionRequest(default, new(double.NaN, 0, 0), null!, 0));
        Refused.For("center", () => new ModifierRegionRequest(actor, new(double.NaN, 0, 0), null!, 0));
        Refused.For("durationSeconds", () => new ModifierRegionRequest(actor, default, null!, 0));
        Refused.For("definition", () => new ModifierRegionRequest(actor, default, null!, 1));
    }

    private static ModifierRegionDefinition Region(
        RegionTargetRelation relation = Any, params RegionStatModifier[] effects) => new(3, 2, relation, effects);
}
