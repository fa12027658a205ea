using Battlefield.Campaign.Story;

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
    }
}
