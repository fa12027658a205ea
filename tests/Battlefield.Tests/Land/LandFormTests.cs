using System.Numerics;
using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;

namespace Battlefield.Tests.Land;

public sealed class LandFormTests
{
    private static readonly BattleMap Battle = BattleMap.Get("Shatoy");
    private static readonly LandForm Land = new(Battle);

    [Fact]
    public void A_path_leads_from_every_tower_to_its_road() => Assert.All(
        Battle.Towers, static tower => Assert.InRange(Land.RoadDistance(tower.X * LandForm.Cell, tower.Z * LandForm.Cell), 0, 4));

    [Fact]
    public void Water_lies_flat_and_has_no_gaps()
    {
        var faces = Water.Fill(Land, Battle.Country.WaterHeight).SelectMany(static sheet => sheet.Triangles.Chunk(3).Select(joints =>
        {
            var (a, b, c) = (sheet.Positions[joints[0]], sheet.Positions[joints[1]], sheet.Positions[joints[2]]);
            return Vector3.Cross(b - a, c - a);
        })).ToArray();
        Assert.NotEmpty(faces);
        Assert.All(faces, face => Assert.InRange(Vector3.Distance(face, faces[0]), 0, .01f));
    }
}
