using System.Numerics;
using Engine.Networking;

namespace Engine.Tests.Networking;

public sealed class MoveTrackTests
{
    private const double Interval = 1 / 30.0;

    private readonly MoveTrack track = new();

    /// <summary>Updates of a walk at 6 m/s arrive in bursts, and one never does.</summary>
    [Fact]
    public void A_remote_walk_looks_smooth_even_if_updates_arrive_in_bursts()
    {
        track.Begin(0, default, Quaternion.Identity);
        double[] arrivals = [.03, .08, .08, .14, .15, .21, .21, .27];
        var (heard, before) = (0, default(Vector3));
        for (var now = .1; now < .28; now += .01)
        {
            var shown = now - 1.5 * Interval;
            for (; heard < arrivals.Length && arrivals[heard] <= now; heard++)
                if (heard != 4)
                    track.Add((heard + 1) * Interval, new(0, 0, (float)(6 * (heard + 1) * Interval)), Quaternion.Identity, Interval, shown);
            var (at, _) = track.PlaceAt(shown);
            if (before != default) Assert.Equal(.06f, at.Z - before.Z, .001f);
            before = at;
        }
    }

    [Fact]
    public void A_body_that_stood_for_long_starts_and_stops_in_the_right_places()
    {
        track.Begin(0, default, Quaternion.Identity);
        track.Add(5, Vector3.UnitZ, Quaternion.Identity, Interval, 5 - 1.5 * Interval);
        Assert.Equal(default, track.PlaceAt(5 - 1.5 * Interval).Position);
        track.Add(5 + Interval, Vector3.UnitZ, Quaternion.Identity, Interval, 5 - .5 * Interval);
        Assert.Equal(Vector3.UnitZ, track.PlaceAt(6).Position);
    }

    /// <summary>No word of a runner arrives, and then all of it at once, or what was sent meanwhile is lost.</summary>
    [Theory]
    [InlineData(.2, false)]
    [InlineData(.3, false)]
    [InlineData(1, false)]
    [InlineData(.3, true)]
    public void After_a_silence_a_runner_comes_up_quickly_without_a_leap_or_a_step_back(double silence, bool isLost)
    {
        const double Speed = 8, Frame = 1 / 60.0;
        track.Begin(0, default, Quaternion.Identity);
        var (heard, before) = (0, 0f);
        for (var now = Interval; now < 2 + silence; now += Frame)
        {
            var shown = now - 1.5 * Interval;
            var isSilent = now > 1 && now < 1 + silence;
            for (; !isSilent && (heard + 1) * Interval <= now; heard++)
            {
                var at = (heard + 1) * Interval;
                if (!isLost || at < 1 || at > 1 + silence - Frame) track.Add(at, new(0, 0, (float)(Speed * at)), Quaternion.Identity, Interval, shown);
            }
            var z = track.PlaceAt(shown).Position.Z;
            Assert.InRange(z - before, -.001, (Speed + Speed * silence / .25) * Frame + Speed * Interval);
            if (now > 1.3 + silence) Assert.Equal(Speed * shown, z, .01);
            before = z;
        }
    }

    /// <summary>Whoever came up slowly after each slow frame would fall behind for good.</summary>
    [Fact]
    public void On_a_machine_that_draws_four_pictures_a_second_a_runner_is_where_he_should_be()
    {
        track.Begin(0, default, Quaternion.Identity);
        var heard = 0;
        for (var now = .25; now < 5; now += .25)
        {
            var shown = now - 1.5 * Interval;
            for (; (heard + 1) * Interval <= now; heard++)
                track.Add((heard + 1) * Interval, new(0, 0, (float)(8 * (heard + 1) * Interval)), Quaternion.Identity, Interval, shown);
            Assert.Equal(8 * shown, track.PlaceAt(shown).Position.Z, .01);
        }
    }

    /// <summary>The host stood still too, so the first step is a long one.</summary>
    [Fact]
    public void A_long_first_step_is_not_continued()
    {
        track.Begin(0, default, Quaternion.Identity);
        track.PlaceAt(.5 - Interval);
        track.Add(.5, Vector3.UnitZ, Quaternion.Identity, Interval, .5 - Interval);
        Assert.Equal(1, track.PlaceAt(.55).Position.Z, .001f);
    }

    /// <summary>A client finds out the server's time while its first messages arrive, which have waited until its scene was loaded.</summary>
    [Fact]
    public void A_clock_that_is_still_being_set_keeps_a_body_near_its_places()
    {
        track.Begin(0, default, Quaternion.Identity);
        for (var i = 1; i <= 20; i++) track.Add(i * Interval, new(0, 0, i * .1f), Quaternion.Identity, Interval, i * .3);
        for (var shown = 20 * Interval; shown < 1; shown += .01) Assert.InRange(track.PlaceAt(shown).Position.Z, 0, 2.4f);
    }
}
