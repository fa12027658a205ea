using Domain.Strongholds.Contributions;
using Domain.Strongholds.Towers;
using static Domain.Strongholds.Towers.TowerRangePolicy;

namespace Domain.Tests.Strongholds;

public class TowerTests
{
    private static readonly UnitRequirementSet Nobody = new([]);

    [Fact]
    public void A_tower_grows_to_its_highest_level()
    {
        const int highest = TowerLevel.Maximum;
        Assert.Equal(highest, new TowerLevel(highest - 1).Next().Value);
        Assert.Equal(highest, new TowerProgressionCatalog().Levels.Max(static definition => definition.Level).Value);
        Assert.Equal(
            "The tower is already at its maximum level.",
            Assert.Throws<InvalidOperationException>(() => new TowerLevel(highest).Next()).Message);
        Refused.For("value", () => new TowerLevel(highest + 1));
        Refused.For("value", () => new TowerLevel(-1));
    }

    [Theory]
    [InlineData(0, 1001, 0, 10, 1, 1)]
    [InlineData(1, 2000, 15, 30, 7, 7)]
    [InlineData(2, 5000, 19.5, 75, 12, 12)]
    [InlineData(3, 10000, 24, 150, 30, 50)]
    [InlineData(4, 30000, 28.5, 300, 50, 150)]
    [InlineData(5, 50000, 33.25, 1000, 75, 200)]
    public void A_tower_with_all_its_archers_shoots_as_far_as_its_level_promises(
        int level, float health, float range, int builders, int archers, int swordsmen)
    {
        var definition = new TowerProgressionCatalog().Get(new(level));

        Assert.Equal(health, definition.MaximumHealth);
        Assert.Equal([archers, builders, swordsmen], definition.Requirements.Requirements.Select(entry => entry.Required));
        Assert.Equal(
            range,
            ArrowRange(
                TowerProgressionCatalog.BaseAttackRange, definition.AttackRangeMultiplier,
                ArcherAttackMultiplier(level, archers, .004f)),
            4);
    }

    [Fact]
    public void Ranges_stay_within_their_bounds()
    {
        (float Expected, float Actual)[] cases =
        [
            (1.2f, ArcherMultiplier(50, .01f)),
            (1, ArcherMultiplier(-5, .004f)),
            (1, ArcherMultiplier(50, -1)),
            (1, ArcherAttackMultiplier(1, 50, .004f)),
            (1.048f, ArcherAttackMultiplier(2, 12, .004f)),
            (38, ArrowRange(10, 5, 1)),
            (0, ArrowRange(10, -1, 1)),
            (24, ArtilleryBaseRange(10, 2, 1.2f)),
            (38, ArtilleryBaseRange(10, 5, 1)),
            (1, ClampMetaMultiplier(.5f)),
            (1.2f, ClampMetaMultiplier(1.5f)),
            (0, ClampBuffMultiplier(-1)),
            (1.25f, ClampBuffMultiplier(2)),
        ];
        Assert.All(cases, entry => Assert.Equal(entry.Expected, entry.Actual));
    }

    [Fact]
    public void A_mission_brings_whole_levels_from_the_ruin_up()
    {
        const string Contiguous = "Tower levels must be contiguous and start at zero.";
        Assert.Equal(2, new TowerProgressionCatalog([Level(0), Level(1)]).Levels.Count);
        Refused.For("definitions", Contiguous, () => new TowerProgressionCatalog([Level(0), Level(2)]));
        Refused.For("definitions", Contiguous, () => new TowerProgressionCatalog([null!]));
        Refused.For("definitions", "Tower progression needs at least one level.", () => new TowerProgressionCatalog([]));

        Refused.For("maximumHealth", () => new TowerLevelDefinition(default, 0, -1, 0, null!, 0, 0));
        Refused.For("attackRangeMultiplier", () => new TowerLevelDefinition(default, 1, -1, 0, null!, -1, 0));
        Refused.For(
            "destructionRadiusMultiplier", () => new TowerLevelDefinition(default, 1, 0, 0, null!, 0, float.PositiveInfinity));
        Refused.For("requirements", () => new TowerLevelDefinition(default, 1, 0, 0, null!, 0, 0));
    }

    private static TowerLevelDefinition Level(int level) => new(new(level), 1, 0, 0, Nobody, 0, 0);
}
