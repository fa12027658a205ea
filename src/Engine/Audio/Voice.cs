using System.Numerics;

namespace Engine.Audio;

/// <summary>A clip being played, as the mixing thread sees it. Loudness glides, so nothing clicks.</summary>
internal sealed class Voice
{
    private SoundClip? clip;
    private Vector2 gain, wanted, muffled;
    private float pitch = 1, muffle;
    private bool loops, stopping;

    public bool IsPlaying => clip is not null;

    public int Priority { get; private set; }

    public float Loudness => MathF.Max(wanted.X, wanted.Y);

    public double Place { get; set; }

    public void Start(SoundClip sound) => (gain, muffled, Place, stopping, clip) = (wanted, default, 0, false, sound);

    public void Stop() => stopping = true;

    public void Set(Vector2 loudness, float speed, bool repeat, float cutoff, int priority) =>
        (wanted, pitch, loops, muffle, Priority) = (loudness, speed, repeat, cutoff, priority);

    /// <summary>Adds its part to a stretch of stereo sound.</summary>
    public void Mix(Span<float> into, int rate, bool audible)
    {
        if (clip is not { } sound) return;
        var samples = sound.Samples;
        var step = (double)sound.Rate / rate * pitch;
        var goal = stopping || !audible ? default : wanted;
        var frames = into.Length / 2;
        var glide = (goal - gain) / Math.Max(frames, 1);
        var pass = muffle > 0 ? 1 - MathF.Exp(-MathF.Tau * muffle / rate) : 1;
        for (var i = 0; i < frames; i++)
        {
            if (Place >= samples.Length || Place < 0)
            {
                if (!loops || samples.Length == 0)
                {
                    clip = null;
                    return;
                }
                Place %= samples.Length;
                if (Place < 0) Place += samples.Length;
            }
            var at = (int)Place;
            var next = at + 1 < samples.Length ? samples[at + 1] : loops ? samples[0] : 0;
            var heard = samples[at] + (next - samples[at]) * (float)(Place - at);
            gain += glide;
            muffled += (gain * heard - muffled) * pass;
            into[2 * i] += muffled.X;
            into[2 * i + 1] += muffled.Y;
            Place += step;
        }
        gain = goal;
        if (stopping) clip = null;
    }
}
