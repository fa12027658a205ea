using System.Numerics;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class PassageLayoutTests
{
    private const float Radius = 26;

    [Theory]
    [InlineData(null, 180f, 0f)]
    [InlineData(null, 180f, -24f, 24f)]
    [InlineData("G\n.\n.\n.\n.\n.\n.\n.\nE", 180f, 0f)]
    [InlineData(". . . . . . . . G\n.\n.\nE\n.", -104f, 53.4f, 73.4f)]
    public void Passages_leave_at_the_rim_the_way_the_marks_point(string? text, params float[] bearings)
    {
        var map = ArenaMap.Parse("map", text);

        var spots = PassageLayout.Compute(map, bearings.Length - 1, Radius);

        Assert.Equal(bearings.Length, spots.Count);
        for (var spot = 0; spot < spots.Count; spot++)
        {
            var (mouth, way, exit) = spots[spot];
            Assert.Equal(spot > 0, exit);
            Assert.Equal(0, MathF.Abs(Bearing(way) - bearings[spot]) % 360, 0.5f);
            Assert.InRange(mouth.Length(), Radius - 1.5f, Radius - 1.25f);
            Assert.Equal(1, way.Length(), 5);
        }
    }

    [Fact]
    public void Two_exits_stand_side_by_side_at_their_mark()
    {
        var map = ArenaMap.Parse("map", "G\n" + string.Join('\n', Enumerable.Repeat(".", 8)))!;

        var spots = PassageLayout.Compute(map, 2, Radius);

        Assert.Equal([-10, 10], spots.Skip(1).Select(spot => MathF.Round(Bearing(spot.Out))));
        foreach (var (spot, side) in spots.Skip(1).Zip([-2.5f, 2.5f]))
            Assert.Equal(0, spot.Local(new(side, 0, 16)).X, 4);
    }

    [Fact]
    public void A_mark_in_the_middle_or_far_outside_still_gives_a_passage()
    {
        Assert.Equal(-Vector3.UnitZ, PassageLayout.Compute(ArenaMap.Parse("dot", "E"), 0, Radius)[0].Out);
        Assert.InRange(PassageLayout.Spot(new(0, 3, 60), Vector3.UnitZ, true, Radius).Mouth.Length(), 24.5f, 24.75f);
    }

    [Fact]
    public void A_passage_keeps_its_way_clear()
    {
        var spot = new PassageSpot(new(10, 0, 0), Vector3.UnitX, true);

        Assert.Equal(new(2, 3), spot.Local(new(13, 5, -2)));
        Assert.Equal((false, true, true), Tests(-0.5f, 0, 0));
        Assert.Equal((true, true, true), Tests(7, 2.2f, 0));
        Assert.Equal((false, true, true), Tests(7, 3, 0));
        Assert.Equal((false, false, true), Tests(7, 4.7f, 0));
        Assert.Equal((false, false, false), Tests(-12, 0, 1));
        Assert.Equal((false, true, false), Tests(-12, 0, 2.5f));

        (bool Interior, bool Clear, bool Footprint) Tests(float along, float across, float reach)
        {
            var point = new Vector3(10 + along, 0, across);
            return (spot.InInterior(point), spot.KeepsClear(point, reach), spot.InFootprint(point));
        }
    }

    private static float Bearing(Vector3 way) => MathF.Atan2(way.X, way.Z) * 180 / MathF.PI;
}
