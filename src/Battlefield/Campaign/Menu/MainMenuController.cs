using Application.Game.Scenes;
using Battlefield.Economy;
using Battlefield.Network;

namespace Battlefield.Campaign;

/// <summary>The main menu's screen, which connects the menu's buttons with what they do.</summary>
public sealed class MainMenuController : CampaignScreen
{
    protected override void Build()
    {
        var progress = PlayerRecord.Instance;
        MainMenu menu = new(progress.MetaPoints, progress.ConquestPoints, hasWaitingMatch: ReconnectInfo.Read() is not null);
        menu.Start.Clicked += () => OpenScene(SceneRoute.Named(CampaignScenes.Map));
        menu.Arena.Clicked += GoToArena;
        menu.Upgrades.Clicked += () => OpenScene(SceneRoute.Upgrades);
        menu.Quit.Clicked += () => Dispatch(new QuitApplicationCommand());
        if (menu.Return.OrNull() is { } back) back.Clicked += () => LeaveForBattle(ReturnToMatch);
        SetFirstFocus(menu.Return.OrNull() ?? menu.Start);
        if (Accounts == null) return;
        var account = AccountPanel.Create(menu.Account, Accounts);
        Panels.AddRange([account, LeaderboardPanel.Create(menu.Leaderboard, Accounts, account)]);
    }

    /// <summary>Leads back into the match. If the way there has run out since the menu was built, the menu offers it no longer.</summary>
    private void ReturnToMatch()
    {
        if (!MatchLobby.Instance.Reconnect("").IsSuccess) Game.Load(Owner.Scene.Name);
    }
}
