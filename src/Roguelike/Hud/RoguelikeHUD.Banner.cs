namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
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
        if (banner != null && !rewardPanel.Owner.ActiveSelf) banner.Show(message, seconds);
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
