using System.Numerics;
using Application.Commands;
using Application.Match.Rewards;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Domain.Combat.Identity;
using Engine;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Tests.Economy;

public sealed class LootTests
{
    private readonly LootOpener manager;
    private readonly LocalPlayer player;
    private readonly List<LootOffer> offers = [];

    public LootTests()
    {
        _ = new Field();
        player = new SceneObject("Player").Add<LocalPlayer>();
        player.LocalVillage = Field.Village(Vector3.Zero, gold: 0);
        manager = new SceneObject("Loot").Add<LootOpener>();
        manager.InstallCommandBus(new Bus(manager));
        manager.RewardOffered += offers.Add;
    }

    [Fact]
    public void Loot_with_three_buffs_waits_for_a_single_choice()
    {
        var drop = Drop();
        Field.Run(65);
        Assert.False(drop.IsCollected);
        drop.Open();
        drop.Open();
        Assert.Equal(3, offers[0].Texts.Count);
        Assert.Equal(offers[0].Texts, offers[1].Texts);
        offers[0].Select(1);
        offers[1].Select(2);
        Assert.True(drop.IsCollected);
        Assert.Equal(1, player.LocalBuffSystem!.GetActiveBuffCount());
    }

    [Fact]
    public void Loot_without_a_choice_is_collected_after_a_minute()
    {
        var drop = Drop();
        (drop.RewardType, drop.RewardAmount) = (LootRewardType.Money, 50);
        Field.Run(59);
        Assert.False(drop.IsCollected);
        Field.Run(2);
        Assert.True(drop == null);
        Assert.InRange(player.LocalVillage!.Purse!.CurrentResources, 50 + 2 * 60, 50 + 2 * 63);
    }

    [Fact]
    public void Loot_of_meta_points_is_shown_as_points()
    {
        var drop = Drop();
        drop.RewardAmount = 5;
        Assert.Equal(LootRewardType.MetaPoints, drop.RewardType);
        drop.Open();
        Assert.Equal(["+5 Meta Points"], offers.Single().Texts);
        var before = PlayerRecord.Instance.MetaPoints;
        offers[0].Select(0);
        Assert.Equal(before + 5, PlayerRecord.Instance.MetaPoints);
    }

    [Theory]
    [InlineData(LootRewardType.MetaPoints, 7)]
    [InlineData(LootRewardType.RandomBuffChoice, 0)]
    public void A_bosss_points_are_in_his_loot_of_points_and_never_replace_a_choice_of_buffs(LootRewardType kind, int amount)
    {
        var boss = new SceneObject("Boss").Add<BossLootDelivery>();
        boss.LootTemplate = new("Loot", made => made.Add<LootDrop>().RewardType = kind);
        boss.SetMetaPoints(7);
        boss.Deliver(new(new("death"), CatalogId.Parse("loot.boss.default"), default, 1, TeamId.Team1, CombatDeathSource.Attack));
        var drop = Find.First<LootDrop>()!;
        Assert.Equal((kind, amount), (drop.RewardType, drop.RewardAmount));
    }

    private static LootDrop Drop() => new SceneObject("Drop").Add<LootDrop>();

    /// <summary>Carries out commands about loot at once, as a match on this machine does.</summary>
    private sealed class Bus(LootOpener loot) : ICommandBus
    {
        public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
            where TCommand : ICommand
        {
            var isDone = command switch
            {
                RequestRewardOfferCommand request =>
                    loot.TryResolveOfflineLoot(request.LootId, out var drop) && loot.PrepareOfflineReward(drop),
                SelectRewardCommand choice =>
                    loot.TryResolveOfflineLoot(choice.LootId, out var drop) && loot.TryClaimOfflineReward(drop, choice.OptionIndex),
                _ => false,
            };
            return new(isDone ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.NotFound, "Gone."));
        }
    }
}
