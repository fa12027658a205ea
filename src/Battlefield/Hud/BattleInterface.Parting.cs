using Application.Game.Scenes;
using Battlefield.Campaign;
using Battlefield.Match;
using Battlefield.Network;

namespace Battlefield.Hud;

// In a match of more than two, a player can be out while the others go on. He sees how he has fared, and watches or leaves.
public sealed partial class BattleInterface
{
    private MatchOver? defeatPage;

    /// <summary>Whether the player has been told that his village has fallen.</summary>
    private bool isOnlooker;

    /// <summary>Whether an ally still fights, who may win for the player's side.</summary>
    private bool HasStandingAlly => match!.Villages.Any(village => IsAlly(village) && !village.IsDefeated);

    /// <summary>Shows the last page to a player whose village has fallen, while the match goes on.</summary>
    public void ShowDefeat()
    {
        if (IsEndShown) return;
        defeatPage = new(
            hud.Page, won: false, HasStandingAlly ? "Your village has fallen" : "Defeat",
            MatchVerdict.DescribeEnd("", match!.Fates[match.PlaceOf(Village)]), first: "Keep watching");
        if (MatchLobby.IsNeeded) defeatPage.ShowAdvice("You are hosting this match. If you leave, it ends for everyone");
        defeatPage.Again.Clicked += KeepWatching;
        defeatPage.Leave.Clicked += () => LeaveBy(new NavigateSceneCommand(SceneRoute.Named(CampaignScenes.Map)));
    }

    private void HandleFall(int place)
    {
        if (hasEnded || match!.Fates[place] == VillageFate.Stands || match.Villages.Count < 3) return;
        // People can't be sent to a fallen village.
        if (Commander.SelectedEntity.OrNull()?.Owner == match.Villages[place].Owner) Commander.ClearSelection();
        if (match.Villages[place] == Village && !isOnlooker) TellOfOwnFall(match.Fates[place]);
    }

    private void KeepWatching()
    {
        defeatPage?.Close();
        defeatPage = null;
    }

    /// <summary>
    /// Makes the player an onlooker after his village has fallen. Only if he gave up does the last page follow, since he wants to
    /// leave.
    /// </summary>
    private void TellOfOwnFall(VillageFate fate)
    {
        isOnlooker = hasToldAim = true;
        rewardChoice?.Close();
        Commander.ClearSelection();
        abilities.Cancel();
        hud.ShowOnlooker("Your village has fallen. You can watch or leave");
        if (fate == VillageFate.GaveUp) ShowDefeat();
    }
}
