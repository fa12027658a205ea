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

    public void Start(SoundSet soundSet, SoundClip clip, float fullVolume, float fightVolume)
    {
        (set, volume, length) = (soundSet, fullVolume, clip.Length);
        voice.Clip = clip;
        voice.Priority = FieldSounds.IsCommon(soundSet.Kind) ? 160 : FieldSounds.IsCall(soundSet.Kind) ? 0 : 80;
        Follow(fightVolume);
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

    /// <summary>Sets the volume, which sinks while a call sounds, except for calls and the player's own actions.</summary>
    public void Follow(float fightVolume)
    {
        if (set == null) return;
        var isLowered = set.Kind != SoundEffectKind.Default && !FieldSounds.IsCall(set.Kind);
        voice.Volume = isLowered ? volume * fightVolume : volume;
    }
}
