using Harness.Match.Proofs;

namespace Harness.Tests.Match;

public class ServerProofsTests
{
    [Theory]
    [InlineData("-loadSeconds", "4")]
    [InlineData("-loadUnitsPerPlayer", "101")]
    [InlineData("-loadReport")]
    public void An_invalid_load_for_the_server_test_is_refused(params string[] words)
    {
        var fault = Assert.Throws<ArgumentException>(() => ServerProofs.Validate(new(["-loadProbe", .. words])));
        Assert.Matches($"^-?{words[0][1..]} ", fault.Message);
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(1, 1)]
    [InlineData(20, 19)]
    [InlineData(21, 20)]
    public void The_reported_frame_time_covers_95_percent_of_frames(int frames, double expected) =>
        Assert.Equal(expected, LoadProof.Percentile([.. Enumerable.Range(1, frames).Reverse().Select(static length => (double)length)], .95));
}
