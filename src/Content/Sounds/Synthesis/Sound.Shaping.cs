using System.Runtime.CompilerServices;

namespace Content.Sounds.Synthesis;

public sealed partial class Sound
{
    /// <summary>Number of samples between two readings of an envelope.</summary>
    private const int Step = 16;

    /// <summary>Multiplies the sound by a moving gain.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Shape(Envelope gain)
    {
        var value = gain.At(0);
        for (var start = 0; start < Length; start += Step)
        {
            var next = gain.At((start + Step) / (float)Rate);
            var slope = (next - value) / Step;
            var end = Math.Min(start + Step, Length);
            for (var i = start; i < end; i++)
            {
                Samples[i] *= value;
                value += slope;
            }
            value = next;
        }
        return this;
    }

    /// <summary>
    /// Compresses loud samples, as leather, throats and overloaded air do. The curve is averaged between neighbouring samples, which
    /// keeps its overtones from folding back as false tones.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Saturate(float drive)
    {
        var gain = drive / MathF.Max(Peak(), 1e-6f);
        // The sample before the first is the last one, which keeps loops seamless. Other sounds end in silence anyway.
        var previous = Samples[^1] * gain;
        var previousIntegral = MathF.Sqrt(1 + previous * previous);
        for (var i = 0; i < Length; i++)
        {
            var value = Samples[i] * gain;
            // The integral of x / √(1 + x²) is √(1 + x²).
            var integral = MathF.Sqrt(1 + value * value);
            var change = value - previous;
            var middle = (value + previous) * 0.5f;
            Samples[i] = MathF.Abs(change) > 0.001f ? (integral - previousIntegral) / change : middle / MathF.Sqrt(1 + middle * middle);
            (previous, previousIntegral) = (value, integral);
        }
        return this;
    }

    /// <summary>Plays the sound at a changing speed: 2 is an octave up.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound ChangeSpeed(Envelope speed)
    {
        var result = new float[Length];
        var position = 0f;
        for (var start = 0; start < Length; start += Step)
        {
            var step = speed.At(start / (float)Rate);
            var end = Math.Min(start + Step, Length);
            for (var i = start; i < end; i++)
            {
                var index = (int)position;
                if (index + 2 >= Length) break;
                var share = position - index;
                float a = index > 0 ? Samples[index - 1] : 0, b = Samples[index], c = Samples[index + 1], d = Samples[index + 2];
                // A smooth curve through the four nearest samples.
                result[i] = b + 0.5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
                position += step;
            }
        }
        Samples = result;
        return this;
    }

    /// <summary>
    /// Doubles the sample rate. Above 11 kHz it adds a softer mirror image of the tones below: at that height their exact pitch is
    /// inaudible, but coins sound dull without them.
    /// </summary>
    public Sound AddHighTones()
    {
        var finer = Copy().Extend(Seconds).ChangeSpeed(0.5f);
        var image = Copy().HighPass(6000).Scale(0.6f).Extend(Seconds).ChangeSpeed(0.5f);
        // Inverting every other sample mirrors the spectrum: the lowest frequency becomes the highest.
        for (var i = 0; i < finer.Length; i++) finer.Samples[i] += i % 2 == 0 ? image.Samples[i] : -image.Samples[i];
        return finer;
    }

    /// <summary>Adds silence at the end, so that something can still ring out.</summary>
    public Sound Extend(float seconds)
    {
        var longer = new float[Length + (int)(seconds * Rate)];
        Samples.CopyTo(longer, 0);
        Samples = longer;
        return this;
    }

    /// <summary>Cuts off the end where it is softer than the given share of the peak, since a silent clip would still occupy a voice.</summary>
    public Sound Trim(float share)
    {
        var floor = share * Peak();
        var lastLoud = Array.FindLastIndex(Samples, value => MathF.Abs(value) > floor);
        Samples = Samples[..Math.Min(Length, lastLoud + 1 + Rate / 50)];
        return this;
    }

    /// <summary>Moves the sound so that its loudest 40 ms fall on the given time.</summary>
    public Sound PeakAt(float seconds)
    {
        var window = Rate * 40 / 1000;
        double running = 0, loudest = 0;
        var loudestAt = 0;
        for (var i = 0; i < Length; i++)
        {
            running += Samples[i] * Samples[i];
            if (i >= window) running -= Samples[i - window] * Samples[i - window];
            if (running <= loudest) continue;
            loudest = running;
            loudestAt = i - window / 2;
        }
        var moved = new Sound(new float[Length]);
        moved.Mix(Samples, (int)(seconds * Rate) - loudestAt, 1);
        Samples = moved.Samples;
        return this;
    }
}
