namespace Roguelike.Hud;

/// <summary>The screen's rim and the health bar beat like a heart when little health is left.</summary>
internal sealed class LowHealthRim(Box canvas)
{
    /// <summary>So many seconds it takes to go when he falls: else the whole picture would brighten at one blow.</summary>
    private const float Fades = .7f;

    private readonly Image rim = canvas.FullScreen("LowHealth", LowHealthCue.RimSprite(), UiFactory.Blood.Faded(0));
    private float phase;

    /// <summary>Every frame.</summary>
    public void Refresh(PlayerController? hero, bool playing, HealthBarView bar)
    {
        // With the host a guest's hero goes, too, and his wounds mustn't stay on the picture.
        var health = hero.OrNull()?.Health.OrNull()?.NormalizedHealth ?? 0;
        var off = health <= 0 || !playing;
        phase += Clock.RealDelta * LowHealthCue.BeatRate(health);
        phase -= MathF.Floor(phase);
        rim.Colour = rim.Colour with
        {
            A = off ? Smooth.Toward(rim.Colour.A, 0, Clock.RealDelta / Fades) : LowHealthCue.Edge(health, phase),
        };
        bar.Flash(!off && health < LowHealthCue.FlashFrom ? LowHealthCue.Beat(phase) : 0);
    }
}
