using Application.Commands;
using Application.Game;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Scopes;
using Application.Tests.Match;
using Application.Tests.Support;
using Application.Transactions;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Tests.Game;

public class GameScopeTests
{
    private readonly List<string> calls = [];
    private readonly MatchWorld match = new();

    [Fact]
    public async Task A_game_has_room_for_one_match_which_ends_before_the_scene_changes()
    {
        using var game = Local();
        var first = game.CreateMatch(match.Dependencies());
        Assert.Throws<InvalidOperationException>(() => game.CreateMatch(match.Dependencies()));
        Assert.False(first.LifetimeToken.IsCancellationRequested);

        first.Dispose();
        var second = game.CreateMatch(match.Dependencies());
        Assert.True((await game.Commands.DispatchAsync(new NavigateSceneCommand(SceneRoute.MainMenu))).IsSuccess);

        Assert.True(second.LifetimeToken.IsCancellationRequested);
        Assert.Equal(["go MainMenu"], calls);
        game.CreateMatch(match.Dependencies());
    }

    [Fact]
    public async Task A_game_that_ends_takes_its_match_and_all_it_was_given_along()
    {
        var game = Local();
        var live = game.CreateMatch(match.Dependencies());
        live.LifetimeToken.Register(() => calls.Add($"match ends, game live: {!game.LifetimeToken.IsCancellationRequested}"));

        game.Dispose();
        game.Dispose();

        Assert.Equal(["match ends, game live: True", "dispose"], calls);
        Assert.Equal(
            CommandResult.Cancelled("Game scope is disposed."), await game.Commands.DispatchAsync(new RestartMatchCommand()));
        Assert.False((await game.Queries.QueryAsync(new GetAudioSettingsQuery())).Enabled);
        var error = Assert.Throws<ObjectDisposedException>(() => game.CreateMatch(match.Dependencies()));
        Assert.Equal("GameScope", error.ObjectName);
    }

    [Fact]
    public async Task Each_kind_of_game_takes_the_commands_it_can_carry_out()
    {
        var shell = new Shell(calls);
        var (contexts, work) = (Player(), new CompatibilityCommandUnitOfWork());
        using var local = Local();
        using var lobby = new GameScope(new NetworkGameScopeDependencies(new FakeNetwork(calls), contexts, work));
        using var whole = new GameScope(new GameScopeDependencies(
            shell, shell, shell, shell, shell, new FakeNetwork(calls), contexts, work, match));
        var challenge = new IssueChallengeCommand("Duel", GameChallengeFormat.OneVsOne);

        await Assert.ThrowsAsync<CommandBusConfigurationException>(async () => await local.Commands.DispatchAsync(challenge));
        await Assert.ThrowsAsync<CommandBusConfigurationException>(
            async () => await lobby.Commands.DispatchAsync(new NavigateSceneCommand(SceneRoute.Game)));
        Assert.True((await lobby.Commands.DispatchAsync(challenge)).IsSuccess);
        Assert.True((await whole.Commands.DispatchAsync(challenge)).IsSuccess);
        Assert.True((await whole.Commands.DispatchAsync(new QuitApplicationCommand())).IsSuccess);
        Assert.False((await whole.Queries.QueryAsync(new GetChallengeBrowserQuery())).SessionActive);
    }

    private static ScopeCommandContextFactory Player() =>
        new(Contexts.Aslan, CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource());

    private GameScope Local()
    {
        var shell = new Shell(calls);
        return new(new LocalGameScopeDependencies(
            shell, shell, shell, shell, shell, new FakeNetwork(calls), Player(), new CompatibilityCommandUnitOfWork()));
    }

    private sealed class Shell(List<string> calls)
        : ISceneNavigationPort, IApplicationLifetimePort, IAudioSettingsPort, IProgressionPort, IMapAccessPort, IDisposable
    {
        public bool IsEnabled => false;

        public CommandResult Navigate(SceneRoute route) => Note($"go {route}");

        public CommandResult RestartCurrentScene() => Note("restart");

        public CommandResult Quit() => Note("quit");

        public CommandResult SetEnabled(bool enabled) => Note($"sound {enabled}");

        public CommandResult Purchase(CatalogId upgradeId) => Note($"buy {upgradeId}");

        public CommandResult Enter(CatalogId villageId) => Note($"enter {villageId}");

        public CommandResult RecordCompleted(CatalogId villageId) => Note($"won {villageId}");

        ProgressionReadModel IProgressionPort.Read() => new(0, null);

        MapReadModel IMapAccessPort.Read() => new(null);

        public void Dispose() => calls.Add("dispose");

        private CommandResult Note(string call)
        {
            calls.Add(call);
            return CommandResult.Success();
        }
    }
}
