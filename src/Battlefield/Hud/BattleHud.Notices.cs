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

    private readonly Queue<(string Words, float Seconds, double Until)> waiting = [];
    private double warnsUntil;
    private string lastNotice = "";

    /// <summary>The notice that can be read now; empty if there is none.</summary>
    public string CurrentNotice => notice.Showing ? lastNotice : "";

    /// <summary>Shows a notice now, or later if a warning is still there.</summary>
    public void Tell(string english, float seconds = NoticeSeconds)
    {
        if (Clock.RealNow < warnsUntil) Report(english, seconds);
        else Show(english, seconds);
    }

    /// <summary>Shows a warning at once. Other notices can't replace it until it has been read.</summary>
    public void Warn(string english)
    {
        warnsUntil = Clock.RealNow + NoticeSeconds;
        Show(english, NoticeSeconds);
    }

    /// <summary>Shows a notice as soon as there is room for it.</summary>
    public void Report(string english, float seconds = NoticeSeconds) => waiting.Enqueue((english, seconds, Clock.RealNow + StaleSeconds));

    /// <summary>Removes a notice that is no longer true. Returns whether it was still waiting, so that nobody has read it.</summary>
    public bool RemoveNotice(string english)
    {
        if (lastNotice == english) notice.Hide();
        var before = waiting.Count;
        for (var remaining = before; remaining > 0; remaining--)
            if (waiting.Dequeue() is var news && news.Words != english) waiting.Enqueue(news);
        return waiting.Count < before;
    }

    /// <summary>Removes all notices, including those that wait.</summary>
    public void ClearNotices()
    {
        waiting.Clear();
        notice.Hide();
        onlookerNotice.OrNull()?.Owner.SetActive(false);
    }

    /// <summary>Shows the next notice that waits, if there is room. Called in every frame.</summary>
    public void UpdateNotices()
    {
        while (waiting.TryPeek(out var next) && next.Until < Clock.RealNow) waiting.Dequeue();
        if (!notice.Showing && waiting.TryDequeue(out var news)) Show(news.Words, news.Seconds);
    }

    private void Show(string english, float seconds)
    {
        var top = canvas.Box.Transform.Children.Length - 1;
        notice.Get<Box>()!.Reorder(top);
        // The notice would cover the answers of an open question.
        Find.First<LeaveQuestion>().OrNull()?.Get<Box>()!.Reorder(top);
        notice.Show(lastNotice = english, MathF.Max(seconds, SecondsPerWord * UiLocalization.Text(english).Split(' ').Length));
    }
}
