using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>One of the voices that single sounds share.</summary>
internal sealed class PooledVoice(Mixer mixer)
{
    /// <summary>Seconds at the end of a call that are only its echo, for which fights need not be turned down.</summary>
    private const float Echo = 0.7f;

    private readonly Voice voice = new(mixer);
    private SoundSet? set;
    private float volume, length;

    public bool IsFree => set == null;

    /// <summary>Whether this voice plays a call now.</summary>
    public bool PlaysCall => set != null && FieldSounds.IsCall(set.Kind) && voice.Time < length - Echo;

    public void Start(SoundSet from, SoundClip clip, float wanted, float room)
    {
        (set, volume, length) = (from, wanted, clip.Length);
        voice.Clip = clip;
        voice.Priority = FieldSounds.IsCommon(from.Kind) ? 160 : FieldSounds.IsCall(from.Kind) ? 0 : 80;
        Follow(room);
        voice.Play();
    }

    public void Stop() => voice.Stop();

    /// <summary>Frees the voice once its clip has ended.</summary>
    public void Settle()
    {
        if (set == null || voice.Playing) return;
        set.Limit.PlayingCount--;
        set = null;
    }

    public void Follow(float room)
    {
        if (set == null) return;
        var standsBack = set.Kind != SoundEffectKind.Default && !FieldSounds.IsCall(set.Kind);
        voice.Volume = standsBack ? volume * room : volume;
    }
}
