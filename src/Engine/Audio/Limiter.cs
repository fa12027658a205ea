using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>
/// Keeps interleaved stereo below a ceiling without distorting it: looks a few milliseconds ahead, turns the sound down smoothly before
/// a peak arrives, and lets go slowly. The output is late by as much as it looks ahead.
/// </summary>
public sealed class Limiter
{
    private const float LookAhead = 0.003f;
    private const float Release = 0.14f;

    private readonly float ceiling, release;
    private readonly float[] delayed, gains;
    // The lowest gains still to come, in rising order, each with the frame it belongs to.
    private readonly (int Frame, float Gain)[] coming;
    private int frame, head, count;
    private float held = 1;
    private double sum;

    /// <param name="ceiling">The highest value of a sample. Between two samples a loudspeaker may swing half a decibel higher.</param>
    public Limiter(int rate, float ceiling = 0.85f)
    {
        this.ceiling = ceiling;
        release = 1 - MathF.Exp(-1 / (Release * rate));
        Delay = Math.Max(1, (int)(LookAhead * rate));
        delayed = new float[Delay * 2];
        gains = new float[Delay];
        coming = new (int, float)[Delay + 1];
        Reset();
    }

    /// <summary>Frames by which the output is late.</summary>
    public int Delay { get; }

    /// <summary>Gain of the last frame; 1 while nothing is too loud.</summary>
    public float Gain { get; private set; } = 1;

    public void Reset()
    {
        Array.Clear(delayed);
        Array.Fill(gains, 1);
        (frame, head, count, held, sum, Gain) = (0, 0, 0, 1, Delay, 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Process(Span<float> stereo)
    {
        for (var i = 0; i + 1 < stereo.Length; i += 2)
        {
            var (left, right) = (stereo[i], stereo[i + 1]);
            var highest = MathF.Max(MathF.Abs(left), MathF.Abs(right));
            var lowest = LowestToCome(highest > ceiling ? ceiling / highest : 1);
            held = lowest < held ? lowest : held + (lowest - held) * release;

            // Every gain in this average is low enough for the frame that leaves now, so the average is, too.
            var slot = frame % Delay;
            sum += held - gains[slot];
            gains[slot] = held;
            Gain = (float)Math.Min(1, sum / Delay);
            stereo[i] = Math.Clamp(delayed[slot * 2] * Gain, -ceiling, ceiling);
            stereo[i + 1] = Math.Clamp(delayed[slot * 2 + 1] * Gain, -ceiling, ceiling);
            (delayed[slot * 2], delayed[slot * 2 + 1]) = (left, right);
            if (++frame == Delay * 1024) Rebase();
        }
    }

    /// <summary>Returns the lowest gain among this frame and those that haven't left yet.</summary>
    private float LowestToCome(float gain)
    {
        if (count > 0 && coming[head].Frame < frame - Delay)
        {
            head = (head + 1) % coming.Length;
            count--;
        }
        while (count > 0 && coming[(head + count - 1) % coming.Length].Gain >= gain) count--;
        coming[(head + count++) % coming.Length] = (frame, gain);
        return coming[head].Gain;
    }

    /// <summary>Restarts the count of frames and sums the gains anew, so that neither drifts in a long session.</summary>
    private void Rebase()
    {
        for (var i = 0; i < count; i++) coming[(head + i) % coming.Length].Frame -= frame;
        frame = 0;
        sum = 0;
        foreach (var gain in gains) sum += gain;
    }
}
