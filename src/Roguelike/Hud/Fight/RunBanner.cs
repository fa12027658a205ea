namespace Roguelike.Hud;

/// <summary>
/// Shows messages during a run, one at a time, and none while a card is being chosen. While there is a boss, they take the place of the
/// wave's plaque, since he would stand behind them.
/// </summary>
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

    /// <summary>
    /// Seconds for which messages keep clear of a boss before his wave's first foe has come, and after its last one has died, since his
    /// fall is worth seeing.
    /// </summary>
    private const float BossSeconds = 5.5f;

    private static readonly Vector2 Size = new(1000, 104);

    private readonly Box hud;
    private readonly WaveView wave;
    private readonly BoonListView boons;
    private readonly AnnouncementBanner banner;
    private double countsUntil, bossUntil;
    private bool silent;

    public RunBanner(Box hud, WaveView wave, BoonListView boons)
    {
        (this.hud, this.wave, this.boons) = (hud, wave, boons);
        banner = AnnouncementBanner.Create(hud);
        banner.Get<Box>()!.Place(Anchor.Top, Anchor.Middle, new(0, MessageY), Size);
    }

    /// <summary>Whether messages are dropped.</summary>
    public bool IsMuted
    {
        get => silent;
        set
        {
            silent = value;
            if (silent) Hide();
        }
    }

    /// <summary>Whether the map lies over the messages.</summary>
    public bool IsCovered { get; set; }

    /// <summary>Sets whether the page of a paused run is open, which covers all but the ends of a wide message.</summary>
    public bool IsBehindPause { set => banner.Owner.SetActive(!value || banner.IsSmall); }

    public bool IsPausedByHost { get; private set; }

    /// <summary>Whether there is a boss, of whom messages must keep clear.</summary>
    public bool HasBoss => Clock.RealNow < bossUntil;

    /// <summary>The party's table. On a touch screen it reaches down to the messages, which then make room.</summary>
    public CoopStatsView? Strip { get; set; }

    /// <summary>How much lower messages may begin than the other views, which hang from the top of the screen.</summary>
    private float TopOffset => hud.Parent!.Size.Y - hud.Size.Y;

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        if (wave.Foes > 0) ExpectBoss(wave.Wave);
        // The party's table may appear or get another row while a message is shown.
        Place();
        if (!banner.Showing && IsPausedByHost && !silent) ShowPause(holds: true);
    }

    /// <summary>Shows a message in place of the last one. Of several messages in one frame, only the last can be read.</summary>
    public void Tell(string message, float seconds)
    {
        countsUntil = 0;
        if (silent) return;
        banner.IsSmall = HasBoss;
        banner.Show(message, seconds);
        // This frame's refresh may be over, and the words would first be seen in the last message's place.
        Place();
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
        ExpectBoss(number);
        // He is often announced before his wave, and those words must make room for him before they are seen.
        Place();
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
        if (Strip.OrNull() is not { Showing: true, Box: var strip } || strip.Position.Y - strip.ExtraSize.Y + TopOffset >= -top) return (0, width);
        var half = hud.Size.X / 2;
        var left = strip.Position.X + strip.ExtraSize.X + gap - half;
        var right = half + boons.Box.Position.X - boons.Box.ExtraSize.X - gap;
        return left > -width / 2 ? ((left + right) / 2, MathF.Min(width, right - left)) : (0, width);
    }

    private void ExpectBoss(int number)
    {
        if (WaveManager.IsBossWave(number)) bossUntil = Clock.RealNow + BossSeconds;
    }

    private void Place()
    {
        // A message that was there before the boss makes room for him as well.
        banner.IsSmall |= HasBoss;
        var box = banner.Get<Box>()!;
        if (banner.IsSmall)
        {
            var plaque = wave.Box;
            box.Place(plaque.AnchorLow, plaque.Pivot, plaque.Position + new Vector2(0, TopOffset), plaque.ExtraSize);
            if (banner.Showing) wave.HideFor(.1f);
            return;
        }
        var (x, width) = FreeWidthAt(-MessageY - Size.Y / 2, Size.X);
        box.Place(Anchor.Top, Anchor.Middle, new(x, MessageY), Size with { X = width });
    }
}
