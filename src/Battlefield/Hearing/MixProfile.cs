using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Hearing;

/// <summary>Levels every clip: its own entry brings it to the common loudness, its kind lifts or lowers it from there.</summary>
public sealed class MixProfile
{
    /// <summary>No single sound passes half of full scale, however loud it is meant to be.</summary>
    private const float Ceiling = 0.5f;

    private readonly Dictionary<SoundClip, float> normalization = [];

    /// <summary>In decibels above the common loudness, by <see cref="SoundEffectKind"/>.</summary>
    private static ReadOnlySpan<float> Offsets => [0, -4, -6, -8, -3, 6, 4, 6, 4];

    public static float Offset(SoundEffectKind kind) => Offsets[(int)kind];

    /// <param name="trim">How much softer than its kind a clip is meant to be, in decibels.</param>
    public void Add(SoundClip clip, float trim) => normalization[clip] = FieldKit.CommonLoudness + trim - clip.Loudness;

    /// <param name="lift">By how much it stands out for once.</param>
    public float Volume(SoundClip clip, SoundEffectKind kind, float master, float lift = 1)
    {
        var gain = MathF.Pow(10, (normalization.GetValueOrDefault(clip) + Offset(kind)) / 20) * Math.Clamp(master, 0, 1) * lift;
        return MathF.Min(gain, Ceiling / MathF.Max(clip.Peak, 0.0001f));
    }
}
