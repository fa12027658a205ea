using SharedKernel.Geometry;

namespace Domain.Tests.Kernel;

public class GroundGeometryTests
{
    [Fact]
    public void Normals_have_length_one()
    {
        Assert.Equal(GroundSurfaceNormal.Up, new GroundSurfaceNormal(0, 2, 0));
        Assert.Equal(0.6, new GroundSurfaceNormal(3, 0, 4).X, 12);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1e-10, 0, 0)]
    [InlineData(double.NaN, 1, 0)]
    [InlineData(0, double.PositiveInfinity, 0)]
    public void A_normal_needs_a_direction(double x, double y, double z) =>
        Assert.Throws<ArgumentOutOfRangeException>("x", () => new GroundSurfaceNormal(x, y, z));

    [Theory]
    [InlineData(1, 2, 3, true)]
    [InlineData(double.NaN, 2, 3, false)]
    [InlineData(1, double.NegativeInfinity, 3, false)]
    [InlineData(1, 2, double.PositiveInfinity, false)]
    public void A_ground_point_knows_whether_its_coordinates_are_finite(double x, double y, double z, bool finite) =>
        Assert.Equal(finite, new GroundTargetPoint(x, y, z).IsFinite);
}
