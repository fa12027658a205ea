using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Worker;
using Application.Tests.Game;
using Application.Tests.Support;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Worker;

public class PvPScopeTests
{
    private static readonly ActivateAbilityCommand Strike = new(AbilityCatalog.Artillery.Id, new(1, 0, 1));

    private readonly MatchWorld world = new();
    private readonly List<string> told = [];
    private readonly List<Exception> failures = [];

    [Fact]
    public async Task A_far_player_hears_his_cooldowns_and_an_order_that_was_carried_out_stays_so()
    {
        var murat = Contexts.Of(CommandScope.Match, actor: PlayerId.Parse("murat"));
        using var match = Begin();
        Assert.True((await match.AuthenticatedDispatcher.DispatchAsync(Strike, murat, default)).IsSuccess);
        Assert.Equal(CommandResultCode.Conflict, (await match.AuthenticatedDispatcher.DispatchAsync(Strike, murat, default)).Code);
        Assert.Equal(["murat: 60 0"], told);

        using PvPWorkerCommandScope deaf = new(world.Authoritative(), (_, _) => throw new IOException(), failures.Add);
        Assert.True((await deaf.AuthenticatedDispatcher.DispatchAsync(Strike, murat, default)).IsSuccess);
        Assert.Single(failures);
    }

    [Fact]
    public async Task The_next_match_begins_behind_the_same_door()
    {
        var aslan = Contexts.Of(CommandScope.Match);
        PvPProductionScope server = new(new FakeNetwork([]), Contexts.Aslan, createMatch: Begin);
        Assert.True((await server.DispatchAsync(Strike, aslan, default)).IsSuccess);
        Assert.False((await server.DispatchAsync(Strike, aslan, default)).IsSuccess);
        server.BeginMatch();
        Assert.True((await server.DispatchAsync(Strike, aslan, default)).IsSuccess);
        server.Dispose();
        Assert.Equal(CommandResultCode.Cancelled, (await server.DispatchAsync(new RecallWarriorsCommand(), aslan, default)).Code);
        Assert.Throws<ObjectDisposedException>(server.BeginMatch);
    }

    private PvPWorkerCommandScope Begin() => new(
        world.Authoritative(),
        (who, cooldowns) => told.Add($"{who}: {string.Join(' ', cooldowns.Select(static one => one.RemainingCooldownSeconds))}"), failures.Add);
}
