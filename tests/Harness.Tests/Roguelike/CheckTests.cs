using Harness.Roguelike;
using static Harness.Roguelike.HudLayoutCheck;

namespace Harness.Tests.Roguelike;

public sealed class CheckTests
{
    private static readonly Area Canvas = new(new(0, 0), new(100, 100));

    [Theory]
    [InlineData(.4f, 0)]
    [InlineData(.6f, 1)]
    public void Half_a_unit_beyond_an_edge_is_no_fault(float beyond, int faults)
    {
        Area inner = new(new(10, 10), new(20, 20));
        Assert.Equal(faults, Problems(Canvas, [("inner", inner.Moved(new(80 + beyond, 0)))], []).Count);
        Assert.Equal(faults, Problems(Canvas, [], [("one", inner), ("other", inner.Moved(new(10 - beyond, 0)))]).Count);
    }

    [Theory]
    [InlineData("seska", 2, 0, 0)]
    [InlineData("Sarmak,whirlwind:2+brand:1,half", 3, 1, 3)]
    [InlineData("elder,mid,full", 0, 2, 7)]
    [InlineData("dragon", -1, 0, 0)]
    [InlineData("elder,mid,ruined", -1, 0, 0)]
    public void A_trial_is_read_from_one_line(string text, int boss, int aul, int picks)
    {
        var trial = TrialScenario.Parse(text);
        Assert.Equal(boss, trial?.Boss ?? -1);
        Assert.Equal(aul, trial?.Aul ?? 0);
        Assert.Equal(picks, trial?.Picks.Values.Sum() ?? 0);
    }

    [Fact]
    public void Frame_times_are_reported_as_percentiles()
    {
        var values = Enumerable.Range(0, 600).Select(static value => (float)value).Reverse().ToList();
        Assert.Equal("300.00/299.50/570.00", FrameMeter.Summarize(values));
        Assert.Equal("299.50/300.00/570.00/594.00/599.00", FrameMeter.Full(values));
        Assert.Equal("n/a", FrameMeter.Full([]));
    }
}
