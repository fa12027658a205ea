namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>The clip of each slot that was played last.</summary>
    private static readonly Dictionary<string, SoundClip> LastClips = [];

    /// <summary>Plays all layers of a sound from one place.</summary>
    private static void Play(Vector3 position, params ReadOnlySpan<SoundLayer> layers)
    {
        foreach (ref readonly var layer in layers) Play(position, layer);
    }

    /// <summary>Plays one of a layer's clips and returns its voice.</summary>
    private static AudioSource? Play(Vector3 position, in SoundLayer layer, bool spatial = true)
    {
        var clips = Clips[layer.Slot];
        if (Instance == null || clips.Length == 0) return null;
        var clip = PickOtherClip(layer.Slot, clips);
        var voice = PlayClip(
            layer.Event, clip, position, layer.Volume, Jitter(layer.Pitch, layer.Jitter), layer.Priority, spatial, layer.Interval);
        if (voice != null) LastClips[layer.Slot] = clip;
        return voice;
    }

    /// <summary>Plays layers that come from no place in the world.</summary>
    private static void PlayUnplaced(params ReadOnlySpan<SoundLayer> layers)
    {
        if (Instance == null) return;
        foreach (ref readonly var layer in layers) Play(Instance.Transform.Position, layer, spatial: false);
    }

    /// <summary>Plays a creature's voice. The same seed always has about the same pitch and tone.</summary>
    private static AudioSource? PlayVoice(Vector3 position, in SoundLayer layer, int seed, bool filtered = true)
    {
        var clips = Clips[layer.Slot];
        if (Instance == null || clips.Length == 0) return null;
        var pitch = (.9f + .2f * Hash01(seed)) * layer.Pitch * SoundDice.Between(.96f, 1.04f);
        var clip = PickOtherClip(layer.Slot, clips);
        var voice = PlayClip(layer.Event, clip, position, layer.Volume, pitch, layer.Priority, spatial: true, layer.Interval);
        if (voice == null) return null;
        LastClips[layer.Slot] = clip;
        if (!filtered) return voice;
        // Another fixed number from 0 to 1 for each seed, so that pitch and tone don't depend on each other.
        var tone = ((uint)seed * 683129967u + 1401181143u) % 1000 / 999f;
        voice.CutoffHertz = (2600 + 6400 * tone) * SoundDice.Between(.85f, 1.2f);
        return voice;
    }

    /// <summary>Returns any clip but the one that was played last, so that two blows in a row never sound the same.</summary>
    private static SoundClip PickOtherClip(string slot, SoundClip[] clips)
    {
        var lastIndex = clips.Length > 1 ? Array.IndexOf(clips, LastClips.GetValueOrDefault(slot)) : -1;
        var next = SoundDice.Below(lastIndex < 0 ? clips.Length : clips.Length - 1);
        return clips[lastIndex < 0 || next < lastIndex ? next : next + 1];
    }

    private static float Jitter(float pitch, float amount) => amount == 0 ? pitch : pitch + SoundDice.Around(amount);
}
