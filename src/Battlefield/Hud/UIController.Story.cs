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
        Controller.SelectedEntityChanged += MakeRoom;
    }

    /// <summary>The page steps aside once for what was chosen, and then stays, however the view moves.</summary>
    private void MakeRoom(EntitySelectionTarget? chosen)
    {
        hud.Subject = chosen != null ? Sight.RingOnScreen(chosen.Transform.Position) : null;
        help!.Refresh();
    }
}
