namespace Battlefield.Hud;

// Short notices over everything else, one at a time.
public sealed partial class BattleHud
{
    /// <summary>Seconds for which a short notice stays.</summary>
    public const float NoticeSeconds = 2.6f;

    /// <summary>Seconds that it takes to read a word.</summary>
    private const float SecondsPerWord = .3f;

    /// <summary>Real seconds after which a notice that had to wait is out of date.</summary>
    private const float StaleSeconds = 8;

    private readonly List<Notice> waiting = [];
    private Notice lastNotice = new("", 0, 0);

    /// <summary>Real time at which the player has read the last notice.</summary>
    private double readAt;

    /// <summary>The notice that can be read now; empty if there is none.</summary>
    public string CurrentNotice => notice.Showing ? lastNotice.Words : "";

    /// <summary>Whether the player can't have read the notice on the screen yet.</summary>
    private bool IsBeingRead => notice.Showing && Clock.RealNow < readAt;

    /// <summary>Whether the player can't have read a notice yet that waits or is shown now.</summary>
    public bool IsUnread(string english) =>
        lastNotice.Words == english && IsBeingRead || waiting.Exists(one => one.Words == english);

    /// <summary>Shows news as soon as all earlier notices have been read.</summary>
    public void Tell(string english, float seconds = NoticeSeconds) =>
        waiting.Add(new(english, seconds, Clock.RealNow + StaleSeconds));

    /// <summary>
    /// Shows at once what the player must know about something that he has just pressed. News that he can't have read by then is shown
    /// again afterwards.
    /// </summary>
    public void Answer(string english, float seconds = NoticeSeconds)
    {
        if (IsBeingRead && !lastNotice.IsAnswer)
            waiting.Insert(0, lastNotice with { Until = Clock.RealNow + StaleSeconds });
        Show(new(english, seconds, 0) { IsAnswer = true });
    }

    /// <summary>Removes the last answer, since the player has done something else.</summary>
    public void RemoveAnswer() => Remove(static one => one.IsAnswer);

    /// <summary>Removes a notice that is no longer true.</summary>
    public void RemoveNotice(string english) => Remove(one => one.Words == english);

    /// <summary>Removes all notices, including those that wait.</summary>
    public void ClearNotices()
    {
        Remove(static _ => true);
        onlookerNotice.OrNull()?.Owner.SetActive(false);
    }

    /// <summary>Shows the next notice that waits, if there is room. Called in every frame.</summary>
    public void UpdateNotices()
    {
        waiting.RemoveAll(static one => one.Until < Clock.RealNow);
        if (notice.Showing || waiting.Count == 0) return;
        Show(waiting[0]);
        waiting.RemoveAt(0);
    }

    private void Remove(Predicate<Notice> isOver)
    {
        if (isOver(lastNotice)) notice.Hide();
        waiting.RemoveAll(isOver);
    }

    private void Show(Notice next)
    {
        lastNotice = next;
        var top = canvas.Box.Transform.Children.Length - 1;
        notice.Get<Box>()!.Reorder(top);
        // The notice would cover the answers of an open question.
        Find.First<LeaveQuestion>().OrNull()?.Get<Box>()!.Reorder(top);
        var readingSeconds = SecondsPerWord * UiLocalization.Text(next.Words).Split(' ').Length;
        readAt = Clock.RealNow + readingSeconds;
        notice.Show(next.Words, MathF.Max(next.Seconds, readingSeconds));
    }

    /// <param name="Until">Real time at which it is out of date if it still waits.</param>
    private readonly record struct Notice(string Words, float Seconds, double Until)
    {
        /// <summary>Whether it answers something that the player has pressed.</summary>
        public bool IsAnswer { get; init; }
    }
}
