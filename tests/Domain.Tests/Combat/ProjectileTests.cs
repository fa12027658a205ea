using Domain.Combat.Projectiles;
using SharedKernel.Identifiers;

namespace Domain.Tests.Combat;

public class ProjectileTests
{
    [Theory]
    [InlineData(0, 0, 10, 0, 0)]
    [InlineData(0, 5, 10, 0, 5.773502691896258)]
    [InlineData(5, 0, 10, 10, 0)]
    [InlineData(20, 0, 10, 0, 0)]
    [InlineData(-20, 0, 10, -20 / 3.0, 0)]
    [InlineData(-10, 0, 10, -5, 0)]
    [InlineData(10, 0, 10, 0, 0)]
    [InlineData(0, 5, .001, 0, 0)]
    [InlineData(0, 5, double.NaN, 0, 0)]
    [InlineData(0, double.PositiveInfinity, 10, 0, 0)]
    public void A_shot_leads_its_target_by_the_time_it_flies(
        double velocityX, double velocityZ, double speed, double leadX, double leadZ)
    {
        var aim = ProjectileInterceptionPolicy.Predict(new(1, 2, 3), new(11, 2, 3), new(velocityX, 0, velocityZ), speed);

        Assert.Equal(11 + leadX, aim.X, 9);
        Assert.Equal(3 + leadZ, aim.Z, 9);
    }

    [Fact]
    public void Projectiles_that_can_not_fly_are_refused()
    {
        var id = CatalogId.Parse("projectile.stone");
        Refused.For("id", "A projectile profile ID is required.", () => new ProjectileFlightProfile(default, 0, 0, 0, 0, 0, 0));
        Refused.For("speed", () => new ProjectileFlightProfile(id, 0, -1, 0, 0, 0, 0));
        Refused.For("arcRatio", () => new ProjectileFlightProfile(id, 1, -1, 0, 0, 0, 0));
        Refused.For("lifetime", () => new ProjectileFlightProfile(id, 1, 0, double.PositiveInfinity, -1, 0, 0));
        Refused.For("effectDuration", () => new ProjectileFlightProfile(id, 1, 0, 1, 0, 0, double.NaN));
        Assert.False(new ProjectileFlightProfile(id, 1, 0, 1, 0, 0, 0).HasAreaDamage);
        Assert.True(ProjectileFlightProfile.Cannonball.HasAreaDamage);
    }
}
