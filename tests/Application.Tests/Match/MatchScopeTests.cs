using System.Diagnostics.CodeAnalysis;
using Application.Abilities;
using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Replication;
using Application.Match.Status;
using Application.Tests.Support;
using SharedKernel.Identifiers;

namespace Application.Tests.Match;

public class MatchScopeTests
{
    private static readonly CommandResult Gone = CommandResult.Cancelled("Match scope is disposed.");

    private readonly MatchWorld world = new();

    [Fact]
    public async Task A_hosted_match_asks_who_may_play_and_an_offline_one_doesnt()
    {
        world.Admission = MatchWorld.Stopped;
        using var hosted = new MatchScope(world.Dependencies(MatchAuthorityMode.Host));
        using var offline = new MatchScope(world.Dependencies());

        Assert.Equal(MatchWorld.Stopped, await hosted.Commands.DispatchAsync(new RecallWarriorsCommand()));
        Assert.True((await offline.Commands.DispatchAsync(new RecallWarriorsCommand())).IsSuccess);
        Assert.Equal(["aslan recalls"], world.Calls);
        Assert.Equal(
            new(MatchStatusPhase.Ended, true, true), await offline.Queries.QueryAsync(new GetMatchStatusPresentationQuery()));
    }

    [Fact]
    public async Task Trusted_callers_name_the_player_themselves()
    {
        using var match = new MatchScope(world.Dependencies(MatchAuthorityMode.Host));
        Assert.True(match.TryGetAuthenticatedDispatcher(out var dispatcher));

        var murat = Contexts.Of(CommandScope.Match, actor: PlayerId.Parse("murat"));
        await dispatcher.DispatchAsync(new RecallWarriorsCommand(), murat, default);
        var system = Contexts.Of(CommandScope.Match, CommandAuthority.System);
        await dispatcher.DispatchAsync(new CompleteMatchCommand(Victory: false), system, default);

        Assert.Equal(["murat recalls", "victory False"], world.Calls);
    }

    [Fact]
    public async Task After_its_end_a_match_refuses_commands_and_fails_questions()
    {
        var match = new MatchScope(world.Dependencies());
        match.TryGetAuthenticatedDispatcher(out var dispatcher);

        match.Dispose();
        match.Dispose();

        Assert.True(match.LifetimeToken.IsCancellationRequested);
        Assert.Equal(Gone, await match.Commands.DispatchAsync<ICommand>(null!));
        Assert.Equal(Gone, await dispatcher!.DispatchAsync(null!, default, default));
        var error = await Assert.ThrowsAsync<ObjectDisposedException>(
            async () => await match.Queries.QueryAsync(new GetMatchStatusQuery()));
        Assert.Equal("MatchScope", error.ObjectName);
    }

    [Fact]
    public async Task A_client_sends_on_only_what_may_travel()
    {
        var host = new Host();
        using var match = Client(host);

        Assert.False(match.TryGetAuthenticatedDispatcher(out _));
        Assert.Equal("Command cannot be null.", (await match.Commands.DispatchAsync<ICommand>(null!)).Message);
        Assert.Equal(
            "Command is not remotely routable.", (await match.Commands.DispatchAsync(new CompleteMatchCommand(true))).Message);
        Assert.Equal("Command requires Match scope.", (await match.Commands.DispatchAsync(new Astray())).Message);
        Assert.Empty(host.Sent);
        Assert.True((await match.Commands.DispatchAsync(new RecallWarriorsCommand())).IsSuccess);
        Assert.Single(host.Sent);

        Assert.Empty(await match.Queries.QueryAsync(new GetAbilityCooldownsQuery()));
        host.Latest = new(
            match.SessionId, 1, MatchStatusReadModel.FromPresentationPhase(MatchStatusPhase.Paused, false, false),
            [new(AbilityCatalog.Thicket.Id, 45, 9, .2, false)]);
        Assert.Equal(9, (await match.Queries.QueryAsync(new GetAbilityCooldownsQuery()))[0].RemainingCooldownSeconds);
        Assert.Equal(MatchStatusPhase.Paused, (await match.Queries.QueryAsync(new GetMatchStatusPresentationQuery())).Phase);
    }

    [Fact]
    public async Task The_end_cancels_what_is_on_its_way()
    {
        var host = new Host { Answer = new() };
        var match = Client(host);
        var waiting = match.Commands.DispatchAsync(new RecallWarriorsCommand());

        match.Dispose();

        Assert.Equal(CommandResultCode.Cancelled, (await waiting).Code);
        Assert.True(host.IsClosed);
    }

    [Fact]
    public void A_match_gets_what_its_authority_demands()
    {
        var (id, host) = (MatchSessionId.New(), new Host());
        Make(MatchAuthorityMode.PureClient, null, new(host, host));
        Make(MatchAuthorityMode.Host, world.Authoritative(), null);
        Assert.Throws<ArgumentException>(() => Make(MatchAuthorityMode.Host, world.Authoritative(), new(host, host)));
        Assert.Throws<ArgumentException>(() => Make(MatchAuthorityMode.PureClient, world.Authoritative(), null));
        Assert.Throws<ArgumentException>(() => Make(MatchAuthorityMode.Offline, null, null));
        Assert.Throws<ArgumentOutOfRangeException>("authorityMode", () => Make((MatchAuthorityMode)4, null, null));

        void Make(MatchAuthorityMode mode, AuthoritativeMatchDependencies? match, ReplicaMatchDependencies? replica) =>
            _ = new MatchScopeDependencies(id, mode, Contexts.Aslan, match, replica);
    }

    private static MatchScope Client(Host host) =>
        new(new(MatchSessionId.New(), MatchAuthorityMode.PureClient, Contexts.Aslan, null, new(host, host)));

    private sealed record Astray : GameCommand, IRemotelyRoutableCommand;

    private sealed class Host : IRemoteCommandGateway, IMatchReplicaPort
    {
        public List<ICommand> Sent { get; } = [];

        public TaskCompletionSource<CommandResult>? Answer { get; init; }

        public bool IsClosed { get; private set; }

        public MatchReplicaReadModel? Latest { get; set; }

        public async ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
            where TCommand : ICommand
        {
            Sent.Add(command);
            if (Answer is null) return CommandResult.Success();
            using var registration = cancellationToken.Register(() => Answer.TrySetResult(CommandResult.Cancelled("")));
            return await Answer.Task;
        }

        public bool TryRead([NotNullWhen(true)] out MatchReplicaReadModel? replica) => (replica = Latest) is not null;

        public MatchReplicaReadModel Read() => Latest ?? throw new InvalidOperationException();

        public void Dispose() => IsClosed = true;
    }
}
