using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Queries;
using Application.Scopes;
using Application.Transactions;

namespace Application.Game;

/// <summary>
/// Provides the commands and queries of all that surrounds the matches: menus, settings, progress, challenges. Disposes its
/// dependencies.
/// </summary>
public sealed class GameScope : IDisposable
{
    private readonly ScopeLifetime lifetime = new();
    private readonly OwnedDisposables owned;

    /// <summary>Builds the game without challenges between players.</summary>
    public GameScope(LocalGameScopeDependencies dependencies)
        : this(
            Arguments.Required(dependencies).UnitOfWork,
            dependencies.ContextFactory,
            (commands, queries) => AddShell(commands, queries, dependencies),
            [
                dependencies.Navigation, dependencies.Application, dependencies.Audio, dependencies.Progression, dependencies.Map,
                dependencies.Network, dependencies.ContextFactory, dependencies.UnitOfWork,
            ])
    {
    }

    /// <summary>Builds the challenges between players, and nothing else.</summary>
    public GameScope(NetworkGameScopeDependencies dependencies)
        : this(
            Arguments.Required(dependencies).UnitOfWork,
            dependencies.ContextFactory,
            (commands, queries) =>
            {
                AddLobby(commands, queries, dependencies.Network);
                if (dependencies.Navigation is { } navigation)
                    commands.Register(new NavigateSceneHandler(dependencies.Network, navigation));
            },
            [dependencies.Network, dependencies.Navigation, dependencies.ContextFactory, dependencies.UnitOfWork])
    {
    }

    private GameScope(
        ICommandUnitOfWork unitOfWork,
        ICommandContextFactory contextFactory,
        Action<CommandBusBuilder, QueryBusBuilder> register,
        object?[] disposables)
    {
        var commands = StandardPipeline.Create(GameCommandPolicies.Create(), unitOfWork);
        var queries = new QueryBusBuilder();
        register(commands, queries);
        Commands = new ScopedCommandBus(commands.Build(contextFactory).Bus, lifetime, "Game scope is disposed.");
        Queries = queries.Build();
        owned = new(disposables);
    }

    public ICommandBus Commands { get; }

    /// <summary>Still answers after the scope was disposed.</summary>
    public IQueryBus Queries { get; }

    public void Dispose()
    {
        lifetime.Dispose();
        owned.Dispose();
    }

    private static void AddShell(CommandBusBuilder commands, QueryBusBuilder queries, LocalGameScopeDependencies game)
    {
        commands
            .Register(new NavigateSceneHandler(game.Network, game.Navigation))
            .Register(new RestartMatchHandler(game.Network, game.Navigation))
            .Register(new QuitApplicationHandler(game.Application))
            .Register(new SetAudioStateHandler(game.Audio))
            .Register(new PurchaseProgressionUpgradeHandler(game.Progression))
            .Register(new EnterVillageHandler(game.Map));
        queries
            .Register(new GetAudioSettingsHandler(game.Audio))
            .Register(new GetProgressionHandler(game.Progression))
            .Register(new GetMapHandler(game.Map));
    }

    private static void AddLobby(CommandBusBuilder commands, QueryBusBuilder queries, INetworkSessionPort network)
    {
        commands
            .Register(new IssueChallengeHandler(network))
            .Register(new CreateBotLobbyHandler(network))
            .Register(new ReserveBotSlotHandler(network))
            .Register(new ReleaseBotSlotHandler(network))
            .Register(new StartBotMatchHandler(network))
            .Register(new RefreshChallengesHandler(network))
            .Register(new RequestChallengeCapacityHandler(network))
            .Register(new JoinChallengeHandler(network))
            .Register(new JoinDirectChallengeHandler(network))
            .Register(new WithdrawNetworkSessionHandler(network))
            .Register(new LeaveNetworkSessionHandler(network));
        queries.Register(new GetChallengeBrowserHandler(network));
    }
}
