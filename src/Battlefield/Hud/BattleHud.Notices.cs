namespace Battlefield.Hud;

// Short things that are said over everything else, one at a time.
public sealed partial class BattleHud
{
    /// <summary>For how long it says something short.</summary>
    public const float NoticeSeconds = 2.6f;

    /// <summary>In so many seconds one reads a word.</summary>
    private const float Reading = .3f;

    /// <summary>Real seconds after which something that had to wait is no news any more.</summary>
    private const float Stale = 8;

    private readonly Queue<(string Words, float Seconds, double Until)> waiting = [];
    private double warnsUntil;
    private string said = "";

    /// <summary>What can be read there now.</summary>
    public string Saying => notice.Showing ? said : "";

    /// <summary>Says something now, unless a warning is still being said.</summary>
    public void Tell(string english, float seconds = NoticeSeconds)
    {
        if (Clock.RealNow < warnsUntil) Report(english, seconds);
        else Show(english, seconds);
    }

    /// <summary>Says something at once that nothing else may cover.</summary>
    public void Warn(string english)
    {
        warnsUntil = Clock.RealNow + NoticeSeconds;
        Show(english, NoticeSeconds);
    }

    /// <summary>Says something as soon as there is room for it.</summary>
    public void Report(string english, float seconds = NoticeSeconds) => waiting.Enqueue((english, seconds, Clock.RealNow + Stale));

    /// <summary>Stops saying something that no longer holds.</summary>
    public void TakeBack(string english)
    {
        if (said == english) notice.Hide();
        for (var left = waiting.Count; left > 0; left--)
            if (waiting.Dequeue() is var news && news.Words != english) waiting.Enqueue(news);
    }

    /// <summary>Says nothing more of what it was told so far.</summary>
    public void Hush()
    {
        waiting.Clear();
        notice.Hide();
        onlooker.OrNull()?.Owner.SetActive(false);
    }

    /// <summary>Goes on to what waits to be said; called every frame.</summary>
    public void GoOnTelling()
    {
        while (waiting.TryPeek(out var next) && next.Until < Clock.RealNow) waiting.Dequeue();
        if (!notice.Showing && waiting.TryDequeue(out var news)) Show(news.Words, news.Seconds);
    }

    private void Show(string english, float seconds)
    {
        var top = canvas.Box.Transform.Children.Length - 1;
        notice.Get<Box>()!.Reorder(top);
        // It would cover the answers.
        Find.First<LeaveQuestion>().OrNull()?.Get<Box>()!.Reorder(top);
        notice.Show(said = english, MathF.Max(seconds, Reading * UiLocalization.Text(english).Split(' ').Length));
    }
}
