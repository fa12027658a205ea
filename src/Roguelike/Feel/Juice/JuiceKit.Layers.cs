namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Plays all layers of an event from one place.</summary>
    private static void Play(Vector3 position, params ReadOnlySpan<SoundLayer> layers)
    {
        foreach (ref readonly var layer in layers) Play(position, layer);
    }

    /// <summary>Plays any take of a layer.</summary>
    private static AudioSource? Play(Vector3 position, in SoundLayer layer, bool spatial = true)
    {
        var takes = Clips[layer.Slot];
        if (Instance == null || takes.Length == 0) return null;
        return PlayClip(
            layer.Event, Any(takes), position, layer.Volume, Jitter(layer.Pitch, layer.Jitter), layer.Priority, spatial, layer.Interval);
    }

    /// <summary>Plays layers that come from nowhere.</summary>
    private static void PlayFlat(params ReadOnlySpan<SoundLayer> layers)
    {
        if (Instance == null) return;
        foreach (ref readonly var layer in layers) Play(Instance.Transform.Position, layer, spatial: false);
    }

    /// <summary>A creature's voice: the same seed always has the same pitch and sounds through the same throat.</summary>
    private static void PlayVoice(Vector3 position, in SoundLayer layer, int seed, bool filtered = true)
    {
        var takes = Clips[layer.Slot];
        if (Instance == null || takes.Length == 0) return;
        var pitch = (.9f + .2f * Hash01(seed)) * layer.Pitch * Luck.Between(.96f, 1.04f);
        var voice = PlayClip(layer.Event, Any(takes), position, layer.Volume, pitch, layer.Priority, spatial: true, layer.Interval);
        if (voice == null || !filtered) return;
        var throat = ((uint)seed * 683129967u + 1401181143u) % 1000 / 999f;
        voice.Muffle = (2600 + 6400 * throat) * Luck.Between(.85f, 1.2f);
    }

    private static SoundClip Any(SoundClip[] takes) => takes[Luck.Below(takes.Length)];

    private static float Jitter(float pitch, float amount) => amount == 0 ? pitch : pitch + Luck.Around(amount);
}
