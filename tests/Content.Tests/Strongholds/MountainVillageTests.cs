using Content.Strongholds.Village;

namespace Content.Tests.Strongholds;

public sealed class MountainVillageTests
{
    /// <summary>People brush past the end of the wall's footprint, and so they once walked through the gate's piers.</summary>
    [Fact]
    public void No_stone_stands_where_people_pass_the_gate()
    {
        var end = MountainVillage.Footprints.Where(static block => block.Middle.Y < -10)
            .Min(static block => MathF.Abs(block.Middle.X) - block.Size.X / 2);
        foreach (var corner in MountainVillage.Build().Body.Vertices.ToArray())
            if (corner.Place is { Y: > .1f and < 2.5f, Z: < -9.5f } at)
                Assert.True(MathF.Abs(at.X) > end + .3f, $"stone at {at}, people at {end:0.0} m from the middle");
    }

    /// <summary>Recruits once walked through the hearth's fire and over its benches.</summary>
    [Fact]
    public void Nothing_stands_between_the_middle_and_the_gate()
    {
        foreach (var corner in MountainVillage.Build().Body.Vertices.ToArray())
            Assert.False(
                corner.Place is { X: > -1.8f and < 1.8f, Y: > .1f and < 2.5f, Z: > -10 and < -1 }, $"something stands at {corner.Place}");
    }
}
