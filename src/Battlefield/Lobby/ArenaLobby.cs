using Application.Match;
using Application.Match.Status;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Battlefield.Network;

namespace Battlefield.Lobby;

/// <summary>Opens the lobby over an arena, and tells it when the match there changes.</summary>
[OnlyOne]
[Requires(typeof(LobbyPanel))]
public sealed class ArenaLobby : Component
{
    private LocalGameRuntime game = null!;
    private Commander commander = null!;
    private ArenaMatch match = null!;
    private (MatchScope? Scope, MatchStatusPhase Phase, bool HasEnded) shownState;

    protected override void OnStart()
    {
        (commander, match) = (Owner.Scene.First<Commander>()!, Owner.Scene.First<ArenaMatch>()!);
        game = LocalGameComposition.CreateLobby();
        Get<LobbyPanel>()!.Install(game.Commands, game.Queries, MatchLobby.Instance);
    }

    protected override void OnUpdate()
    {
        // Before the player has a village, there is nothing to tell.
        if (commander.LocalVillage == null || commander.Match is not { } scope) return;
        var news = (scope, match.Status.SessionPhase, match.HasEnded);
        if (news == shownState) return;
        if (scope != shownState.Scope) Get<LobbyPanel>()!.Follow(scope.Queries, scope.LifetimeToken);
        shownState = news;
        Get<LobbyPanel>()!.RefreshMatch();
    }

    protected override void OnDestroy() => game?.Dispose();
}
