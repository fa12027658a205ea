using Application.Commands;
using Application.Game;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Scopes;
using Application.Tests.Support;
using Application.Transactions;
using SharedKernel.Identifiers;

namespace Application.Tests.Game;

public class GameScopeTests
{
    private readonly List<string> calls = [];

    [Fact]
    public async Task Disposing_a_game_scope_disposes_its_dependencies()
    {
        var game = Local();

        game.Dispose();
        game.Dispose();

        Assert.Equal(["dispose"], calls);
        Assert.Equal(
            CommandResult.Cancelled("Game scope is disposed."), await game.Commands.DispatchAsync(new RestartMatchCommand()));
        Assert.False((await game.Queries.QueryAsync(new GetAudioSettingsQuery())).Enabled);
    }

    [Fact]
    public async Task Each_kind_of_game_takes_the_commands_it_can_carry_out()
    {
        using var local = Local();
        using var lobby = new GameScope(new NetworkGameScopeDependencies(new FakeNetwork(calls), Player(), new CompatibilityCommandUnitOfWork()));
        var challenge = new IssueChallengeCommand("Duel", GameChallengeFormat.OneVsOne);

        await Assert.ThrowsAsync<CommandBusConfigurationException>(async () => await local.Commands.DispatchAsync(challenge));
        await Assert.ThrowsAsync<CommandBusConfigurationException>(
            async () => await lobby.Commands.DispatchAsync(new NavigateSceneCommand(SceneRoute.Game)));
        Assert.True((await lobby.Commands.DispatchAsync(challenge)).IsSuccess);
        Assert.True((await local.Commands.DispatchAsync(new QuitApplicationCommand())).IsSuccess);
        Assert.False((await lobby.Queries.QueryAsync(new GetChallengeBrowserQuery())).SessionActive);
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
