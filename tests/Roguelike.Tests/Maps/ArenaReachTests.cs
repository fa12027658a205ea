using System.Numerics;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class ArenaReachTests
{
    private const float Radius = 26, Clear = 7;

    /// <summary>A ring of rocks to the left of the middle, with a pocket of two cells inside.</summary>
    private const string Pocket = """
        . . . . . . . . . . .
        . . . . . . . . . . .
        . . . . . . . . . . .
        . R R R . . . . . . .
        R . . R . . . . . . .
        . R R . . . . . . . .
        . . . . . . . . . . .
        . . . . . . . . . . .
        . . . . . . . . . . .
        """;

    [Fact]
    public void A_pocket_ringed_by_rocks_is_unreachable()
    {
        var map = ArenaMap.Parse("pocket", Pocket)!;
        var spots = PassageLayout.Compute(map, 1, Radius);

        var reached = ArenaReach.Reachable(map, spots, Radius, Clear);

        Assert.DoesNotContain(new(1, 4), reached);
        Assert.DoesNotContain(new(2, 4), reached);
        Assert.Contains(
            "1-exit layout: 2 walkable cell(s) unreachable from the way in (ringed by props): (1,4) (2,4)",
            ArenaMapLint.Validate(map, Radius, Clear));
    }

    [Fact]
    public void A_pocket_at_the_edge_of_the_grid_is_reached_from_outside()
    {
        var map = ArenaMap.Parse("edge", Pocket.Replace("R . . R", ". . . R"))!;

        Assert.Contains(new(1, 4), ArenaReach.Reachable(map, PassageLayout.Compute(map, 1, Radius), Radius, Clear));
    }

    [Fact]
    public void Props_in_the_middle_at_the_rim_or_in_a_passage_are_left_out()
    {
        var map = ArenaMap.Parse("row", "R R F R . . R . . . . . R")!;
        var spots = PassageLayout.Compute(map, 1, Radius);

        Assert.Equal([1, 2, 3], Cells(x => ArenaReach.Placed(map, x, 0, spots, Radius, Clear)));
        Assert.Equal([0, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12], Cells(x => ArenaReach.Walkable(map, x, 0, spots, Radius, Clear)));

        IEnumerable<int> Cells(Func<int, bool> test) => Enumerable.Range(0, 13).Where(test);
    }

    [Fact]
    public void The_chest_moves_out_of_a_pocket()
    {
        var closed = ArenaMap.Parse("closed", Pocket)!;
        var spots = PassageLayout.Compute(closed, 1, Radius);
        Assert.Equal((ArenaReach.HoardSpot, false), ArenaReach.Hoard(closed, spots, Radius, Clear));
        Assert.Equal((ArenaReach.HoardSpot, false), ArenaReach.Hoard(null, spots, Radius, Clear));

        // Without a clear middle the chest's own cell can be walled in.
        var walled = ArenaMap.Parse("walled", ". . . . .\n. . R R .\n. R . . R\n. . R R .\n. . . . .")!;
        Assert.Equal((new Vector3(8, 0, 4), true), ArenaReach.Hoard(walled, spots, Radius, 0));
    }

    [Fact]
    public void Validating_a_careless_map_reports_its_faults()
    {
        var map = ArenaMap.Parse("careless", """
            . . . . . . R . . . . . .
            . . . . . . R . . . . . .
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . R . . . . . 1
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . . . . . . . .
            . . . . . . 1 . . . . . .
            . . . . . . E . . . . . .
            """);

        Assert.Equal(
            [
                "only 1 spawn region(s) — enemy types will share sides (2+ recommended)",
                "no exit (G) cells — travel will use the open-field edge fallback",
                "1 obstacle cell(s) outside the arena radius (never placed)",
                "1 obstacle cell(s) inside the 7m center-clear zone (never placed)",
            ],
            ArenaMapLint.Validate(map, Radius, Clear).Take(4));
        Assert.Equal(["map failed to parse"], ArenaMapLint.Validate(null, Radius, Clear));
    }

    [Fact]
    public void Crossing_exits_are_reported_as_a_map_fault()
    {
        var warnings = new List<string>();
        PassageSpot[] spots =
        [
            new(new(0, 0, -24.5f), -Vector3.UnitZ, false),
            new(new(-5, 0, 20), Vector3.Normalize(new(1, 0, 1)), true),
            new(new(5, 0, 20), Vector3.Normalize(new(-1, 0, 1)), true),
        ];

        ArenaMapLint.ValidatePassages(ArenaMap.Parse("open", ".")!, 2, spots, Radius, warnings);

        Assert.Equal(
            [
                "2-exit layout, exit 1 passage: runs into 2-exit layout, exit 2 passage",
                "2-exit layout, exit 2 passage: runs into 2-exit layout, exit 1 passage",
            ],
            warnings);
    }
}
