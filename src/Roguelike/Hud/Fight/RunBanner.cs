using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>Shows messages during a run, one at a time, and none while a card is being chosen.</summary>
internal sealed class RunBanner
{
    /// <summary>From the screen's upper edge down to the middle of a message.</summary>
    private const float MessageY = -355;

    /// <summary>Seconds for which a wave is announced.</summary>
    private const float WaveSeconds = 2;

    /// <summary>Seconds for which each number of the countdown is shown, unless the next one replaces it.</summary>
    private const float CountSeconds = 1.5f;

    /// <summary>Seconds for which a message stays that has no end of its own.</summary>
    private const float UntilReplaced = 3600;

    private static readonly Vector2 Size = new(1000, 104);

    private readonly Box hud;
    private readonly WaveView wave;
    private readonly BoonListView boons;
    private readonly AnnouncementBanner banner;
    private News.SideHint? currentHint;
    private string? shownSide;
    private double countsUntil, hintUntil;
    private bool silent;

    public RunBanner(Box hud, WaveView wave, BoonListView boons)
    {
        (this.hud, this.wave, this.boons) = (hud, wave, boons);
        banner = AnnouncementBanner.Create(hud);
        banner.Get<Box>()!.Place(Top, Centre, new(0, MessageY), Size);
    }

    /// <summary>Whether messages are dropped.</summary>
    public bool IsMuted
    {
        get => silent;
        set
        {
            silent = value;
            if (silent) banner.Hide();
        }
    }

    public bool IsPausedByHost { get; private set; }

    /// <summary>The party's table. On a touch screen it reaches down to the messages, which then make room.</summary>
    public CoopStatsView? Strip { get; set; }

    /// <summary>Shows for a while where something is. The message changes as the player turns.</summary>
    public void Point(News.SideHint hint)
    {
        if (hint.FindSide() is null) return;
        (currentHint, shownSide, hintUntil) = (hint, null, Clock.RealNow + hint.Seconds);
        Refresh();
    }

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        // The party's table may appear or get another row while a message is shown.
        if (banner.Showing) FitWidth(banner.Get<Box>()!);
        else if (IsPausedByHost && !silent) ShowPause(holds: true);
        if (currentHint is not { } hint) return;
        var newSide = Clock.RealNow < hintUntil ? hint.FindSide() : null;
        if (newSide == shownSide) return;
        shownSide = newSide;
        if (newSide is null) Hide();
        else Tell($"{hint.Intro} {newSide}", (float)(hintUntil - Clock.RealNow));
        currentHint = newSide is null ? null : hint;
    }

    /// <summary>Shows a message in place of the last one. Of several messages in one frame, only the last can be read.</summary>
    public void Tell(string message, float seconds)
    {
        (countsUntil, currentHint) = (0, null);
        if (!silent) banner.Show(message, seconds);
    }

    /// <summary>
    /// Shows that the host has paused the game, for as long as he does. Other messages, or a choice of cards, only interrupt that.
    /// </summary>
    public void ShowPause(bool holds)
    {
        IsPausedByHost = holds;
        Tell(holds ? "Paused by host" : "Resumed", holds ? UntilReplaced : 1.5f);
    }

    public void CountDown(int seconds)
    {
        Tell($"Next wave in {seconds}...", CountSeconds);
        countsUntil = Clock.RealNow + CountSeconds;
    }

    /// <summary>Announces a wave. This only replaces the countdown, since any other message matters more.</summary>
    public void ShowWave(int number)
    {
        var counting = countsUntil > Clock.RealNow;
        countsUntil = 0;
        if (silent || banner.Showing && !counting) return;
        Tell($"Wave {number}", WaveSeconds);
        wave.HideFor(WaveSeconds);
    }

    public void Hide() => banner.Hide();

    /// <summary>
    /// Returns the place and width of the room for a message at a distance from the upper edge: in the middle, or between the party's
    /// table and the boons.
    /// </summary>
    public (float X, float Width) FreeWidthAt(float top, float width)
    {
        const float gap = 16;
        // The table hangs from the top of the screen, while messages may begin lower.
        var hudOffset = hud.Parent!.Size.Y - hud.Size.Y;
        if (Strip.OrNull() is not { Showing: true, Box: var strip } || strip.Position.Y - strip.ExtraSize.Y + hudOffset >= -top) return (0, width);
        var half = hud.Size.X / 2;
        var left = strip.Position.X + strip.ExtraSize.X + gap - half;
        var right = half + boons.Box.Position.X - boons.Box.ExtraSize.X - gap;
        return left > -width / 2 ? ((left + right) / 2, MathF.Min(width, right - left)) : (0, width);
    }

    private void FitWidth(Box box)
    {
        var (x, width) = FreeWidthAt(-MessageY - Size.Y / 2, Size.X);
        (box.Position, box.ExtraSize) = (new(x, MessageY), Size with { X = width });
    }
}
