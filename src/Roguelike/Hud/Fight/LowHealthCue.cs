namespace Roguelike.Hud;

/// <summary>How the screen's edges and the heartbeat react to low health.</summary>
public static class LowHealthCue
{
    /// <summary>Share of full health below which the screen's edges turn red.</summary>
    public const float EdgeFrom = .6f;

    /// <summary>Share of full health below which the heart is heard, and the edges pulse with it.</summary>
    public const float BeatFrom = .35f;

    /// <summary>Share of full health below which the health bar flashes.</summary>
    public const float FlashFrom = .2f;

    private static Sprite? rim;

    /// <summary>Returns the number of heartbeats in a second.</summary>
    public static float BeatRate(float health) => health is >= BeatFrom or <= 0 ? 0 : 2.2f - 1.2f * (health / BeatFrom);

    /// <summary>Returns the strength of the heartbeat: a strong beat, and a weaker one right after it.</summary>
    public static float Beat(float phase) => MathF.Max(Bump(phase, 0), .6f * Bump(phase, .22f));

    /// <summary>Returns the opacity of the screen's edges. It reaches .3 when the heartbeat sets in.</summary>
    public static float Edge(float health, float phase)
    {
        if (health is <= 0 or >= EdgeFrom) return 0;
        if (health >= BeatFrom) return (EdgeFrom - health) * .3f / .25f;
        var need = 1 - health / BeatFrom;
        return MathF.Min(.95f, .3f + .25f * need + (.25f + .2f * need) * Beat(phase));
    }

    /// <summary>Returns a picture that is clear in the middle and solid toward the corners.</summary>
    public static Sprite RimSprite()
    {
        if (rim is not null) return rim;
        const int width = 128, height = 72;
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            float u = 2 * (i % width + .5f) / width - 1, v = 2 * (i / width + .5f) / height - 1;
            var alpha = (byte)(255 * Smooth.Ease((MathF.Sqrt(u * u + v * v) - .55f) / .65f));
            // Pictures of the interface have their colours multiplied by their opacity.
            pixels.AsSpan(i * 4, 4).Fill(alpha);
        }
        return rim = new(new Texture(width, height, pixels, name: "LowHealthRim") { Repeats = false, Mipmaps = false });
    }

    /// <summary>Returns how near a phase is to a peak: 1 at the peak, 0 away from it. Phases run from 0 to 1 and round again.</summary>
    private static float Bump(float phase, float peak)
    {
        var distance = phase - peak + .5f;
        distance -= MathF.Floor(distance) + .5f;
        return MathF.Exp(-distance * distance / .005f);
    }
}
