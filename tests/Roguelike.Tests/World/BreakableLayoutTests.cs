using System.Numerics;
using Content.Arenas;
using Engine.Numerics;
using Roguelike.Maps;
using Roguelike.World;

namespace Roguelike.Tests.World;

public class BreakableLayoutTests
{
    private const float ArenaRadius = 26;

    private static readonly Vector3[] Gates = [new(0, 0, -22), new(9, 0, 18)], Blockers = [new(12, 0, 12)];

    private static readonly Bounds[] Ponds = [Bounds.Around(new(-12, 0, 8), new(6, 1, 6))];

    public static IEnumerable<TheoryDataRow<ArenaMap?>> Maps =>
        [new(null), .. ArenaTexts.All.Select(text => new TheoryDataRow<ArenaMap?>(ArenaMap.Parse(text.Name, text.Text)))];

    [Theory]
    [MemberData(nameof(Maps), DisableDiscoveryEnumeration = true)]
    public void Props_stand_on_free_ground_beside_the_lanes_and_apart(ArenaMap? map)
    {
        var most = 0;
        // What the map sets here, and where foes appear.
        Vector3[] taken = map is null ? [] : [.. ArenaReach.AllCells(map)
            .Where(cell => map.Cells[cell.X, cell.Z] != ArenaMap.Cell.Open || map.SpawnRegions.Values.Any(region => region.Contains(cell)))
            .Select(cell => map.CellToWorld(cell, Vector3.Zero))];
        for (var seed = 0; seed < 60; seed++)
        {
            var spots = LayOut(map, seed);
            most = Math.Max(most, spots.Count);
            Assert.True(spots.Count <= 10);
            Assert.True(spots.Count == 0 || spots.FindAll(spot => spot.Kind == Breakable.Kind.Fence) is [var fence] && fence == spots[0]);
            for (var i = 0; i < spots.Count; i++)
            {
                var at = spots[i].Position;
                Assert.True(MathF.Min(MathF.Abs(at.X), MathF.Abs(at.Z)) >= 2.8f, $"{at} is on a lane");
                Assert.All(Gates, gate => Assert.True(Vector3.Distance(gate, at) >= 4.95f, $"{at} is in front of a gate"));
                Assert.All(Blockers, blocker => Assert.True(Vector3.Distance(blocker, at) >= 1.5f, $"{at} is in a thing that stands there"));
                Assert.All(taken, cell => Assert.True(Vector3.Distance(cell, at) >= 2.5f, $"{at} is in a thing of the map or among foes"));
                Assert.All(Ponds, pond => Assert.True(pond.Distance(at) >= .44f, $"{at} is in a pond"));
                for (var other = 0; other < i; other++) Assert.True(Vector3.Distance(spots[other].Position, at) >= .9f);
            }
        }
        Assert.True(most > 3, "hardly anything found a place");
    }

    [Fact]
    public void The_same_seed_sets_out_the_same_props()
    {
        var map = ArenaMap.Parse(ArenaTexts.All[0].Name, ArenaTexts.All[0].Text);

        Assert.Equal(LayOut(map, 5), LayOut(map, 5));
        Assert.NotEqual(LayOut(map, 5), LayOut(map, 6));
    }

    private static List<Breakable.Spot> LayOut(ArenaMap? map, int seed) =>
        Breakable.Layout(new(seed), map, ArenaRadius, Blockers, Gates, Ponds);
}
