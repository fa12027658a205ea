using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;

namespace Battlefield.Tests.Land;

public sealed class TurfTests
{
    [Theory]
    [InlineData("Shatoy")]
    [InlineData("ItumKali")]
    public void The_simplified_ground_has_the_same_heights_and_extent(string name)
    {
        var battle = BattleMap.Get(name);
        LandForm land = new(battle);
        var squares = GroundMesh.Lay(land, battle.Country, every: 2).ToArray();

        Assert.Equal(land.High.X, squares.Max(static square => square.Positions.Max(static at => at.X)), .01f);
        Assert.Equal(land.High.Y, squares.Max(static square => square.Positions.Max(static at => at.Z)), .01f);
        var off = squares.SelectMany(square => square.Triangles.Chunk(3).Select(joints =>
        {
            var middle = (square.Positions[joints[0]] + square.Positions[joints[1]] + square.Positions[joints[2]]) / 3;
            return (Off: MathF.Abs(middle.Y - land.HeightAt(middle.X, middle.Z)), Normal: land.NormalAt(middle.X, middle.Z));
        })).Where(static at => at.Normal.Y > .75f).Select(static at => at.Off).Order().ToArray();
        Assert.InRange(off[(int)(off.Length * .99f)], 0, .3f);
    }
}
