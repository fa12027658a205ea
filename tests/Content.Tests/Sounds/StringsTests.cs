using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Tests.Sounds;

public class StringsTests
{
    [Theory]
    [InlineData(147)]
    [InlineData(440)]
    [InlineData(587)]
    [InlineData(880)]
    public void A_string_is_in_tune_and_keeps_its_overtones_however_high_it_is(float note)
    {
        var rings = Strings.Pluck(new Dice(1), note, 1.2f, 0.4f, 1).Samples.AsSpan(Sound.Rate / 5, Sound.Rate / 2).ToArray();

        var found = Enumerable.Range(-30, 61).Select(i => note * (1 + 0.001f * i)).MaxBy(pitch => Strength(rings, pitch));
        Assert.InRange(found / note, 0.997f, 1.003f);
        // Without overtones, a string sounds like a beep.
        Assert.InRange(Strength(rings, 3 * found) / Strength(rings, found), 0.01, 1);
    }

    private static double Strength(float[] sound, float pitch)
    {
        double across = 0, up = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var share = sound[i] * (0.5 - 0.5 * Math.Cos(Math.Tau * i / sound.Length));
            var turn = Math.Tau * pitch * i / Sound.Rate;
            across += share * Math.Cos(turn);
            up += share * Math.Sin(turn);
        }
        return Math.Sqrt(across * across + up * up);
    }
}
