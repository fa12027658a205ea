using Content.Armies.BakedPoses;

namespace Content.Tests.Armies;

public sealed class PulseTests
{
    [Theory]
    [InlineData(.02f, 1.18f)]
    [InlineData(.07f, 1.08f)]
    [InlineData(.12f, 1.18f)]
    public void A_second_pulse_during_a_first_goes_on_from_its_size_and_ends_at_the_true_one(float second, float times)
    {
        Pulse pulse = default;
        pulse.Begin(1.18f, .16f);
        pulse.Advance(second);
        var before = pulse.Size;
        pulse.Begin(times, .16f);
        Assert.Equal(MathF.Min(before, times), pulse.Size, .001f);
        pulse.Advance(.16f);
        Assert.Equal(1, pulse.Size);
    }
}
