using Battlefield.Campaign.Story;
using Battlefield.Forces;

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
        hud.Subject = null;
        if (chosen != null)
        {
            var half = new Vector2(130, 95) * MathF.Min(Screen.Width, Screen.Height) / 1080;
            var seen = Controller.View.Camera.WorldToScreen(chosen.Transform.Position);
            Vector2 at = new(seen.X, seen.Y);
            hud.Subject = (at - half, at + half);
        }
        help!.Refresh();
    }
}
