using Content.Sounds.Synthesis;
using Engine.Audio;

namespace Content.Sounds;

/// <summary>Brings a finished sound to the loudness of its role, without letting it reach full scale.</summary>
public static class Mastering
{
    /// <summary>Highest amplitude: 1.2 dB below full scale.</summary>
    private const float Ceiling = 0.87f;

    /// <summary>Trims a sound, unless it is a loop, and brings it to its role's loudness.</summary>
    public static void Finish(Sound sound, Role role, bool loop)
    {
        var loudness = role.Loudness;
        if (!loop)
        {
            Clean(sound.Samples);
            FadeOut(sound.Trim(role.Floor).Samples);
            FadeIn(sound.Samples);
        }
        // Limiting the peaks takes some loudness away, so a second and third round give it back.
        var wanted = loudness;
        var raw = sound.Samples.AsSpan().ToArray();
        for (var round = 0; round < 3; round++)
        {
            var gain = MathF.Pow(10, (wanted - Loudness.Momentary(raw)) / 20);
            for (var i = 0; i < raw.Length; i++) sound.Samples[i] = Limit(raw[i] * gain);
            var missing = loudness - Loudness.Momentary(sound.Samples);
            if (missing < 0.3f) break;
            // The limiter takes part of the added loudness away again, so a little more than what is missing is asked for.
            wanted += MathF.Min(missing * 1.3f, 3);
        }
    }

    /// <summary>Removes everything below 24 Hz, which can't be heard but counts towards the peaks.</summary>
    private static void Clean(float[] samples)
    {
        var rumble = Biquad.HighPass(24, Sound.Rate);
        for (var i = 0; i < samples.Length; i++) samples[i] = (float)rumble.Next(samples[i]);
    }

    /// <summary>Fades in over half a millisecond: a blow stays as hard, but doesn't begin with a click.</summary>
    private static void FadeIn(float[] samples)
    {
        const int length = Sound.Rate / 2000;
        for (var i = 0; i < Math.Min(length, samples.Length); i++) samples[i] *= i / (float)length;
    }

    /// <summary>Fades out over the last 20 ms, or over the last quarter of a very short sound.</summary>
    private static void FadeOut(float[] samples)
    {
        var length = Math.Min(samples.Length / 4, Sound.Rate / 50);
        for (var i = 0; i < length; i++) samples[^(i + 1)] *= i / (float)length;
    }

    /// <summary>Leaves two thirds of the range unchanged, and compresses the rest towards the ceiling.</summary>
    private static float Limit(float value)
    {
        const float knee = 0.6f;
        var size = MathF.Abs(value);
        if (size <= knee) return value;
        var over = (size - knee) / (Ceiling - knee);
        return MathF.CopySign(knee + (Ceiling - knee) * over / MathF.Sqrt(1 + over * over), value);
    }
}
