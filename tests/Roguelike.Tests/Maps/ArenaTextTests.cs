using Content.Arenas;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class ArenaTextTests
{
    [Fact]
    public void Every_arena_is_sound()
    {
        var maps = ArenaTexts.All.Select(arena => ArenaMap.Parse(arena.Name, arena.Text)).ToList();

        Assert.Equal(["glade", "bog", "frost", "ash", "moor", "moor"], maps.Select(map => map?.ThemeName));
        Assert.All(maps, map => Assert.Empty(ArenaMapLint.Validate(map, 26, 7)));
    }

    [Fact]
    public void Four_players_start_far_from_each_other()
    {
        var (name, text) = ArenaTexts.All.Single(arena => arena.Name == "arena_henge");
        var map = ArenaMap.Parse(name, text)!;

        var starts = from first in map.SpawnRegions
                     from second in map.SpawnRegions
                     where first.Key < second.Key
                     from a in first.Value
                     from b in second.Value
                     select (map.CellToWorld(a, default) - map.CellToWorld(b, default)).Length();

        Assert.Equal(4, map.SpawnRegions.Count);
        Assert.All(starts, distance => Assert.InRange(distance, 16, 50));
    }
}
