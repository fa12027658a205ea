using Application.Commands;
using Application.Game;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Audio;
using Battlefield.Economy;
using Battlefield.Network;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>Creates the commands and queries that menus, map and interface use outside a match.</summary>
public static class LocalGameComposition
{
    public static LocalGameRuntime Create(string? mainMenuScene, string? gameScene, string? upgradesScene, IEnumerable<string>? mapScenes = null) =>
        new(new GameScope(new LocalGameScopeDependencies(
            new EngineSceneNavigationPort(mainMenuScene, gameScene, upgradesScene),
            new EngineApplicationLifetimePort(),
            new SoundSettingsPort(static () => BattleSounds.Instance),
            new MetaProgressionPort(static () => PlayerRecord.Instance),
            new PlayerPrefsMapAccessPort(mapScenes),
            MatchLobby.Instance,
            Contexts(),
            new CompatibilityCommandUnitOfWork())));

    /// <summary>Creates the commands and queries with which players on several machines find each other.</summary>
    public static LocalGameRuntime CreateLobby() =>
        new(new GameScope(new NetworkGameScopeDependencies(
            MatchLobby.Instance, Contexts(), new CompatibilityCommandUnitOfWork(), new EngineSceneNavigationPort(null, null, null))));

    private static ScopeCommandContextFactory Contexts() =>
        new(PlayerId.Parse("local-player"), CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource());
}
