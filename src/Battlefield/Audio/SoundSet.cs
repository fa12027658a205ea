using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>The takes of one sound, and how often it was asked for just now.</summary>
/// <param name="rankSound">Sound of a whole rank, which is played when so many ask at once that single sounds would only blur.</param>
public sealed class SoundSet(SoundEffectKind kind, Limit limit, SoundClip[] takes, SoundSet? rankSound = null)
{
    /// <summary>Number of requests within <see cref="RecentSeconds"/> from which the rank's sound is played.</summary>
    private const float Rank = 5;

    /// <summary>Seconds in which earlier requests lose most of their weight.</summary>
    private const float RecentSeconds = 0.1f;

    // The takes in the order of their last use.
    private readonly SoundClip[] order = [.. takes];
    private float recentRequests;
    private double requestedAt, playedAt = -60;
    private int playedNow;

    public SoundEffectKind Kind => kind;

    public Limit Limit => limit;

    /// <summary>Metres from the spot that the camera looks at to the nearest request of this frame.</summary>
    public float Nearest { get; private set; }

    /// <summary>Notes a request. Returns true for the first one of a frame.</summary>
    public bool Request(double now, float distance)
    {
        var isFirst = requestedAt < now || recentRequests == 0;
        Nearest = isFirst ? distance : MathF.Min(Nearest, distance);
        recentRequests = 1 + recentRequests * MathF.Exp((float)(requestedAt - now) / RecentSeconds);
        requestedAt = now;
        return isFirst;
    }

    /// <summary>Returns the seconds since the sound was last played, at most five.</summary>
    public float Rarity(double now) => MathF.Min((float)(now - playedAt), 5);

    /// <summary>Whether a take is left that wasn't played in this frame. The same one again would only make it twice as loud.</summary>
    public bool HasFreshTake(double now) => playedAt < now || playedNow <= order.Length / 2;

    /// <summary>Returns a take at random, but none again before half of the others were played.</summary>
    public SoundClip Next(Dice dice, double now)
    {
        playedNow = playedAt < now ? 1 : playedNow + 1;
        playedAt = now;
        if (rankSound != null && recentRequests >= Rank) return rankSound.Next(dice, now);
        var at = dice.Below((order.Length + 1) / 2);
        var clip = order[at];
        order.AsSpan(at + 1).CopyTo(order.AsSpan(at));
        return order[^1] = clip;
    }
}
