using System.Runtime.CompilerServices;

namespace Content.Sounds.Synthesis;

public sealed partial class Sound
{
    private const int Step = 16;

    /// <summary>Multiplies by a moving gain.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Shape(Course gain)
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
    /// Rounds off what is loud, as leather, throats and overloaded air do. The curve is averaged between neighbouring
    /// samples, which keeps its overtones from folding back as false tones.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Saturate(float drive)
    {
        var gain = drive / MathF.Max(Peak(), 1e-6f);
        // Starting from the end keeps loops whole; other sounds end in silence anyway.
        var last = Samples[^1] * gain;
        var lastArea = MathF.Sqrt(1 + last * last);
        for (var i = 0; i < Length; i++)
        {
            var value = Samples[i] * gain;
            // The area below x / √(1 + x²) is √(1 + x²).
            var area = MathF.Sqrt(1 + value * value);
            var change = value - last;
            var middle = (value + last) * 0.5f;
            Samples[i] = MathF.Abs(change) > 0.001f ? (area - lastArea) / change : middle / MathF.Sqrt(1 + middle * middle);
            (last, lastArea) = (value, area);
        }
        return this;
    }

    /// <summary>Plays the sound at a changing speed: 2 is an octave up.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Bend(Course speed)
    {
        var bent = new float[Length];
        var position = 0f;
        for (var start = 0; start < Length; start += Step)
        {
            var pace = speed.At(start / (float)Rate);
            var end = Math.Min(start + Step, Length);
            for (var i = start; i < end; i++)
            {
                var at = (int)position;
                if (at + 2 >= Length) break;
                var share = position - at;
                float a = at > 0 ? Samples[at - 1] : 0, b = Samples[at], c = Samples[at + 1], d = Samples[at + 2];
                bent[i] = b + 0.5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
                position += pace;
            }
        }
        Samples = bent;
        return this;
    }

    /// <summary>
    /// Twice the samples for the same time. Above 11 kHz stands a softer mirror image of what lies below: nobody can tell where partials
    /// that high belong, but coins are dull without them.
    /// </summary>
    public Sound Glitter()
    {
        var finer = Copy().Extend(Seconds).Bend(0.5f);
        var image = Copy().High(6000).Scale(0.6f).Extend(Seconds).Bend(0.5f);
        // Every other sample turned over: what was lowest is highest now.
        for (var i = 0; i < finer.Length; i++) finer.Samples[i] += i % 2 == 0 ? image.Samples[i] : -image.Samples[i];
        return finer;
    }

    /// <summary>Adds silence at the end, for what is still to ring out.</summary>
    public Sound Extend(float seconds)
    {
        var longer = new float[Length + (int)(seconds * Rate)];
        Samples.CopyTo(longer, 0);
        Samples = longer;
        return this;
    }

    /// <summary>
    /// Drops the end as far as it is softer than the given share of the peak: a silent clip still occupies a voice.
    /// </summary>
    public Sound Trim(float share)
    {
        var floor = share * Peak();
        var last = Array.FindLastIndex(Samples, value => MathF.Abs(value) > floor);
        Samples = Samples[..Math.Min(Length, last + 1 + Rate / 50)];
        return this;
    }

    /// <summary>Moves the sound so that its loudest moment, felt over 40 ms, falls on the given time.</summary>
    public Sound PeakAt(float seconds)
    {
        var reach = Rate * 40 / 1000;
        double running = 0, loudest = 0;
        var at = 0;
        for (var i = 0; i < Length; i++)
        {
            running += Samples[i] * Samples[i];
            if (i >= reach) running -= Samples[i - reach] * Samples[i - reach];
            if (running <= loudest) continue;
            loudest = running;
            at = i - reach / 2;
        }
        var moved = new Sound(new float[Length]);
        moved.Mix(Samples, (int)(seconds * Rate) - at, 1);
        Samples = moved.Samples;
        return this;
    }
}
