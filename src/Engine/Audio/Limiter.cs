using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>
/// Keeps interleaved stereo below a ceiling without distorting it: looks a few milliseconds ahead, turns the sound down smoothly before
/// a peak arrives, and lets go slowly. The output is late by as much as it looks ahead.
/// </summary>
public sealed class Limiter
{
    private const float LookAheadSeconds = 0.003f;
    private const float ReleaseSeconds = 0.14f;

    /// <summary>The highest sample that leaves.</summary>
    private readonly float ceiling;

    /// <summary>The share of the way back to a higher gain that a frame makes.</summary>
    private readonly float releaseShare;

    /// <summary>The frames that haven't left yet, left and right in turn.</summary>
    private readonly float[] delayed;

    /// <summary>The held gain at each of these frames; the sound is turned down by their average.</summary>
    private readonly float[] gains;

    /// <summary>A ring of the lowest gains still to come, in rising order, each with the frame it belongs to.</summary>
    private readonly (int Frame, float Gain)[] lowestGains;

    /// <summary>Index of the first entry in <see cref="lowestGains"/>, and the number of entries.</summary>
    private int head, count;

    private int frame;

    /// <summary>The lowest gain still to come, or one on its slow way back up from there.</summary>
    private float heldGain = 1;

    private double gainSum;

    /// <param name="ceiling">The highest value of a sample. Between two samples a loudspeaker may swing half a decibel higher.</param>
    public Limiter(int rate, float ceiling = 0.85f)
    {
        this.ceiling = ceiling;
        releaseShare = 1 - MathF.Exp(-1 / (ReleaseSeconds * rate));
        Delay = Math.Max(1, (int)(LookAheadSeconds * rate));
        delayed = new float[Delay * 2];
        gains = new float[Delay];
        lowestGains = new (int, float)[Delay + 1];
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
        (frame, head, count, heldGain, gainSum, Gain) = (0, 0, 0, 1, Delay, 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Process(Span<float> stereo)
    {
        for (var i = 0; i + 1 < stereo.Length; i += 2)
        {
            var (left, right) = (stereo[i], stereo[i + 1]);
            var highest = MathF.Max(MathF.Abs(left), MathF.Abs(right));
            var lowest = LowestToCome(highest > ceiling ? ceiling / highest : 1);
            heldGain = lowest < heldGain ? lowest : heldGain + (lowest - heldGain) * releaseShare;

            // Every gain in this average is low enough for the frame that leaves now, so the average is, too.
            var slot = frame % Delay;
            gainSum += heldGain - gains[slot];
            gains[slot] = heldGain;
            Gain = (float)Math.Min(1, gainSum / Delay);
            stereo[i] = Math.Clamp(delayed[slot * 2] * Gain, -ceiling, ceiling);
            stereo[i + 1] = Math.Clamp(delayed[slot * 2 + 1] * Gain, -ceiling, ceiling);
            (delayed[slot * 2], delayed[slot * 2 + 1]) = (left, right);
            if (++frame == Delay * 1024) Rebase();
        }
    }

    /// <summary>Returns the lowest gain among this frame and those that haven't left yet.</summary>
    private float LowestToCome(float gain)
    {
        if (count > 0 && lowestGains[head].Frame < frame - Delay)
        {
            head = (head + 1) % lowestGains.Length;
            count--;
        }
        while (count > 0 && lowestGains[(head + count - 1) % lowestGains.Length].Gain >= gain) count--;
        lowestGains[(head + count++) % lowestGains.Length] = (frame, gain);
        return lowestGains[head].Gain;
    }

    /// <summary>Restarts the count of frames and sums the gains anew, so that neither drifts in a long session.</summary>
    private void Rebase()
    {
        for (var i = 0; i < count; i++) lowestGains[(head + i) % lowestGains.Length].Frame -= frame;
        frame = 0;
        gainSum = 0;
        foreach (var gain in gains) gainSum += gain;
    }
}
