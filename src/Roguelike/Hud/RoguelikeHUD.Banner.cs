namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private const float BannerHeight = -355;

    private static readonly Vector2 BannerSize = new(1000, 104);

    private AnnouncementBanner? banner;
    private float countdownUntil;

    private void Hear(News news)
    {
        switch (news)
        {
            case News.Line line: Announce(line.Text, line.Seconds); break;
            case News.Countdown countdown: AnnounceCountdown(countdown.Seconds); break;
            case News.HostWave wave: ShowHostWave(wave.Number); break;
            case News.DeedEarned deed: deedQueue.Enqueue((deed.Deed, deed.Level, deed.Valor)); break;
        }
    }

    private void AnnounceCountdown(int seconds)
    {
        Announce($"Next wave in {seconds}...", 1.5f);
        countdownUntil = Clock.RealNow + 1.5f;
    }

    private void ShowHostWave(int wave)
    {
        if (waveText == null) return;
        shownWave = wave;
        LocalizedText.Set(waveText, $"WAVE {wave}");
        AnnounceWave(wave);
    }

    /// <summary>Shows a message to this player, unless he is choosing a card.</summary>
    private void Announce(string message, float seconds)
    {
        countdownUntil = 0;
        if (banner == null || rewardPanel.Owner.ActiveSelf) return;
        FitBannerBesideStrip(banner.Get<Box>()!);
        banner.Show(message, seconds);
    }

    /// <summary>On glass the party's strip reaches down to where messages stand, and they make room.</summary>
    private void FitBannerBesideStrip(Box box)
    {
        const float gap = 16;
        var (x, width) = (0f, BannerSize.X);
        if (Touch && coopStrip.OrNull() is { Showing: true } strip && strip.Box.Position.Y - strip.Box.Extra.Y < BannerHeight + BannerSize.Y / 2)
        {
            var half = hudRoot.Size.X / 2;
            var left = strip.Box.Position.X + strip.Box.Extra.X + gap - half;
            var right = half + boonPanel.Box.Position.X - boonPanel.Box.Extra.X - gap;
            if (left > -width / 2) (x, width) = ((left + right) / 2, MathF.Min(width, right - left));
        }
        (box.Position, box.Extra) = (new(x, BannerHeight), BannerSize with { X = width });
    }

    private void AnnounceWave(int wave)
    {
        var counting = countdownUntil > Clock.RealNow;
        countdownUntil = 0;
        if (banner == null || banner.Showing && !counting || rewardPanel.Owner.ActiveSelf) return;
        Announce($"Wave {wave}", 2);
        plaqueHiddenUntil = Clock.RealNow + 2;
    }
}
