using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>Calculates the volume of every clip. Each is brought to a common loudness, from which its kind raises or lowers it.</summary>
public sealed class MixProfile
{
    /// <summary>Highest peak of a single sound as a share of full scale, however loud the sound is meant to be.</summary>
    private const float Ceiling = 0.5f;

    private readonly Dictionary<SoundClip, float> normalization = [];

    /// <summary>Returns the decibels by which a kind of sound lies above the common loudness.</summary>
    public static float Offset(SoundEffectKind kind) => kind switch
    {
        SoundEffectKind.Default => 0,
        SoundEffectKind.Death => -4,
        SoundEffectKind.Sword => -6,
        SoundEffectKind.Arrow => -8,
        SoundEffectKind.TowerDamage => -3,
        SoundEffectKind.Explosion or SoundEffectKind.Boss => 6,
        SoundEffectKind.Wave or SoundEffectKind.Horn => 4,
    };

    /// <param name="trim">Decibels by which the clip is louder than its kind; negative for a softer one.</param>
    public void Add(SoundClip clip, float trim) => normalization[clip] = FieldKit.CommonLoudness + trim - clip.Loudness;

    /// <param name="lift">Factor by which this one sound stands out.</param>
    public float Volume(SoundClip clip, SoundEffectKind kind, float master, float lift = 1)
    {
        var gain = MathF.Pow(10, (normalization.GetValueOrDefault(clip) + Offset(kind)) / 20) * Math.Clamp(master, 0, 1) * lift;
        return MathF.Min(gain, Ceiling / MathF.Max(clip.Peak, 0.0001f));
    }
}
