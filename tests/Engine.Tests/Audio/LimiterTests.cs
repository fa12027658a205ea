using Engine.Audio;
using Engine.Numerics;

namespace Engine.Tests.Audio;

public class LimiterTests
{
    [Fact]
    public void No_peak_passes_the_ceiling_however_it_comes()
    {
        var limiter = new Limiter(48000, 0.9f);
        var dice = new Dice(3);
        for (var round = 0; round < 400; round++)
        {
            var loud = dice.Chance(0.3f) ? dice.Between(1, 20) : 0.5f;
            var sound = Enumerable.Range(0, 2 * dice.Below(900))
                .Select(_ => dice.Around(dice.Chance(0.01f) ? loud * 4 : loud)).ToArray();
            limiter.Process(sound);
            Assert.True(sound.All(value => MathF.Abs(value) <= 0.9f));
        }
    }

    [Fact]
    public void The_limiter_only_delays_sounds_that_are_soft_enough()
    {
        var limiter = new Limiter(48000, 0.9f);
        var sound = Enumerable.Range(0, 4800).Select(i => 0.85f * MathF.Sin(i * 0.01f)).ToArray();
        var heard = sound.ToArray();
        limiter.Process(heard);
        Assert.Equal(sound[..^(2 * limiter.Delay)], heard[(2 * limiter.Delay)..]);
    }

    [Fact]
    public void A_loud_tone_is_turned_down_and_not_bent()
    {
        var limiter = new Limiter(48000, 0.9f);
        var heard = Enumerable.Range(0, 96000).Select(i => 1.8f * MathF.Sin(MathF.Tau * 200 * (i / 2) / 48000f)).ToArray();
        limiter.Process(heard);
        // A clipped tone would have odd overtones. The third of this one lies at 600 Hz.
        Assert.InRange(Strength(heard[48000..], 600) / Strength(heard[48000..], 200), 0, 0.01f);
    }

    private static float Strength(float[] stereo, float frequency)
    {
        float x = 0, y = 0;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            x += stereo[i] * MathF.Cos(MathF.Tau * frequency * (i / 2) / 48000f);
            y += stereo[i] * MathF.Sin(MathF.Tau * frequency * (i / 2) / 48000f);
        }
        return MathF.Sqrt(x * x + y * y);
    }
}
