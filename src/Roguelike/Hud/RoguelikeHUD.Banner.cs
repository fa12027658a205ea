namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private AnnouncementBanner? banner;
    private float countdownUntil;

    /// <summary>Shows a message to this player, unless he is choosing a card.</summary>
    public void AnnounceNetwork(string message, float seconds) => Announce(message, seconds);

    public void AnnounceCountdown(int seconds)
    {
        Announce($"Next wave in {seconds}...", 1.5f);
        countdownUntil = Clock.RealNow + 1.5f;
    }

    /// <summary>On a client: the wave that the host has begun.</summary>
    public void ShowNetworkWave(int wave)
    {
        if (waveText == null) return;
        shownWave = wave;
        LocalizedText.Set(waveText, $"WAVE {wave}");
        AnnounceWave(wave);
    }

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
