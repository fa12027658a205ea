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

    private readonly List<(string Words, float Seconds, double Until)> waiting = [];

    /// <summary>Real time until which a warning or an answer stays, and whether it is a warning.</summary>
    private double keptUntil;
    private bool isWarning;
    private string lastNotice = "";

    /// <summary>The notice that can be read now; empty if there is none.</summary>
    public string CurrentNotice => notice.Showing ? lastNotice : "";

    /// <summary>Shows a notice now, or later if a warning or an answer is still there.</summary>
    public void Tell(string english, float seconds = NoticeSeconds)
    {
        if (Clock.RealNow < keptUntil) Report(english, seconds);
        else Show(english, seconds);
    }

    /// <summary>Shows a warning at once. Other notices can't replace it until it has been read.</summary>
    public void Warn(string english) => Keep(english, NoticeSeconds, warns: true);

    /// <summary>
    /// Shows at once what the player must know about something that he has just pressed. A warning that he hasn't read yet comes back after
    /// it.
    /// </summary>
    public void Answer(string english, float seconds = NoticeSeconds)
    {
        if (isWarning && notice.Showing && Clock.RealNow < keptUntil) ReportNext(lastNotice);
        Keep(english, seconds, warns: false);
    }

    /// <summary>Shows a notice as soon as there is room for it.</summary>
    public void Report(string english, float seconds = NoticeSeconds) => waiting.Add((english, seconds, Clock.RealNow + StaleSeconds));

    /// <summary>Shows a notice as soon as there is room for it, before all others that wait.</summary>
    public void ReportNext(string english) => waiting.Insert(0, (english, NoticeSeconds, Clock.RealNow + StaleSeconds));

    /// <summary>Removes a notice that is no longer true.</summary>
    public void RemoveNotice(string english)
    {
        if (lastNotice == english) notice.Hide();
        waiting.RemoveAll(news => news.Words == english);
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
        waiting.RemoveAll(static news => news.Until < Clock.RealNow);
        if (notice.Showing || waiting.Count == 0) return;
        var next = waiting[0];
        waiting.RemoveAt(0);
        Show(next.Words, next.Seconds);
    }

    private void Keep(string english, float seconds, bool warns)
    {
        (keptUntil, isWarning) = (Clock.RealNow + NoticeSeconds, warns);
        Show(english, seconds);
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
