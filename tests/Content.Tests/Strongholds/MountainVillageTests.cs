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
}
