using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.View;

namespace Battlefield.Hud;

// What the narrator has to say, where a battle has one.
public sealed partial class UIController
{
    private CampaignNarrativeHelpView? help;

    /// <summary>Whether his words can be read without asking for them; scenes set it.</summary>
    public bool HelpStartsExpanded { get; set; }

    private void BindStory()
    {
        if (Get<CampaignNarrativePresenter>() is not { } narrator) return;
        help = new(hud, HelpStartsExpanded);
        narrator.Looked += help.Present;
        Controller.SelectedEntityChanged += chosen => MakeRoom(chosen != null ? chosen.Transform.Position : null);
        Controller.View.Shown += place => MakeRoom(place);
    }

    /// <summary>The page steps aside once for what was chosen or asked for, and then stays, however the view moves.</summary>
    private void MakeRoom(Vector3? subject)
    {
        hud.Subject = subject is { } place ? Sight.RingOnScreen(place) : null;
        help!.Refresh();
    }
}
