using Application.Game.Scenes;
using Battlefield.Campaign;
using Battlefield.Match;
using Battlefield.Network;

namespace Battlefield.Hud;

// In a match of more than two, a player can be out while the others go on. He sees how he has fared, and watches or leaves.
public sealed partial class BattleInterface
{
    private MatchOver? parting;

    /// <summary>Whether an ally still fights, who may win for the player's side.</summary>
    private bool HasStandingAlly => match!.Villages.Any(village => IsAlly(village) && !village.IsDefeated);

    /// <summary>Shows the last page to a player whose village has fallen, while the match goes on.</summary>
    public void ShowParting()
    {
        if (ShowsEnd) return;
        parting = new(
            hud.Page, won: false, HasStandingAlly ? "Your village has fallen" : "Defeat",
            MatchVerdict.How("", match!.Fates[match.PlaceOf(Village)]), Minutes, [.. inOrder.Select(AccountOf)], first: "Keep watching");
        if (MatchLobby.IsNeeded) parting.Advise("You are hosting this match. If you leave, it ends for everyone");
        parting.Again.Clicked += WatchOn;
        parting.Away.Clicked += () => Go(new NavigateSceneCommand(SceneRoute.Named(CampaignScenes.Map)));
    }

    private void WatchOn()
    {
        parting?.Close();
        parting = null;
    }

    /// <summary>
    /// Makes the player an onlooker after his village has fallen. Only if he gave up does the last page follow, since he wants to
    /// leave.
    /// </summary>
    private void TellOfOwnFall(VillageFate fate)
    {
        Controller.ClearSelection();
        abilities.Cancel();
        if (beckoning.OrNull() is { } arrow) arrow.Place = null;
        hud.LookOn("Your village has fallen. You can watch or leave");
        if (fate == VillageFate.GaveUp) Run(PartSoon());
    }

    private IEnumerator<Wait> PartSoon()
    {
        yield return Wait.RealSeconds(Aftermath);
        ShowParting();
    }
}
