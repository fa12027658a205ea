using Application.Match.Bots;
using Application.Match.Forces;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Bots;

public class BotDecisionPolicyTests
{
    private static readonly BotUnitSnapshot[] Barracks =
    [
        new(BotDecisionPolicy.Builder, 20), new(BotDecisionPolicy.Archer, 20), new(BotDecisionPolicy.Swordsman, 20),
    ];

    /// <summary>Archers and swordsmen who cost 10 gold each.</summary>
    private static readonly BotUnitSnapshot Archers = Priced(BotDecisionPolicy.Archer), Swordsmen = Priced(BotDecisionPolicy.Swordsman);

    private readonly BotDecisionPolicy policy = new();

    /// <summary>Hostile warriors on their way, warriors inside, the village's health, and what the bot decides.</summary>
    [Theory]
    [InlineData(5, 1, 1f, "Defend village: 3 swordsman, 1 archer")]
    [InlineData(1, 0, .5f, "Defend village: 2 swordsman, 1 archer")]
    [InlineData(30, 0, 1f, "Defend village: 4 swordsman, 2 archer")]
    [InlineData(2, 2, 1f, "None")]
    [InlineData(0, 0, .1f, "None")]
    public void A_village_in_danger_gets_as_many_as_it_lacks(int inbound, int inside, float health, string expected)
    {
        var village = Target("village", BotTargetKind.OwnedVillage, health: health, hostile: inbound, inside: inside);
        Assert.Equal(expected, Plan(village));
    }

    [Fact]
    public void A_tower_in_danger_gets_what_it_still_needs_archers_first()
    {
        var tower = Target(
            "tower", BotTargetKind.OwnedTower, hostile: 1,
            needs: [new(BotDecisionPolicy.Builder, 4), new(BotDecisionPolicy.Archer, 3), new(BotDecisionPolicy.Swordsman, 2)]);
        Assert.Equal("Defend tower: 3 archer, 2 swordsman, 1 builder", Plan(tower));
    }

    /// <summary>How many of each trade the village can recruit now, and whom the bot sends.</summary>
    [Theory]
    [InlineData(20, 2, 1, "Defend tower: 2 archer, 1 swordsman, 3 builder")]
    [InlineData(1, 20, 0, "Defend tower: 3 archer, 1 builder")]
    public void A_bot_sends_no_more_of_a_trade_than_it_can_recruit(int builders, int archers, int swordsmen, string expected)
    {
        var tower = Target(
            "tower", BotTargetKind.OwnedTower, hostile: 1,
            needs: [new(BotDecisionPolicy.Builder, 4), new(BotDecisionPolicy.Archer, 3), new(BotDecisionPolicy.Swordsman, 2)]);
        Assert.Equal(expected, Describe(policy.Plan(new([tower], [
            new(BotDecisionPolicy.Builder, builders), new(BotDecisionPolicy.Archer, archers), new(BotDecisionPolicy.Swordsman, swordsmen)]))));
    }

    [Fact]
    public void A_tower_gets_people_of_any_trade_that_it_needs()
    {
        var slinger = CatalogId.Parse("unit.slinger");
        var ruin = Target("ruin", BotTargetKind.NeutralTower, needs: [new(slinger, 2)]);
        Assert.Equal("Expand ruin: 2 slinger", Describe(policy.Plan(new([ruin], [.. Barracks, new(slinger, 20)]))));
    }

    [Fact]
    public void A_bot_builds_and_attacks_by_turns_and_waits_while_its_warriors_march()
    {
        BotTargetSnapshot[] map =
        [
            Target("mine", BotTargetKind.OwnedTower, level: 1, needs: [new(BotDecisionPolicy.Builder, 2)]),
            Target("far", BotTargetKind.NeutralTower, distance: 9, needs: [new(BotDecisionPolicy.Archer, 9)]),
            Target("near", BotTargetKind.NeutralTower, distance: 4, needs: [new(BotDecisionPolicy.Archer, 9)]),
            Target("theirs", BotTargetKind.HostileTower, level: 1, inside: 1),
        ];

        Assert.Equal("Expand near: 6 archer", Plan(map));
        Assert.Equal("Expand near: 6 archer", Plan(map));
        policy.Commit(policy.Plan(new(map, Barracks)));
        Assert.Equal("Attack theirs: 8 swordsman, 4 archer", Plan(map));
        policy.Commit(policy.Plan(new(map, Barracks)));
        Assert.Equal("Expand near: 6 archer", Plan(map));
        Assert.Equal("None", Plan([.. map, Target("assaulted", BotTargetKind.HostileVillage, friendly: 1)]));
    }

