using Content.Sounds;
using Engine.Audio;

namespace Samples.Puzzle;

/// <summary>Plays the puzzle's sounds by the names of their slots, each only once at a time. A slot without a sound is silent.</summary>
[OnlyOne]
public sealed class PuzzleSoundManager : Component
{
    private const string Background = "background";

    /// <summary>Volumes of music and stones, which keep the stones about six decibels louder.</summary>
    private const float BackgroundVolume = .55f, StoneVolume = .45f;

    private static Task<ClipSet>? making;

    private readonly Dictionary<string, AudioSource> sources = [];
    private ClipSet? clips;

    public bool FxEnabled { get; private set; } = true;

    public float FxVolume { get; set; } = 1;

    /// <summary>Starts to make all clips on other threads, once for all games.</summary>
    public static Task Prepare() => making ??= Task.Run(static () => ClipBuilder.Build(PuzzleKit.Recipes));

    public void Play(string slot)
    {
        if (FxEnabled && Source(slot).OrNull() is { IsPlaying: false } source) source.Play();
    }

    public void ToggleFx()
    {
        FxEnabled = !FxEnabled;
        if (FxEnabled) Play(Background);
        else Source(Background).OrNull()?.Stop();
    }

    protected override void OnCreate() => _ = Prepare();

    protected override void OnUpdate()
    {
        if (clips is not null || !making!.IsCompletedSuccessfully) return;
        clips = making.Result;
        Play(Background);
    }

    private AudioSource? Source(string slot)
    {
        if (clips is null || !clips.Slots.Contains(slot)) return null;
        if (sources.TryGetValue(slot, out var source)) return source;
        source = new SceneObject(slot, Transform).Add<AudioSource>();
        (source.Clip, source.Loop) = (clips[slot][0], slot == Background);
        source.Volume = slot == Background ? BackgroundVolume : StoneVolume * FxVolume;
        return sources[slot] = source;
    }
}
