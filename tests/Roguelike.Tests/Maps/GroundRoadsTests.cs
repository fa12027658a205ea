using System.Numerics;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class GroundRoadsTests
{
    /// <summary>Wear above 1 turns into none when it is painted. A player would see specks of fresh grass in the middle of a path.</summary>
    [Fact]
    public void The_wear_of_painted_ground_never_exceeds_one()
    {
        foreach (var way in PassageLayout.Compute(ArenaMap.Parse("map", null), 2, 26))
        {
            var most = 0f;
            for (var along = -20f; along < 0; along += .125f)
            {
                for (var aside = -4f; aside < 4; aside += .125f)
                {
                    var point = way.Mouth + along * way.Out + aside * new Vector3(way.Out.Z, 0, -way.Out.X);
                    most = MathF.Max(most, GroundRoads.Trodden(way, point, way.Local(point)).Wear);
                }
            }
            Assert.InRange(most, .9f, 1);
        }
    }
}
