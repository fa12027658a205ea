using System.Numerics;
using Battlefield.Forces;
using Engine;

namespace Battlefield.Tests.Forces;

public sealed class GarrisonTests
{
    private readonly Field field = new();

    [Fact]
    public void A_place_takes_three_of_each_trade_and_the_fourth_waits_until_one_of_his_leaves()
    {
        var village = Field.Village(new(-15, 0, 0));
        var place = Field.Destination(new(10, 0, 0));
        var garrison = place.Add<Garrison>();
        place.UnitAcceptor = garrison;
        foreach (var type in (WarriorType[])[WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman])
            Assert.True(village.SpawnWarriors(type, place, 3));
        Field.Run(12);
        Assert.Equal(new(3, 3, 3), garrison.Inside);
        Assert.True(garrison.IsFull);
        Assert.Empty(village.OwnedWarriors);

        village.SpawnWarriors(WarriorType.Archer, place, 1);
        Field.Run(12);
        Assert.True(village.OwnedWarriors.Single().IsIdle());
        garrison.Restore(new(2, 3, 3));
        Field.Run(1);
        Assert.Single(village.OwnedWarriors);
        garrison.Restore(new(3, 2, 3));
        Field.Run(1);
        Assert.Equal(3, garrison.Inside.Archers);
        Assert.Empty(village.OwnedWarriors);
        Assert.Empty(field.Arena.Crowd.Walkers);
    }

    [Fact]
    public void People_of_every_trade_are_counted()
    {
        foreach (var trade in Trades.All)
            Assert.True(TradeCounts.From(role => role == trade.Role() ? 1 : 0)[trade] == 1, $"A {trade} isn't counted.");
    }

    /// <summary>
    /// The interface reads both numbers at the end of a frame. If this fails, a player who sends the last one needed at the wrong moment is
    /// told that there is no room.
    /// </summary>
    [Fact]
    public void A_warrior_who_comes_in_no_longer_counts_as_on_his_way()
    {
        var village = Field.Village(new(-5, 0, 0));
        var place = Field.Destination(new(5, 0, 0));
        var garrison = place.Add<Garrison>();
        place.UnitAcceptor = garrison;
        var most = 0;
        new SceneObject("Reader").Add<Reader>().Read = () =>
            most = Math.Max(most, garrison.Inside.Builders + village.GetAssignedWarriors(place).Builders);
        village.SpawnWarriors(WarriorType.Builder, place, 1);
        Field.Run(12);
        Assert.Equal((1, 1), (garrison.Inside.Builders, most));
    }

    [Fact]
    public void Each_warrior_raises_the_price_and_a_batch_is_paid_in_advance()
    {
        var village = Field.Village(Vector3.Zero, gold: 611);
        var place = Field.Destination(new(40, 0, 0));
        Assert.True(village.SpawnWarriors(WarriorType.Builder, place, 2));
        Assert.Equal(401, village.Purse!.CurrentResources);
        Assert.Equal(401, village.GetTotalWarriorCost(WarriorType.Builder, 3));
        Assert.Equal([0, 121, 254], village.GetWarriorBatchCosts(WarriorType.Builder, 2));
        Assert.False(village.SpawnWarriors(WarriorType.Builder, place, 4));
        Assert.Equal(2, village.OwnedWarriors.Count);
        Assert.True(village.SpawnWarriors(WarriorType.Builder, place, 3));
        Assert.Equal(0, village.Purse!.CurrentResources);
    }

    [Fact]
    public void Warriors_cannot_be_sent_to_the_place_where_they_start()
    {
        var village = Field.Village(Vector3.Zero);
        village.RecallDestination = Field.Destination(new(5, 0, 0));
        var camp = Field.Destination(new(20, 0, 0));
        camp.Add<UnitOriginAcceptanceComponent>().AssignOwner(village.SceneId);
        camp.Add<DeploymentOriginComponent>().ConfigureRally(camp.Transform);
        Assert.False(village.SpawnWarriors(WarriorType.Archer, village.RecallDestination, 1));
        Assert.True(village.TrySelectWarriorSpawnPoint(camp));
        Assert.False(village.SpawnWarriors(WarriorType.Archer, camp, 1));
        Assert.True(village.SpawnWarriors(WarriorType.Archer, village.RecallDestination, 1));
        Assert.InRange(Vector3.Distance(village.OwnedWarriors[0].Transform.Position, new(20, 0, 0)), 0, 2.2f);
        Assert.False(Field.Village(new(0, 0, 9), Varrow.EngineRuntime.CombatTeam.Team2).TrySelectWarriorSpawnPoint(camp));
    }

    /// <summary>Reads at the end of each frame, when the interface does.</summary>
    private sealed class Reader : Component
    {
        public Action Read { get; set; } = static () => { };

        protected override void OnLateUpdate() => Read();
    }
}
