namespace Roguelike.Hud;

/// <summary>Makes the screen's edges and the health bar pulse like a heart at low health.</summary>
internal sealed class LowHealthRim(Box canvas)
{
    /// <summary>Seconds in which the edges fade when the hero falls. Otherwise the whole picture would brighten at once.</summary>
    private const float FadeSeconds = .7f;

    private readonly Image rim = canvas.FullScreen("LowHealth", LowHealthCue.RimSprite(), UiFactory.Blood.Faded(0));
    private float phase;

    /// <summary>Called in every frame.</summary>
    public void Refresh(PlayerController? hero, bool playing, HealthBarView bar)
    {
        // When the host leaves, a guest's hero disappears as well, and his wounds must not stay on the picture.
        var health = hero.OrNull()?.Health.OrNull()?.NormalizedHealth ?? 0;
        var hidden = health <= 0 || !playing;
        phase += Clock.RealDelta * LowHealthCue.BeatRate(health);
        phase -= MathF.Floor(phase);
        rim.Colour = rim.Colour with
        {
            A = hidden ? Smooth.Toward(rim.Colour.A, 0, Clock.RealDelta / FadeSeconds) : LowHealthCue.Edge(health, phase),
        };
        bar.Flash(!hidden && health < LowHealthCue.FlashFrom ? LowHealthCue.Beat(phase) : 0);
    }
}
