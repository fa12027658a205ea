using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>A clip on its way into the stereo sum: its place, its filter, and its last gain in each ear.</summary>
internal struct MixerChannel
{
    public SoundClip? Clip;
    public double Place;
    public float Left, Right;
    private StateFilter lowPass;

    /// <summary>Reads, muffles and adds one stretch. False when the clip ended in it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool Lay(VoiceSettings wish, Span<float> stereo, Span<float> mono, int rate)
    {
        var frames = Resampler.Read(Clip!.Samples, ref Place, wish.Step(Clip, rate), wish.Loop, mono);
        if (wish.Cutoff > 0)
        {
            var filter = lowPass;
            filter.Tune(wish.Cutoff, 0.7071f, rate);
            for (var i = 0; i < frames; i++) mono[i] = filter.Next(mono[i], out _);
            lowPass = filter;
        }
        // Gains glide over the stretch, since steps would crackle.
        float left = Left, right = Right;
        float slopeLeft = (wish.Left - left) / mono.Length, slopeRight = (wish.Right - right) / mono.Length;
        for (var i = 0; i < frames; i++)
        {
            stereo[2 * i] += mono[i] * left;
            stereo[2 * i + 1] += mono[i] * right;
            left += slopeLeft;
            right += slopeRight;
        }
        (Left, Right) = (wish.Left, wish.Right);
        return frames == mono.Length;
    }

    /// <summary>Advances without a sound. False when the clip has ended.</summary>
    public bool AdvanceSilently(VoiceSettings wish, int frames, int rate)
    {
        (Left, Right) = (0, 0);
        Place += wish.Step(Clip!, rate) * frames;
        var length = Clip!.Samples.Length;
        if (Place < length) return true;
        if (wish.Loop) Place %= length;
        return wish.Loop;
    }
}
