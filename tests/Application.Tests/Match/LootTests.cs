using Application.Commands;
using Application.Match.Kills;
using Application.Match.Rewards;
using Application.Tests.Support;
using Application.Transactions;
using Domain.Combat.Identity;
using Domain.Economy.Loot;
using SharedKernel.Identifiers;
using SharedKernel.Random;

namespace Application.Tests.Match;

public class LootTests : ILootOptionCatalog, IRewardApplicationPort, IRandomSource, IBossLootDeliveryPort
{
    private static readonly RuntimeEntityId Chest = new(5);

    private readonly CompatibilityCommandUnitOfWork work = new();
    private readonly List<string> calls = [];
    private readonly LootOfferService loot;

    public LootTests() => loot = new(new(), this, this, work, this);

    [Fact]
    public async Task A_player_takes_one_thing_once()
    {
        Assert.Null(loot.Read(Contexts.Aslan, Chest));
        Assert.Equal(CommandResultCode.NotFound, await Select(0));
        loot.Request(Contexts.Aslan, Chest);
        loot.Request(Contexts.Aslan, Chest);
        Assert.Equal(["draw for aslan"], calls);

        Assert.Equal(CommandResultCode.Invalid, await Select(2));
        Assert.Equal(CommandResultCode.Success, await Select(1));
        Assert.Equal(CommandResultCode.Success, await Select(1));
        Assert.Equal(CommandResultCode.Conflict, await Select(0));

        Assert.Equal(["draw for aslan", "aslan gets 20 reward.gold"], calls);
        Assert.Equal(1, loot.Read(Contexts.Aslan, Chest)?.SelectedOptionIndex);
        Assert.Null(loot.Read(PlayerId.Parse("murat"), Chest));
    }

    [Fact]
    public async Task Loot_is_not_given_if_its_command_fails_in_the_end()
    {
        loot.Request(Contexts.Aslan, Chest);
        await InCommand(() =>
        {
            Assert.True(loot.Select(Contexts.Aslan, Chest, 0).IsSuccess);
            return CommandResult.Cancelled("");
        });
        Assert.Null(loot.Read(Contexts.Aslan, Chest)?.SelectedOptionIndex);
        Assert.Equal(["draw for aslan"], calls);
    }

    [Fact]
    public async Task Only_a_boss_leaves_loot_and_only_when_its_death_holds()
    {
        var policy = new BossLootPolicy(this, work);
        var boss = KillAttributionTests.Death("d1", null, 9, traits: [CombatTraitId.Unit, CombatTraitId.Boss]);
        var thrall = KillAttributionTests.Death("d2", null, 8, traits: CombatTraitId.Unit);
        var id = CatalogId.Parse("loot.boss.default");

        await InCommand(() =>
        {
            Assert.True(policy.Stage(boss, id, default, 3));
            Assert.False(policy.Stage(thrall, id, default, 3));
            Assert.Empty(calls);
            return CommandResult.Success();
        });

        Assert.Equal(["3 loot.boss.default for d1"], calls);
    }

    public IReadOnlyList<RewardOption> CreateOptions(LootId lootId, PlayerId playerId, IRandomSource random)
    {
        calls.Add($"draw for {playerId}");
        return [new(CatalogId.Parse("reward.wood"), 10), new(CatalogId.Parse("reward.gold"), 20)];
    }

    void IRewardApplicationPort.Apply(PlayerId playerId, RewardOption option) =>
        calls.Add($"{playerId} gets {option.Amount} {option.RewardId}");

    public float NextUnit() => 0;

    void IBossLootDeliveryPort.Deliver(BossLootDeliveryRequest request) =>
        calls.Add($"{request.DropCount} {request.LootCatalogId} for {request.DeathId}");

    private async Task<CommandResultCode> Select(int option) =>
        (await InCommand(() => loot.Select(Contexts.Aslan, Chest, option))).Code;

    private async Task<CommandResult> InCommand(Func<CommandResult> act) =>
        await work.ExecuteAsync(null!, default, (_, _, _) => new(act()), default);
}
