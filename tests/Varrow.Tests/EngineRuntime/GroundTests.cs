using System.Numerics;
using Varrow.EngineRuntime;

namespace Varrow.Tests.EngineRuntime;

public sealed class GroundTests
{
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(90, 1, 0)]
    [InlineData(-45, -.7071068f, .7071068f)]
    [InlineData(180, 0, -1)]
    public void A_direction_and_its_degrees_lead_to_each_other(float yaw, float x, float z)
    {
        Assert.True(Vector3.Distance(new(x, 0, z), Ground.Toward(yaw)) < 1e-5f);
        Assert.Equal(yaw, Ground.Yaw(new Vector3(x, 7, z) * 3), 3);
    }

    [Fact]
    public void A_way_that_only_rises_has_no_heading()
    {
        Assert.Equal(Vector3.UnitX, Ground.Heading(new(4, 9, 0), Vector3.UnitZ));
        Assert.Equal(Vector3.UnitZ, Ground.Heading(new(.01f, 9, 0), Vector3.UnitZ));
    }
}