    /// <summary>A ruin that lacked one builder stayed shut to all other players for the rest of the match.</summary>
    [Fact]
    public void A_bot_finishes_the_ruin_that_it_has_begun_even_if_it_needs_no_further_tower()
    {
        BotDecisionPolicy content = new(new(1, 6, 4, 2, 1));
        BotTargetSnapshot Ruin(bool isBegun) =>
            new(SceneEntityId.Parse("ruin"), BotTargetKind.NeutralTower, [new BotUnitRequirement(BotDecisionPolicy.Builder, 1)], 1) { IsBegun = isBegun };
        BotTargetSnapshot[] map = [Target("mine", BotTargetKind.OwnedTower, level: 1), Target("theirs", BotTargetKind.HostileVillage)];
        Assert.Equal("Expand ruin: 1 builder", Describe(content.Plan(new([.. map, Ruin(isBegun: true)], Barracks))));
        Assert.StartsWith("Attack theirs", Describe(content.Plan(new([.. map, Ruin(isBegun: false)], Barracks))));

        // A bot that still needs the tower finishes it even if an attack is next.
        policy.Commit(policy.Plan(new([.. map, Ruin(isBegun: false)], Barracks)));
        Assert.StartsWith("Attack theirs", Plan([.. map, Ruin(isBegun: false)]));
        Assert.Equal("Expand ruin: 1 builder", Plan([.. map, Ruin(isBegun: true)]));
    }

    [Theory]
    [InlineData(.35f, 2, "village")]
    [InlineData(.36f, 2, "tower")]
    [InlineData(.35f, 1, "tower")]
    public void A_village_is_finished_once_the_map_is_held(float health, int owned, string target)
    {
        var map = Enumerable.Range(0, owned).Select(i => Target($"own{i}", BotTargetKind.OwnedTower))
            .Append(Target("tower", BotTargetKind.HostileTower))
            .Append(Target("village", BotTargetKind.HostileVillage, health: health))
            .Append(Target("wild", BotTargetKind.NeutralTower));
        Assert.StartsWith($"Attack {target}", Plan([.. map.Take(owned + 2), .. owned == 1 ? map.TakeLast(1) : []]));
    }

    [Fact]
    public void An_assault_goes_whole_or_not_at_all()
    {
        var tower = Target("theirs", BotTargetKind.HostileTower, level: 2, inside: 3);
        Assert.Equal("Attack theirs: 14 swordsman, 7 archer", Plan(tower));
        Assert.Equal("None", Describe(policy.Plan(new([tower],
            [new(BotDecisionPolicy.Archer, 6), new(BotDecisionPolicy.Swordsman, 20)]))));
    }

    [Theory]
    [InlineData(100, "Defend village: 4 swordsman, 2 archer")]
    [InlineData(40, "Defend village: 2 swordsman, 2 archer")]
    [InlineData(30, "Defend village: 2 swordsman, 1 archer")]
    [InlineData(9, "None")]
    public void Defenders_are_as_many_as_the_village_can_pay(long resources, string expected)
    {
        var village = Target("village", BotTargetKind.OwnedVillage, hostile: 9);
        Assert.Equal(expected, Describe(policy.Plan(new([village], [Archers, null, Swordsmen], resources))));
    }

    [Fact]
    public void A_bot_gives_no_destination_without_warriors_to_send() =>
        Assert.Equal("None", Describe(policy.Plan(new(
            [Target("wild", BotTargetKind.NeutralTower, needs: [new(BotDecisionPolicy.Archer, 2)])],
            [new(BotDecisionPolicy.Archer, 2, [0, 50, 110])], 49))));

    [Fact]
    public void Bot_snapshots_correct_invalid_values()
    {
        var archers = new BotUnitRequirement(BotDecisionPolicy.Archer, 3);
        var target = Target("t", BotTargetKind.OwnedTower, health: 1.7f, needs: [archers, new(BotDecisionPolicy.Builder, 4)]);
        Assert.Equal((7, 3, 0, 1f), (
            target.RemainingContributions, target.RequirementFor(BotDecisionPolicy.Archer),
            target.RequirementFor(BotDecisionPolicy.Swordsman), target.HealthFraction));
        Assert.Throws<ArgumentException>("requiredUnits", () => Target("t", default, needs: [archers, archers]));
        Assert.Equal(long.MaxValue, new BotUnitSnapshot(BotDecisionPolicy.Archer, 20).CostFor(21));
        Assert.Throws<ArgumentException>("costsByCount", () => new BotUnitSnapshot(BotDecisionPolicy.Archer, 1, [1]));
        Assert.Throws<ArgumentOutOfRangeException>("desiredTowerCount", () => new BotStrategySettings(2, 6, 4, 2, float.NaN));
    }

    internal static BotTargetSnapshot Target(
        string id, BotTargetKind kind, float health = 1, int level = 0, int hostile = 0, int friendly = 0, int inside = 0,
        long distance = 1, BotUnitRequirement[]? needs = null) =>
        new(SceneEntityId.Parse(id), kind, needs ?? [], distance, distance, level, false, health, hostile, friendly, inside);

    private static BotUnitSnapshot Priced(CatalogId unit) => new(unit, 20, [.. Enumerable.Range(0, 21).Select(static count => count * 10L)]);

    private string Plan(params BotTargetSnapshot[] targets) => Describe(policy.Plan(new(targets, Barracks)));

    private static string Describe(BotDecision decision)
    {
        if (decision.Commands is not [SelectDeploymentDestinationCommand first, ..]) return $"{decision.Intent}";
        var groups = decision.Commands.Skip(1).Cast<SpawnWarriorsCommand>()
            .Select(spawn => $"{spawn.Count} {spawn.UnitId.Value["unit.".Length..]}");
        return $"{decision.Intent} {first.DestinationId}: {string.Join(", ", groups)}";
    }
}
