using Application.Commands;
using Application.Game;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Hearing;
using Battlefield.Network;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>Puts together what menus, map and HUD may ask for outside a match.</summary>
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

    /// <summary>What players of several machines find each other with.</summary>
    public static LocalGameRuntime CreateLobby() =>
        new(new GameScope(new NetworkGameScopeDependencies(
            MatchLobby.Instance, Contexts(), new CompatibilityCommandUnitOfWork(), new EngineSceneNavigationPort(null, null, null))));

    private static ScopeCommandContextFactory Contexts() =>
        new(PlayerId.Parse("local-player"), CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource());
}
