using Battlefield.Campaign.Story;

namespace Battlefield.Hud;

/// <summary>
/// Shows the narrator's pages where they cover nothing, once the player presses the help button, which also marks new pages. For
/// beginners every lesson opens by itself, and closes when they turn to the land or have had time to read it, so that it doesn't hide
/// the battle it is about.
/// </summary>
public sealed class CampaignNarrativeHelpView
{
    /// <summary>Least seconds for which a page that opened by itself stays, since no player has read it sooner.</summary>
    private const float MinOpenSeconds = 2;

    private readonly BattleHud hud;
    private readonly NarrationCard card;
    private readonly NarrativeHistory history = new();
    private readonly HashSet<NarrativeBeat> learned = [];
    private string? lastCueId;
    private bool available = true, unread, urgent;

    /// <summary>Whether lessons open by themselves. That ends when the player opens or closes the page himself.</summary>
    private bool opensLessons;

    /// <summary>Real time since which the current page can be read.</summary>
    private double pageShownAt;

    /// <param name="expanded">Whether the page is open from the start, and lessons open by themselves.</param>
    public CampaignNarrativeHelpView(BattleHud hud, bool expanded)
    {
        (this.hud, card, IsExpanded, opensLessons, pageShownAt) = (hud, hud.Narration, expanded, expanded, Clock.RealNow);
        hud.Help.Clicked += Toggle;
        card.Close.Clicked += Collapse;
        card.Previous.Clicked += Previous;
        card.Next.Clicked += Next;
        Refresh();
    }

    /// <summary>Raised before the page opens, so that the interface can find out what the page may not cover.</summary>
    public event Action? Opening;

    public bool IsExpanded { get; private set; }

    /// <summary>Whether the page can be read now: it is open, and there is room for it.</summary>
    public bool IsShown => card.Box.Owner.ActiveSelf;

    /// <summary>Whether the page stays hidden until <see cref="Resume"/> is called or the player presses the help button.</summary>
    public bool IsSuspended { get; set; }

    public void Present(NarrativeCue? cue, NarrativeLine advice, bool isAvailable)
    {
        available = isAvailable;
        IsExpanded &= available;
        if (opensLessons) UpdateLesson(cue);
        var isNew = unread || cue?.Id != lastCueId;
        unread = available && cue is not null && (!IsExpanded || history.CanNext) && isNew;
        (lastCueId, urgent) = (cue?.Id, cue is { Urgent: true });
        if (available) history.Record(cue, advice);
        Refresh();
    }

    public void Previous()
    {
        history.Previous();
        pageShownAt = Clock.RealNow;
        Refresh();
    }

    public void Next()
    {
        history.Next();
        unread &= history.CanNext;
        pageShownAt = Clock.RealNow;
        Refresh();
    }

    public void Toggle()
    {
        if (!available) return;
        // A player who presses the marked button wants to read the news.
        if (unread) history.ShowNewest();
        // An open page is hidden while the player aims.
        (unread, IsExpanded, opensLessons) = (false, IsSuspended || hud.IsAiming || !IsExpanded, false);
        IsSuspended = false;
        Refresh();
    }

    public void Collapse()
    {
        (unread, IsExpanded, opensLessons) = (false, false, false);
        Refresh();
    }

    /// <summary>Shows a page that was suspended.</summary>
    public void Resume()
    {
        if (!IsSuspended) return;
        (IsSuspended, pageShownAt) = (false, Clock.RealNow);
        Refresh();
    }

    /// <summary>Called when the player turns to the land. Closes a page that opened by itself, unless it has only just come.</summary>
    public void CloseSeenLesson()
    {
        if (!IsSuspended && Clock.RealNow - pageShownAt >= MinOpenSeconds) CloseLesson();
    }

    /// <summary>Called when the player does by himself what a lesson would teach, so that it is no longer needed.</summary>
    public void MarkLearned(NarrativeBeat lesson)
    {
        learned.Add(lesson);
        CloseLesson();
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

    private void UpdateLesson(NarrativeCue? cue)
    {
        if (available && cue is { Priority: 0 } && learned.Add(cue.Beat))
        {
            history.ShowNewest();
            (IsExpanded, pageShownAt) = (true, Clock.RealNow);
        }
        else if (Clock.RealNow - pageShownAt >= CampaignNarrativeDirector.ReadingSeconds) IsExpanded = false;
    }

    private void CloseLesson()
    {
        if (!opensLessons || !IsExpanded) return;
        IsExpanded = false;
        Refresh();
    }
}
