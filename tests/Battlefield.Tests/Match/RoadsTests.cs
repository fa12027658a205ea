using System.Numerics;
using Battlefield.Match;
using Domain.World;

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
        Assert.Equal(new Vector3(12, 0, 0), Roads.Arrival(new(cells), new(0, 0), new(2, 0)));
    }
}
