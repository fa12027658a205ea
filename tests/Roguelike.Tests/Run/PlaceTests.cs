using Engine;
using Roguelike.Maps;

namespace Roguelike.Tests.Run;

public sealed class PlaceTests
{
    [Theory]
    [InlineData("arena_pillars", "BogPools")]
    [InlineData("arena_grove", "GroveDressing")]
    public void A_place_has_what_makes_it_and_takes_it_along(string map, string dressing)
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        Assert.Null(Find.Named(dressing));
        ArenaMapDirector.ArenaOverride = map;
        arenas.BuildForWave(1, force: true);
        ArenaMapDirector.ArenaOverride = null;
        Assert.NotNull(Find.Named(dressing));
        arenas.BuildForWave(1, force: true);
        Assert.Null(Find.Named(dressing));
    }
}
