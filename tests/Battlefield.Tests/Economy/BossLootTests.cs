using System.Numerics;
using Application.Commands;
using Application.Match.Kills;
using Application.Match.Rewards;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match.Hosted;
using Domain.Combat.Identity;
using Engine;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Tests.Economy;

/// <summary>The loot of bosses in a match of several players.</summary>
public sealed class BossLootTests : IStagedCommandTransaction
{
    private static readonly PlayerId Anna = PlayerId.Parse("anna"), Murat = PlayerId.Parse("murat");

    private readonly List<(PlayerId Player, OwnerLoot Loot)> given = [];
    private readonly Dictionary<PlayerId, Village> villages;
    private readonly BossLootRewards rewards;

    public BossLootTests()
    {
        _ = new Field();
        villages = new() { [Anna] = Field.Village(Vector3.Zero), [Murat] = Field.Village(new(20, 0, 0)) };
        var catalog = new SceneObject("Loot").Add<LootRewards>();
        catalog.InstallPlayerBuffResolver(player => villages[player].VillageBuffs);
        rewards = new(catalog, this, side => side == TeamId.Team1 ? [Anna, Murat] : [], (player, loot) => given.Add((player, loot)));
    }

    [Fact]
    public void Each_player_of_the_winning_side_chooses_once_from_loot_of_his_own()
    {
        Die("first", TeamId.Team1);
        Die("first", TeamId.Team1);
        Die("second", TeamId.Team2);
        Assert.Equal([Anna, Murat], given.Select(static one => one.Player));
        var (annas, murats) = (Id(0), Id(1));

        Assert.Null(rewards.Read(Murat, annas));
        Assert.Equal(CommandResultCode.NotFound, rewards.Select(Murat, annas, 0).Code);
        Assert.True(rewards.Select(Anna, annas, 0).IsSuccess);
        Assert.Equal([1, 0], new[] { Anna, Murat }.Select(player => villages[player].VillageBuffs!.GetActiveBuffCount()));
        Assert.Empty(rewards.Left(Anna));
        Assert.Equal(murats.Value, Assert.Single(rewards.Left(Murat)).Offer);

        RuntimeEntityId Id(int index) => new(given[index].Loot.Offer);
    }

    void IStagedCommandTransaction.Stage(Action commit) => commit();

    void IStagedCommandTransaction.Commit()
    {
    }

    void IStagedCommandTransaction.Rollback()
    {
    }

    private void Die(string boss, TeamId killer) => rewards.Deliver(
        new(new(boss), CatalogId.Parse("loot.boss.default"), default, 1, killer, CombatDeathSource.Attack), static () => default);
}
