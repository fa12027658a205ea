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
            for (; heard < arrivals.Length && arrivals[heard] <= now; heard++)
                if (heard != 4) track.Add((heard + 1) * Interval, new(0, 0, (float)(6 * (heard + 1) * Interval)), Quaternion.Identity, Interval);
            var (at, _) = track.PlaceAt(now - 1.5 * Interval);
            if (before != default) Assert.Equal(.06f, at.Z - before.Z, .001f);
            before = at;
        }
    }

    [Fact]
    public void A_body_that_stood_for_long_starts_and_stops_in_the_right_places()
    {
        track.Begin(0, default, Quaternion.Identity);
        track.Add(5, Vector3.UnitZ, Quaternion.Identity, Interval);
        Assert.Equal(default, track.PlaceAt(5 - 1.5 * Interval).Position);
        track.Add(5 + Interval, Vector3.UnitZ, Quaternion.Identity, Interval);
        Assert.Equal(Vector3.UnitZ, track.PlaceAt(6).Position);
    }
}
