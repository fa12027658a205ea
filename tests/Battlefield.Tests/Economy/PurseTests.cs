using System.Numerics;
using Application.Match.Kills;
using Battlefield.Economy;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Tests.Economy;

public sealed class PurseTests
{
    public PurseTests() => _ = new Field();

    [Fact]
    public void Income_is_the_base_times_one_more_than_the_upgrades_times_the_buffs()
    {
        var village = Field.Village(Vector3.Zero, gold: 0);
        var purse = village.Purse!;
        purse.ResourceGainPerSecond = 4;
        village.ConfigureMetaStatSource(new(static _ => .5f));
        village.VillageBuffs!.ActivateBuff(DefaultBuffs.Buffs[12]);
        Assert.Equal(9, purse.BaseProductionPerSecond);
        Field.Run(2);
        Assert.InRange(purse.CurrentResources, 17, 18);
        village.EconomyCoordinator!.SetProducerActive(new Mill(), isActive: true);
        Assert.True(purse.TryGetProductionPerSecond(out var rate));
        Assert.Equal(16, rate);
    }

    [Fact]
    public void A_kill_is_paid_once_and_only_to_the_side_that_made_it()
    {
        var village = Field.Village(Vector3.Zero, gold: 0);
        village.ConfigureMetaStatSource(new(static _ => 1.5f));
        var purse = village.Purse!;
        Assert.Equal(KillAttributionCode.OwnerUnavailable, purse.AttributeKill(Death(1, TeamId.Team2)).Code);
        Assert.Equal(new(KillAttributionCode.Credited, 10), purse.AttributeKill(Death(1, TeamId.Team1)));
        Assert.Equal(KillAttributionCode.Duplicate, purse.AttributeKill(Death(1, TeamId.Team1)).Code);
        Assert.Equal(10, purse.CurrentResources);
    }

    [Fact]
    public void Only_whole_units_are_told_and_nothing_odd_gets_in()
    {
        var purse = Field.Village(Vector3.Zero, gold: 99.6).Purse!;
        List<long> told = [];
        purse.ResourcesChanged += told.Add;
        foreach (var odd in new[] { float.NaN, 0, -1, float.PositiveInfinity }) purse.AddResources(odd);
        Assert.False(purse.TrySpend(100));
        purse.AddResources(.5f);
        purse.SetResources(-5);
        Assert.Equal([100, 0], told);
    }

    private static CombatDeathFact Death(int number, TeamId attacker) => new(
        new($"death.{number}"), null, new RuntimeEntityId(7), new(8), attacker, TeamId.Enemy, null, CatalogId.Parse("reward"), 7,
        CombatDeathSource.Attack);

    private sealed class Mill : IResourceProducer
    {
        public float CurrentProductionPerSecond => 7;
    }
}
