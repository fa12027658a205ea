using Battlefield.Campaign.Story;

namespace Battlefield.Hud;

/// <summary>
/// Shows the narrator's pages where they cover nothing. The help button opens and closes them, and marks new pages. For beginners they
/// are open from the start.
/// </summary>
public sealed class CampaignNarrativeHelpView
{
    private readonly BattleHud hud;
    private readonly NarrationCard card;
    private readonly NarrativeHistory history = new();
    private string? lastCueId;
    private bool available = true, unread, urgent;

    /// <param name="expanded">Whether the page is open from the start.</param>
    public CampaignNarrativeHelpView(BattleHud hud, bool expanded)
    {
        (this.hud, card, IsExpanded) = (hud, hud.Narration, expanded);
        hud.Help.Clicked += () =>
        {
            Toggle();
            // It now does the opposite, and the second of two quick presses would undo the first.
            hud.Help.ChangeMeaning();
        };
        card.Close.Clicked += () =>
        {
            Collapse();
            // The second of two quick presses would reach the land behind the page, and clear the selection.
            NewPage.Open(isKnown: true);
        };
        card.Previous.Clicked += Previous;
        card.Next.Clicked += Next;
        Refresh();
    }

    /// <summary>Raised before the page opens, so that the interface can find out what the page may not cover.</summary>
    public event Action? Opening;

    public bool IsExpanded { get; private set; }

    /// <summary>Whether the page can be read now: it is open, and there is room for it.</summary>
    public bool IsShown => card.Box.Owner.ActiveSelf;

    /// <summary>Whether the page stays hidden, since the view isn't yet where the player will read it.</summary>
    public bool IsSuspended { get; set; }

    public void Present(NarrativeCue? cue, NarrativeLine advice, bool isAvailable)
    {
        available = isAvailable;
        IsExpanded &= available;
        var isNew = unread || cue?.Id != lastCueId;
        unread = available && cue is not null && (!IsExpanded || history.CanNext) && isNew;
        (lastCueId, urgent) = (cue?.Id, cue is { Urgent: true });
        if (available) history.Record(cue, advice);
        Refresh();
    }

    public void Previous()
    {
        history.Previous();
        Refresh();
    }

    public void Next()
    {
        history.Next();
        unread &= history.CanNext;
        Refresh();
    }

    public void Toggle()
    {
        if (!available) return;
        // An open page is hidden while the camera is on its way, and while the player aims.
        (unread, IsExpanded) = (false, IsSuspended || hud.IsAiming || !IsExpanded);
        Refresh();
    }

    public void Collapse()
    {
        (unread, IsExpanded) = (false, false);
        Refresh();
    }

    /// <summary>Updates the help button, and shows the page if it is open and there is room for it.</summary>
    public void Refresh()
    {
        hud.ShowHelp(available, unread, urgent);
        ReadingArea.Area room = default;
        if (IsExpanded && !IsSuspended && history.Current is { } page)
        {
            if (!IsShown) Opening?.Invoke();
            card.Present(page.Title, page.Body, page.Urgent, history.Position, history.Count);
            room = hud.FindNarrationArea();
        }
        card.Box.Owner.SetActive(room.Width > 0);
        if (IsShown) card.Lay(room, hud.Scale);
    }
}
