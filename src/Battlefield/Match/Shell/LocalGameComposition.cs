using Application.Commands;
using Application.Game;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Hearing;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>Puts together what menus, map and HUD may ask for outside a match.</summary>
public static class LocalGameComposition
{
    public static LocalGameRuntime Create(string? mainMenuScene, string? gameScene, string? upgradesScene, IEnumerable<string>? mapScenes = null) =>
        new(new GameScope(new LocalGameScopeDependencies(
            new EngineSceneNavigationPort(mainMenuScene, gameScene, upgradesScene),
            new EngineApplicationLifetimePort(),
            new SoundSettingsPort(static () => SoundManager.Instance),
            new MetaProgressionPort(static () => MetaProgressionManager.Instance),
            new PlayerPrefsMapAccessPort(mapScenes),
            new WireNetworkSessionPort(),
            new ScopeCommandContextFactory(
                PlayerId.Parse("local-player"), CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource()),
            new CompatibilityCommandUnitOfWork())));
}
