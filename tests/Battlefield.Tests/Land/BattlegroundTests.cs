using System.Numerics;
using Battlefield.Land;
using Battlefield.Land.Maps;
using Domain.World.Generation;
using Engine;

namespace Battlefield.Tests.Land;

public sealed class BattlegroundTests
{
    public static TheoryData<string> Maps => [.. BattleMap.Names];

    [Theory, MemberData(nameof(Maps))]
    public void Map_carries_its_roads_and_has_a_road_beside_every_tower(string name)
    {
        var battle = BattleMap.Get(name);
        Assert.Empty(battle.Faults);
        var heights = new int[battle.Terrain.Width, battle.Terrain.Depth];
        for (var z = 0; z < battle.Terrain.Depth; z++)
            for (var x = 0; x < battle.Terrain.Width; x++) heights[x, z] = battle.Terrain[x, z].Height;
        RoadGround ground = new(heights, battle.Terrain.Width, battle.Terrain.Depth);
        Assert.All(ground.Cells().Where(HasRoad), cell =>
        {
            Assert.True(ground.CanPlaceMarker(cell), $"The ground at {cell} carries no road.");
            Assert.All(RoadGround.Directions.Where(way => HasRoad(cell.Next(way))), way => Assert.True(ground.Admits(cell, way), $"{cell} {way}"));
        });
        Assert.All(battle.Towers, tower =>
        {
            Assert.False(HasRoad(tower));
            Assert.Contains(Around(tower), HasRoad);
        });

        bool HasRoad(MapPoint cell) => cell.X >= 0 && cell.Z >= 0 && cell.X < battle.Terrain.Width && cell.Z < battle.Terrain.Depth
            && battle.Terrain[cell.X, cell.Z].HasRoad;

        static IEnumerable<MapPoint> Around(MapPoint cell) =>
            from z in Enumerable.Range(cell.Z - 1, 3) from x in Enumerable.Range(cell.X - 1, 3) select new MapPoint(x, z);
    }

    [Theory, MemberData(nameof(Maps)), InlineData("random-7")]
    public void All_buildings_of_a_map_can_be_reached_on_foot(string name)
    {
        using Undrawn screen = new();
        var ground = Battleground.Raise(Game.Scene, name);
        var first = Before(ground.Villages[0]);
        Assert.All([.. ground.Villages, .. ground.Camps, .. ground.Towers], site => Assert.True(
            ground.WalkGround.HasWay(first, Before(site)), $"Nobody gets from the village to {site.Cell}."));

        // Returns a point in front of the site's entrance.
        static Vector2 Before(BuildingSite site)
        {
            var (sin, cos) = MathF.SinCos(site.Turn * MathF.PI / 180);
            return new Vector2(site.At.X, site.At.Z) - new Vector2(sin, cos) * (site.Reach + 1);
        }
    }

    [Fact]
    public void Ray_meets_the_ground_where_it_is()
    {
        using Undrawn screen = new();
        var ground = Battleground.Raise(Game.Scene, "Shatoy");
        foreach (var (x, z) in new[] { (95f, 40f), (30, 160), (150, 90) })
        {
            var at = ground.On(x, z);
            Vector3 way = Vector3.Normalize(new(.2f, -1, .7f));
            Assert.True(ground.TryHit(at - way * 60, way, out var hit));
            Assert.InRange(Vector3.Distance(at, hit), 0, .05f);
        }
        Assert.False(ground.TryHit(new(50, 30, 50), Vector3.UnitY, out _));
    }
}
