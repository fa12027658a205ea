using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Harness.Match;
using SharedKernel.Identifiers;

namespace Harness.Tests.Match;

public sealed class CommanderHarnessBotTests : IBotParticipantSnapshotSource
{
    private static readonly SceneEntityId Home = Place("home"), Camp = Place("camp"), Tower = Place("tower");

    private static readonly BotUnitRequirement[] Host =
        [new(BotDecisionPolicy.Builder, 3), new(BotDecisionPolicy.Archer, 3), new(BotDecisionPolicy.Swordsman, 6)];

    private readonly List<BotTargetSnapshot> places =
    [
        Stronghold(Tower, BotTargetKind.OwnedTower, 1, new BotUnitRequirement(BotDecisionPolicy.Builder, 5)),
        Stronghold(Place("second"), BotTargetKind.OwnedTower, 1),
        Stronghold(Place("third"), BotTargetKind.OwnedTower, 1),
    ];

    private long gold;

    [Theory]
    [InlineData(0, 1100, 0)]
    [InlineData(0, 1200, 12)]
    [InlineData(5, 1200, 5)]
    [InlineData(5, 1500, 0, true)]
    [InlineData(5, 1600, 16, true)]
    public void The_bot_saves_gold_to_storm_a_camp_with_a_whole_army(int level, long owned, int sent, bool isConqueror = false)
    {
        places.Add(Stronghold(Camp, BotTargetKind.HostileTower, level, Host));
        gold = owned;
        var orders = Decide(isConqueror);
        Assert.Equal(sent, orders.OfType<SpawnWarriorsCommand>().Sum(static some => some.Count));
        Assert.Equal(
            sent == 0 ? [] : [level == 0 || isConqueror ? Camp : Tower],
            orders.OfType<SelectDeploymentDestinationCommand>().Select(static to => to.DestinationId));
    }

    [Fact]
    public void Recruits_start_at_home_again_after_a_camp_was_taken()
    {
        places.Add(new(Home, BotTargetKind.OwnedVillage, 0, 0));
        Assert.Equal([new SelectDeploymentDestinationCommand(Home)], Decide().OfType<SelectDeploymentDestinationCommand>());
    }

    BotParticipantSnapshot IBotParticipantSnapshotSource.Capture()
    {
        var costs = Enumerable.Range(0, 21).Select(static count => 100L * count).ToArray();
        return new(places, new[] { BotDecisionPolicy.Builder, BotDecisionPolicy.Archer, BotDecisionPolicy.Swordsman }
            .Select(trade => new BotUnitSnapshot(trade, (int)Math.Min(gold / 100, 20), costs)), gold);
    }

    private static SceneEntityId Place(string name) => SceneEntityId.Parse($"destination.{name}");

    private static BotTargetSnapshot Stronghold(SceneEntityId id, BotTargetKind kind, int level, params BotUnitRequirement[] missing) =>
        new(id, kind, missing, 100, 100, level, false, 1, 0, 0, 0);

    private IReadOnlyList<ICommand> Decide(bool isConqueror = false) =>
        new CommanderHarnessBot(0, this) { IsConqueror = isConqueror }.Decide(new());
}
