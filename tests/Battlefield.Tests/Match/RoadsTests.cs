using System.Numerics;
using Battlefield.Battles;
using Battlefield.Land.Maps;
using Battlefield.Match;
using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Tests.Match;

public sealed class RoadsTests
{
    [Fact]
    public void Armies_come_in_where_their_road_ends_and_not_where_the_crow_flies()
    {
        string[] rows = ["RRRR", "R..R", "C.VR"];
        var cells = new TerrainCell[4, 3];
        for (var x = 0; x < 4; x++)
            for (var z = 0; z < 3; z++)
                cells[x, z] = new(0, rows[2 - z][x] switch
                {
                    'R' => TerrainMarker.Road, 'C' => TerrainMarker.EnemyCamp, 'V' => TerrainMarker.Village, _ => TerrainMarker.Empty,
                });
        Assert.Equal(new Vector3(12, 0, 0), VillageApproach.Arrival(new(cells), new(0, 0), new(2, 0)));
    }

    /// <summary>A beginner may raise only one of the two towers. If this fails, some raids pass out of its reach.</summary>
    [Fact]
    public void Either_tower_of_the_tutorial_stands_beside_the_road_of_every_raid()
    {
        MapPoint home = new(9, 3);
        var map = BattleMap.Get("Tutorial");
        foreach (var camp in BattleTable.Of("Tutorial").Camps)
        {
            var way = VillageApproach.Way(map.Terrain, camp.Cell, home);
            Assert.All(map.Towers, tower => Assert.Contains(way, step => Math.Abs(step.X - tower.X) + Math.Abs(step.Z - tower.Z) == 1));
        }
    }
}
