using System.Runtime.InteropServices;

namespace Engine.Audio;

/// <summary>
/// Mixes all voices for the loudspeakers. The game's thread starts and changes voices, the audio device's thread calls
/// <see cref="Render"/>; one only waits for the other while settings and places are handed over.
/// </summary>
public sealed class Mixer
{
    /// <summary>Number of voices that are heard at once; the least important others go on in silence.</summary>
    public const int MaxAudibleVoices = 64;

    /// <summary>Frames that are mixed in one go: some 5 ms, short enough for any change and any fade.</summary>
    private const int BlockFrames = 256;

    private static readonly Comparison<Voice> ByImportance = (a, b) =>
        a.Head.Priority != b.Head.Priority ? a.Head.Priority.CompareTo(b.Head.Priority) : b.Head.Gain.CompareTo(a.Head.Gain);

    private readonly List<Voice> voices = new(128);
    private readonly List<Voice> mixed = new(128);
    private readonly float[] mono = new float[BlockFrames];
    private readonly Lock rendering = new();
    private readonly Limiter limiter;
    private Listener listener = Listener.AtOrigin;
    private float lastVolume = 1;

    /// <param name="rate">Frames a second that the device wants, 44,100 or 48,000.</param>
    public Mixer(int rate = 48000)
    {
        Rate = rate;
        limiter = new Limiter(rate);
    }

    public int Rate { get; }

    /// <summary>Volume of everything, from 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Whether every voice is held where it is, in silence.</summary>
    public bool Paused { get; set; }

    public Listener Listener
    {
        get
        {
            lock (Gate) return listener;
        }
        set
        {
            lock (Gate) listener = value;
        }
    }

    /// <summary>Number of voices that are playing, heard or not.</summary>
    public int Playing
    {
        get
        {
            lock (Gate) return voices.Count(voice => voice.Playing);
        }
    }

    /// <summary>Whether an audio device calls <see cref="Render"/>; otherwise the game's frames advance the voices.</summary>
    public bool HasDevice { get; set; }

    /// <summary>Whether the sound is being recorded with <see cref="Record"/>; the loudspeakers are silent meanwhile.</summary>
    public bool IsRecorded { get; set; }

    internal Lock Gate { get; } = new();

    /// <summary>Fills the buffer with the next frames, left and right in turn, all below full scale. Called on the audio thread.</summary>
    public void Render(Span<float> stereo)
    {
        lock (rendering)
            if (IsRecorded) stereo.Clear();
            else Fill(stereo);
    }

    /// <summary>Fills the buffer with the next frames for a recording, which sets its own pace.</summary>
    public void Record(Span<float> stereo)
    {
        lock (rendering) Fill(stereo);
    }

    /// <summary>Advances the voices unheard, for a game that runs without an audio device.</summary>
    public void AdvanceSilently(float seconds)
    {
        if (Paused) return;
        lock (Gate)
            for (var i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].AdvanceSilently(seconds)) voices.RemoveAt(i);
    }

    internal void Join(Voice voice)
    {
        if (!voices.Contains(voice)) voices.Add(voice);
    }

    private void Fill(Span<float> stereo)
    {
        stereo.Clear();
        var volume = Paused ? 0 : Volume;
        if (!Paused || lastVolume > 0) MixVoices(stereo, volume);
        lastVolume = volume;
        limiter.Process(stereo);
    }

    private void MixVoices(Span<float> stereo, float volume)
    {
        lock (Gate)
        {
            mixed.Clear();
            foreach (var voice in voices)
            {
                voice.UpdateHead(listener);
                mixed.Add(voice);
            }
        }
        if (mixed.Count > MaxAudibleVoices) CollectionsMarshal.AsSpan(mixed).Sort(ByImportance);

        for (var start = 0; start < stereo.Length; start += 2 * BlockFrames)
        {
            var part = stereo.Slice(start, Math.Min(2 * BlockFrames, stereo.Length - start));
            var frames = part.Length / 2;
            for (var i = 0; i < mixed.Count; i++)
            {
                var head = mixed[i].Head;
                if (i < MaxAudibleVoices && head.Gain > 0) head.Mix(part, mono.AsSpan(0, frames), Rate);
                else head.AdvanceSilently(frames, Rate);
            }
        }

        var slope = (volume - lastVolume) / (stereo.Length / 2);
        for (var i = 0; i < stereo.Length; i++) stereo[i] *= lastVolume + slope * (i / 2);

        lock (Gate)
            foreach (var voice in mixed)
                if (!voice.Settle()) voices.Remove(voice);
    }
}
