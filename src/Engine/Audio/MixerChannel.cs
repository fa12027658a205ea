using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>A clip on its way into the stereo sum: its place, its filter, and its last gain in each ear.</summary>
internal struct MixerChannel
{
    public SoundClip? Clip;
    public double Position;
    public float Left, Right;
    private StateFilter lowPass;

    /// <summary>Reads, muffles and adds one stretch. False when the clip ended in it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool Mix(VoiceSettings settings, Span<float> stereo, Span<float> mono, int rate)
    {
        var frames = Resampler.Read(Clip!.Samples, ref Position, settings.Step(Clip, rate), settings.Loop, mono);
        if (settings.Cutoff > 0)
        {
            var filter = lowPass;
            filter.Tune(settings.Cutoff, 0.7071f, rate);
            for (var i = 0; i < frames; i++) mono[i] = filter.Next(mono[i], out _);
            lowPass = filter;
        }
        // Gains glide over the stretch, since steps would crackle.
        float left = Left, right = Right;
        float slopeLeft = (settings.Left - left) / mono.Length, slopeRight = (settings.Right - right) / mono.Length;
        for (var i = 0; i < frames; i++)
        {
            stereo[2 * i] += mono[i] * left;
            stereo[2 * i + 1] += mono[i] * right;
            left += slopeLeft;
            right += slopeRight;
        }
        (Left, Right) = (settings.Left, settings.Right);
        return frames == mono.Length;
    }

    /// <summary>Advances without a sound. False when the clip has ended.</summary>
    public bool AdvanceSilently(VoiceSettings settings, int frames, int rate)
    {
        (Left, Right) = (0, 0);
        Position += settings.Step(Clip!, rate) * frames;
        var length = Clip!.Samples.Length;
        if (Position < length) return true;
        if (settings.Loop) Position %= length;
        return settings.Loop;
    }
}
