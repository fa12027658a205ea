using Application.Match.Forces;
using Harness.Match;
using SharedKernel.Identifiers;

namespace Harness.Tests.Match;

public sealed class CoverageHarnessBotTests
{
    private static readonly HarnessUnitOption[] Units = [.. new[] { "archer", "builder", "swordsman" }.Select(static trade => Offer(trade, 50))];

    /// <summary>Each place has a name, a distance, and the numbers of builders, archers and swordsmen that it lacks.</summary>
    [Theory]
    [InlineData("a 1 0,5,0; b 9 0,2,0; c 1 0,0,0", "b", "unit.archer")]
    [InlineData("a 9 0,2,0; b 4 2,0,0", "b", "unit.builder")]
    [InlineData("a 9 0,0,0; b 4 0,0,0", "b", "unit.archer")]
    [InlineData("b 4 3,0,4; a 4 3,0,4", "a", "unit.swordsman")]
    public void Recruits_go_where_fewest_are_missing(string places, string focus, string trade)
    {
        HarnessBotSnapshot field = new() { Resources = 100, Units = Units, Destinations = [.. places.Split("; ").Select(Place)] };
        var orders = new CoverageHarnessBot(1).Decide(field);
        Assert.Equal(new ApplyHarnessProgressionCommand(1), orders[0]);
        Assert.Equal(new SelectDeploymentDestinationCommand(SceneEntityId.Parse(focus)), orders[1]);
        Assert.Equal(new SpawnWarriorsCommand(CatalogId.Parse(trade), 1, default), orders[2]);
    }

    [Theory]
    [InlineData(150, 3)]
    [InlineData(100, 1)]
    [InlineData(40, 0)]
    public void A_bot_recruits_as_many_as_it_can_pay(long gold, int count)
    {
        HarnessBotSnapshot field = new() { Resources = gold, Units = [Offer("builder", 50, 3)], Destinations = [Place("a 1 3,0,0")] };
        var sent = new CoverageHarnessBot(1).Decide(field).OfType<SpawnWarriorsCommand>().Sum(static order => order.Count);
        Assert.Equal(count, sent);
    }

    private static HarnessUnitOption Offer(string trade, long cost, int batch = 1) =>
        new(CatalogId.Parse($"unit.{trade}"), cost, batch, cost * batch);

    private static HarnessDestinationOption Place(string text)
    {
        var words = text.Split(' ');
        var missing = words[2].Split(',').Zip(["builder", "archer", "swordsman"], static (count, trade) =>
            new HarnessUnitRequirement(CatalogId.Parse($"unit.{trade}"), int.Parse(count)));
        return new(SceneEntityId.Parse(words[0]), double.Parse(words[1]), [.. missing]);
    }
}
