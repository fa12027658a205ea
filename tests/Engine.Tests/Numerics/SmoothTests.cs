using System.Numerics;
using Engine.Numerics;

namespace Engine.Tests.Numerics;

public sealed class SmoothTests
{
    [Theory]
    [InlineData(.005f)]
    [InlineData(.1f)]
    public void A_follower_arrives_without_swinging_past_whatever_the_frame_takes(float seconds)
    {
        float place = 0, speed = 0;
        for (var time = 0f; time < .2f - 1e-4f; time += seconds) place = Smooth.Follow(place, 10, ref speed, .2f, seconds);
        // A critically damped spring has 3 / e² of its way left after the smoothing time.
        Assert.Equal(10 - 30 * MathF.Exp(-2), place, .05f);
        for (var time = 0f; time < 3; time += seconds)
        {
            var next = Smooth.Follow(place, 10, ref speed, .2f, seconds);
            Assert.InRange(next, place, 10);
            place = next;
        }
        Assert.Equal(10, place, 1e-3f);
    }

    [Fact]
    public void A_tremor_wanders_about_its_whole_circle_and_never_jumps()
    {
        Tremor tremor = default;
        var last = tremor.After(1 / 60f);
        var (furthest, longest) = (0f, 0f);
        for (var frame = 0; frame < 600; frame++)
        {
            var next = tremor.After(1 / 60f);
            (furthest, longest) = (MathF.Max(furthest, next.Length()), MathF.Max(longest, Vector2.Distance(last, next)));
            last = next;
        }
        Assert.InRange(furthest, .8f, 1);
        // Longest step in a frame, halfway through a gentle glide.
        Assert.InRange(longest, .1f, 2 * 1.5f / 6);
    }

    [Fact]
    public void A_follower_keeps_to_its_top_speed_and_an_eager_one_stops_at_the_goal()
    {
        float place = 0, speed = 0;
        for (var i = 0; i < 50; i++)
        {
            var next = Smooth.Follow(place, 100, ref speed, .1f, .02f, topSpeed: 5);
            Assert.InRange(next - place, 0, 5 * .02f + 1e-3f);
            place = next;
        }
        Assert.InRange(place, 4, 5);
        speed = 1000;
        Assert.Equal(6, Smooth.Follow(place, 6, ref speed, .1f, .02f));
        Assert.Equal(0, speed);
    }

    [Fact]
    public void Chance_reaches_both_ends_of_numbers_but_not_the_upper_one_of_whole_numbers()
    {
        Chance.Seed(7);
        var first = Chance.Value;
        HashSet<int> seen = [];
        for (var i = 0; i < 1000; i++)
        {
            seen.Add(Chance.Whole(-2, 3));
            Assert.InRange(Chance.Between(3, 3), 3, 3);
            Assert.True(Chance.InDisc().Length() <= 1.00001f && Chance.InSphere().Length() <= 1.00001f);
        }
        Assert.Equal([-2, -1, 0, 1, 2], seen.Order());
        var all = Enumerable.Range(0, 100).Select(static _ => Chance.Whole(int.MinValue, int.MaxValue)).ToArray();
        Assert.True(all.Min() < -1 << 30 && all.Max() > 1 << 30);
        Chance.Seed(7);
        Assert.Equal(first, Chance.Value);
    }

    [Fact]
    public void Gradient_noise_fills_its_range_without_steps()
    {
        float low = 1, high = 0, sum = 0;
        for (var i = 0; i < 100_000; i++)
        {
            float x = i % 317 * .137f - 20, y = i / 317 * .139f - 20, value = Noise.Gradient(x, y);
            Assert.InRange(Noise.Gradient(x + 1e-3f, y) - value, -3e-3f, 3e-3f);
            (low, high, sum) = (MathF.Min(low, value), MathF.Max(high, value), sum + value);
        }
        Assert.InRange(low, 0, .12f);
        Assert.InRange(high, .88f, 1);
        Assert.Equal(.5f, sum / 100_000, .02f);
        Assert.Equal(.5f, Noise.Gradient(-3, 12));
    }

    [Fact]
    public void A_hardly_visible_direction_is_none()
    {
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0, 0).Unit());
        Assert.Equal(Vector3.UnitX, new Vector3(1e-3f, 0, 0).Unit());
        Assert.True(Smooth.Near(1e6f, 1e6f + .5f) && !Smooth.Near(1, 1.00001f) && Smooth.Near(0, 0));
    }
}
