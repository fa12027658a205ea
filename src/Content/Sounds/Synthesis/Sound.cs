using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Audio;

namespace Content.Sounds.Synthesis;

/// <summary>Mono sound that a recipe builds up in layers. Operations change it in place and return it.</summary>
public sealed partial class Sound(float[] samples)
{
    /// <summary>Samples a second.</summary>
    public const int Rate = SoundClip.Rate;

    /// <summary>Creates a silent sound.</summary>
    public Sound(float seconds) : this(new float[(int)MathF.Ceiling(seconds * Rate)]) { }

    public float[] Samples { get; private set; } = samples;

    public int Length => Samples.Length;

    public float Seconds => Length / (float)Rate;

    /// <summary>
    /// Adds another sound to this one, scaled so that its highest sample is the given peak. Samples beyond the end are cut off.
    /// </summary>
    public Sound Add(Sound layer, float peak, float startSeconds = 0)
    {
        var highest = layer.Peak();
        if (highest > 0) Mix(layer.Samples, (int)(startSeconds * Rate), peak / highest);
        return this;
    }

    /// <summary>Adds another sound like <see cref="Add"/>, but samples beyond the end continue at the start, as a loop needs it.</summary>
    public Sound AddLooped(Sound layer, float peak, float startSeconds)
    {
        var highest = layer.Peak();
        if (highest <= 0) return this;
        var start = (int)(startSeconds * Rate) % Length;
        for (var done = 0; done < layer.Length; done += Length - start, start = 0)
            Mix(layer.Samples.AsSpan(done), start, peak / highest);
        return this;
    }

    /// <summary>Adds samples from a given sample on. Those before the start or beyond the end are left out.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Mix(ReadOnlySpan<float> layer, int start, float gain)
    {
        if (start < 0)
        {
            if (layer.Length <= -start) return;
            layer = layer[-start..];
            start = 0;
        }
        if (start >= Length) return;
        var target = Samples.AsSpan(start);
        if (layer.Length > target.Length) layer = layer[..target.Length];
        var sums = MemoryMarshal.Cast<float, Vector<float>>(target);
        var parts = MemoryMarshal.Cast<float, Vector<float>>(layer);
        for (var i = 0; i < parts.Length; i++) sums[i] += parts[i] * gain;
        for (var i = parts.Length * Vector<float>.Count; i < layer.Length; i++) target[i] += layer[i] * gain;
    }

    /// <summary>Returns the highest amplitude.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Peak()
    {
        var highest = Vector<float>.Zero;
        var parts = MemoryMarshal.Cast<float, Vector<float>>(Samples.AsSpan());
        foreach (var part in parts) highest = Vector.Max(highest, Vector.Abs(part));
        var peak = 0f;
        for (var i = 0; i < Vector<float>.Count; i++) peak = MathF.Max(peak, highest[i]);
        for (var i = parts.Length * Vector<float>.Count; i < Length; i++) peak = MathF.Max(peak, MathF.Abs(Samples[i]));
        return peak;
    }

    /// <summary>Multiplies the sound by a gain.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Scale(float gain)
    {
        foreach (ref var part in MemoryMarshal.Cast<float, Vector<float>>(Samples.AsSpan())) part *= gain;
        for (var i = Length / Vector<float>.Count * Vector<float>.Count; i < Length; i++) Samples[i] *= gain;
        return this;
    }

    public Sound Copy() => new([.. Samples]);
}
