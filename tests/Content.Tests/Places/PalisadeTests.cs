using System.Numerics;
using Content.Props;
using Engine.Graphics;

namespace Content.Tests.Places;

public class PalisadeTests
{
    private const int CornersOfAStake = 45, RopeParts = 216;

    [Fact]
    public void The_ring_has_432_stakes_and_four_ropes()
    {
        var ring = Palisade.Build(Palisade.Radius);

        Assert.Equal(432 * CornersOfAStake, ring.Parts[0].Length);
        Assert.Equal(4 * RopeParts * 6, ring.Parts[1].Length);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-10)]
    [InlineData(179)]
    public void A_gap_takes_out_its_stakes_and_leaves_all_others_as_they_were(float bearing)
    {
        FenceGap gap = new(bearing, 5.84f);
        var closed = Stakes(Palisade.Build(Palisade.Radius));
        var opened = Stakes(Palisade.Build(Palisade.Radius, [gap]));

        var kept = closed.Where((_, stake) => !Palisade.InGap([gap], stake * 360f / 432, 0)).ToArray();
        Assert.InRange(closed.Length - opened.Length, 13, 15);
        Assert.Equal(kept.SelectMany(static stake => stake), opened.SelectMany(static stake => stake));
    }

    [Theory]
    [InlineData(0, 5, 4.9f, 0, true)]
    [InlineData(0, 5, 5, 0, false)]
    [InlineData(0, 5, 5.5f, 1, true)]
    [InlineData(-10, 5, 352, 0, true)]
    [InlineData(179, 5, -178, 0, true)]
    [InlineData(179, 5, 170, 0, false)]
    public void Gaps_reach_round_the_circle(float gap, float half, float bearing, float slack, bool inside) =>
        Assert.Equal(inside, Palisade.InGap([new(gap, half)], bearing, slack));

    private static Vector3[][] Stakes(Mesh ring) =>
        [.. ring.Parts[0].Select(corner => ring.Positions[corner]).Chunk(CornersOfAStake)];
}
