using Battlefield.Campaign.Story;

namespace Battlefield.Hud;

/// <summary>
/// The narrator's pages behind the help button. They open where they cover nothing; while they are closed, the button tells that
/// there is something new.
/// </summary>
public sealed class CampaignNarrativeHelpView
{
    private readonly BattleHud hud;
    private readonly NarrationCard card;
    private readonly NarrativeHistory history = new();
    private string? previousCue;
    private bool available = true, unread, urgent;

    /// <param name="expanded">Whether the pages lie open from the start.</param>
    public CampaignNarrativeHelpView(BattleHud hud, bool expanded)
    {
        (this.hud, IsExpanded) = (hud, expanded);
        card = new(hud.Root);
        hud.Help.Clicked += Toggle;
        card.Close.Clicked += Collapse;
        card.Previous.Clicked += Previous;
        card.Next.Clicked += Next;
        Refresh();
    }

    public bool IsExpanded { get; private set; }

    /// <summary>What the page says at which the player reads.</summary>
    public string DisplayedCueId => history.Current?.Id ?? "";

    public void Present(NarrativeCue? cue, NarrativeLine reference, bool isAvailable)
    {
        available = isAvailable;
        IsExpanded &= available;
        var isNew = unread || cue?.Id != previousCue;
        unread = available && cue is not null && (!IsExpanded || history.CanNext) && isNew;
        (previousCue, urgent) = (cue?.Id, cue is { Urgent: true });
        if (available) history.Record(cue, reference);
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
        (unread, IsExpanded) = (false, !IsExpanded);
        Refresh();
    }

    public void Collapse()
    {
        (unread, IsExpanded) = (false, false);
        Refresh();
    }

    /// <summary>Shows the page, if there is room for it.</summary>
    public void Refresh()
    {
        hud.PresentHelp(available, unread, urgent);
        var room = IsExpanded && history.Current is not null ? hud.FindRoom(NarrationCard.Least, NarrationCard.Most) : default;
        card.Box.Owner.SetActive(room.Width > 0);
        if (room.Width <= 0 || history.Current is not { } page) return;
        card.Present(page.Title, page.Body, page.Urgent, history.Position, history.Count);
        card.Lay(room, hud.Scale);
    }
}
