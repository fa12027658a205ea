using Battlefield.Campaign.Story;

namespace Battlefield.Hud;

/// <summary>
/// The narrator's pages behind the help button. They open where they cover nothing; while they are closed, the button tells that
/// there is something new. To beginners he hands every lesson by himself, and takes it back once they turn to the land or had the time
/// to read: what is told about the battle must not hide it.
/// </summary>
public sealed class CampaignNarrativeHelpView
{
    /// <summary>Seconds in which nobody has read anything yet.</summary>
    private const float Glance = 2;

    private readonly BattleHud hud;
    private readonly NarrationCard card;
    private readonly NarrativeHistory history = new();
    private readonly HashSet<NarrativeBeat> learned = [];
    private string? previousCue;
    private bool available = true, unread, urgent, hands;
    private double handedAt;

    /// <param name="expanded">Whether the pages lie open from the start.</param>
    public CampaignNarrativeHelpView(BattleHud hud, bool expanded)
    {
        (this.hud, card, IsExpanded, hands, handedAt) = (hud, hud.Narration, expanded, expanded, Clock.RealNow);
        hud.Help.Clicked += Toggle;
        card.Close.Clicked += Collapse;
        card.Previous.Clicked += Previous;
        card.Next.Clicked += Next;
        Refresh();
    }

    /// <summary>Told before the page opens, when it must be known what it may not cover.</summary>
    public event Action? Opening;

    public bool IsExpanded { get; private set; }

    /// <summary>Whether it can be read now: open, and with room for it.</summary>
    public bool IsShown => card.Box.Owner.ActiveSelf;

    /// <summary>Whether the page stays away because something else is being shown.</summary>
    public bool Waits { get; set; }

    public void Present(NarrativeCue? cue, NarrativeLine reference, bool isAvailable)
    {
        available = isAvailable;
        IsExpanded &= available;
        if (hands) HandOrTakeBack(cue);
        var isNew = unread || cue?.Id != previousCue;
        unread = available && cue is not null && (!IsExpanded || history.CanNext) && isNew;
        (previousCue, urgent) = (cue?.Id, cue is { Urgent: true });
        if (available) history.Record(cue, reference);
        Refresh();
    }

    public void Previous()
    {
        history.Previous();
        handedAt = Clock.RealNow;
        Refresh();
    }

    public void Next()
    {
        history.Next();
        unread &= history.CanNext;
        handedAt = Clock.RealNow;
        Refresh();
    }

    public void Toggle()
    {
        if (!available) return;
        // Whoever asks because of the mark wants to read what it stands for.
        if (unread) history.ToNewest();
        (unread, IsExpanded, hands) = (false, !IsExpanded, false);
        Refresh();
    }

    public void Collapse()
    {
        (unread, IsExpanded, hands) = (false, false, false);
        Refresh();
    }

    /// <summary>The player turns to the land: a page that he didn't ask for goes, unless it has only just come.</summary>
    public void StepAside()
    {
        if (Clock.RealNow - handedAt >= Glance) TakeBack();
    }

    /// <summary>The player does by himself what a lesson would tell him.</summary>
    public void Learn(NarrativeBeat lesson)
    {
        learned.Add(lesson);
        TakeBack();
    }

    /// <summary>Shows the page, if there is room for it.</summary>
    public void Refresh()
    {
        hud.PresentHelp(available, unread, urgent);
        ReadingArea.Area room = default;
        if (IsExpanded && !Waits && history.Current is { } page)
        {
            if (!IsShown) Opening?.Invoke();
            card.Present(page.Title, page.Body, page.Urgent, history.Position, history.Count);
            room = hud.FindRoom();
        }
        card.Box.Owner.SetActive(room.Width > 0);
        if (IsShown) card.Lay(room, hud.Scale);
    }

    private void HandOrTakeBack(NarrativeCue? cue)
    {
        if (available && cue is { Priority: 0 } && learned.Add(cue.Beat))
        {
            history.ToNewest();
            (IsExpanded, handedAt) = (true, Clock.RealNow);
        }
        else if (Clock.RealNow - handedAt >= CampaignNarrativeDirector.ReadingSeconds) IsExpanded = false;
    }

    private void TakeBack()
    {
        if (!hands || !IsExpanded) return;
        IsExpanded = false;
        Refresh();
    }
}
