using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;

namespace Battlefield.Hud;

// The narrator's texts, in battles that have them.
public sealed partial class BattleInterface
{
    private Vector3? shownPlace;
    private CampaignNarrativeHelpView? help;

    /// <summary>Whether the narrator asks a beginner to choose a ruin.</summary>
    private bool asksForRuin;

    /// <summary>Whether the narrator's page is open from the start. Scenes set it.</summary>
    public bool HelpStartsExpanded { get; set; }

    private void BindStory()
    {
        if (Get<CampaignNarrativePresenter>() is not { } narrator) return;
        help = new(hud, HelpStartsExpanded);
        // The page has no room while the player aims, so the button would seem dead.
        hud.Help.Clicked += () =>
        {
            if (abilities.IsTargeting) abilities.Cancel();
        };
        narrator.Updated += help.Present;
        help.Opening += CollectNarrationSubjects;
        Commander.SelectedEntityChanged += chosen => MoveNarrationFrom(chosen.OrNull()?.Transform.Position);
        Commander.View.Shown += place => MoveNarrationFrom(place);
        if (!HelpStartsExpanded) return;
        narrator.Updated += (cue, _, _) => asksForRuin = cue?.Beat is NarrativeBeat.Arrival or NarrativeBeat.SelectTower;
        if (Commander.View.Get<OpeningView>().OrNull() is not { } first) return;
        // What the page must keep clear of is only known when the camera has arrived.
        help.IsSuspended = true;
        first.Ended += () =>
        {
            help.IsSuspended = false;
            if (IsActiveAndEnabled && !hasEnded) MoveNarrationFrom(shownPlace);
        };
    }

    /// <summary>Moves the narrator's page away from a place that was selected or shown. Then the page stays, however the view moves.</summary>
    private void MoveNarrationFrom(Vector3? place)
    {
        shownPlace = place;
        CollectNarrationSubjects();
        help!.Refresh();
    }

    /// <summary>
    /// Collects what the narrator's page may not cover: the place that the player has turned to, or else the ruin to rebuild next, then
    /// his village and the other towers, of which nearly every page speaks.
    /// </summary>
    private void CollectNarrationSubjects()
    {
        if (Village.OrNull() is not { } ownVillage) return;
        var home = ownVillage.Transform.Position;
        Vector3[] first = [shownPlace ?? Tower.FindNearestRuin(ownVillage).OrNull()?.Transform.Position ?? home, home];
        var others = Find.All<Tower>().Select(static tower => tower.Transform.Position).Except(first).OrderBy(place => Vector3.Distance(place, home));
        var seen = first.Distinct().Select(ScreenSize.RingOnScreen)
            .Concat(others.Select(static place => ScreenSize.OnScreen(place, ScreenSize.Footprint)));
        hud.MustShowFirst = shownPlace is not null || HelpStartsExpanded;
        hud.NarrationSubjects = [.. seen.OfType<(Vector2, Vector2)>()];
    }
}
