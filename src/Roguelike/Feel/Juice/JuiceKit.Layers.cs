namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Plays all layers of a sound from one place.</summary>
    private static void Play(Vector3 position, params ReadOnlySpan<SoundLayer> layers)
    {
        foreach (ref readonly var layer in layers) Play(position, layer);
    }

    /// <summary>Plays one of a layer's clips and returns its voice.</summary>
    private static AudioSource? Play(Vector3 position, in SoundLayer layer, bool spatial = true) => PlayClip(
        layer.Event, AnyClip(layer.Slot), position, layer.Volume, Jitter(layer.Pitch, layer.Jitter), layer.Priority, spatial, layer.Interval);

    /// <summary>Plays layers that come from no place in the world.</summary>
    private static void PlayUnplaced(params ReadOnlySpan<SoundLayer> layers)
    {
        if (Instance == null) return;
        foreach (ref readonly var layer in layers) Play(Instance.Transform.Position, layer, spatial: false);
    }

    /// <summary>Plays a creature's voice. The same seed always has about the same pitch and tone.</summary>
    private static AudioSource? PlayVoice(Vector3 position, in SoundLayer layer, int seed, bool filtered = true)
    {
        var pitch = (.9f + .2f * Hash01(seed)) * layer.Pitch * SoundDice.Between(.96f, 1.04f);
        var voice = PlayClip(layer.Event, AnyClip(layer.Slot), position, layer.Volume, pitch, layer.Priority, spatial: true, layer.Interval);
        if (voice == null || !filtered) return voice;
        // Another fixed number from 0 to 1 for each seed, so that pitch and tone don't depend on each other.
        var tone = ((uint)seed * 683129967u + 1401181143u) % 1000 / 999f;
        voice.CutoffHertz = (2600 + 6400 * tone) * SoundDice.Between(.85f, 1.2f);
        return voice;
    }

    /// <summary>Returns a random clip of a slot, or null if the slot is empty.</summary>
    private static SoundClip? AnyClip(string slot) => Clips[slot] is { Length: > 0 } clips ? clips[SoundDice.Below(clips.Length)] : null;

    private static float Jitter(float pitch, float amount) => amount == 0 ? pitch : pitch + SoundDice.Around(amount);
}
