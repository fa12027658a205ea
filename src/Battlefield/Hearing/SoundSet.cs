using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Hearing;

/// <summary>The takes of one sound, and what the last moments asked of it.</summary>
/// <param name="many">Stands for a whole rank when so many ask at once that single ones would only blur.</param>
public sealed class SoundSet(SoundEffectKind kind, Limit limit, SoundClip[] takes, SoundSet? many = null)
{
    /// <summary>From so many within a tenth of a second on, the rank speaks.</summary>
    private const float Rank = 5;

    // In the order of their last use.
    private readonly SoundClip[] order = [.. takes];
    private float recent;
    private double asked, heard = -60;

    public SoundEffectKind Kind => kind;

    public Limit Limit => limit;

    /// <summary>How near the nearest of this frame's wishes lies to what the camera looks at.</summary>
    public float Nearest { get; private set; }

    /// <summary>True for the first wish of a frame.</summary>
    public bool Ask(double now, float distance)
    {
        var isFirst = asked < now || recent == 0;
        Nearest = isFirst ? distance : MathF.Min(Nearest, distance);
        recent = 1 + recent * MathF.Exp((float)(asked - now) / 0.1f);
        asked = now;
        return isFirst;
    }

    /// <summary>Seconds since it was last heard, and never more than five.</summary>
    public float Rarity(double now) => MathF.Min((float)(now - heard), 5);

    /// <summary>Every take is as likely as the next, but none comes back before half of the others were heard.</summary>
    public SoundClip Next(Dice dice, double now)
    {
        heard = now;
        if (many != null && recent >= Rank) return many.Next(dice, now);
        var at = dice.Below((order.Length + 1) / 2);
        var clip = order[at];
        order.AsSpan(at + 1).CopyTo(order.AsSpan(at));
        return order[^1] = clip;
    }
}
