using Domain.Combat.Artillery;
using Domain.Combat.Targeting;
using SharedKernel.Teams;

namespace Domain.Tests.Combat;

public class TowerArtilleryTests
{
    [Theory]
    [InlineData(0, 20, 1, 30, 28, 6)]
    [InlineData(0, 20, .5, 30, 14, 6)]
    [InlineData(0, 50, .5, 30, 20, 6)]
    [InlineData(2, 50, 1, 50, 48, 20)]
    [InlineData(3, 50, 1, 200, 150, 12)]
    [InlineData(1, -5, 1, 50, 0, 10)]
    public void A_mount_is_as_strong_as_its_tower_allows(
        int profile, double towerRange, double environment, double damage, double range, double period)
    {
        var decision = Decide(profile, 0, towerRange: towerRange, environment: environment, foeAt: 1000);

        Assert.Equal((damage, range, period), (decision.Damage, decision.Range, decision.Period));
        Assert.Equal((true, false), (decision.TargetId.IsEmpty, decision.ShouldFire));
    }

    [Theory]
    [InlineData(0, 7, .5, true, 7, true)]
    [InlineData(1, 7, .5, true, 7, false)]
    [InlineData(1, 7, .05, true, 4.5, false)]
    [InlineData(1, -5, 0, true, 0, true)]
    [InlineData(0, -12, 1, true, 12, false)]
    [InlineData(3, 0, -1, true, 0, true)]
    [InlineData(0, 0, 1, false, 0, false)]
    public void A_mount_turns_and_fires_once_it_is_aimed(
        int profile, double error, double seconds, bool ready, double turn, bool fires)
    {
        var decision = Decide(profile, error, seconds, ready);

        Assert.Equal((2ul, turn, fires), (decision.TargetId.Value, decision.TurnDegrees, decision.ShouldFire));
    }

    [Fact]
    public void Artillery_that_makes_no_sense_is_refused()
    {
        Refused.For("damageMultiplier", () => new TowerArtilleryProfile(0, 0, 1, 1, 0, 0, 0));
        Refused.For("aimToleranceDegrees", () => new TowerArtilleryProfile(1, 1, 1, 1, -1, 0, -1));
        Refused.For("maximumRange", () => new TowerArtilleryProfile(1, 1, 1, 1, 0, 0, 0, double.PositiveInfinity));
        Refused.For(
            "profile", () => TowerArtilleryController.Decide(default, default, default, 0, 0, 0, null!, 0, 0, true, null!));
    }

    private static TowerArtilleryDecision Decide(
        int profile, double error, double seconds = 1, bool ready = true,
        double towerRange = 20, double environment = 1, double foeAt = 10) =>
        TowerArtilleryController.Decide(
            new(1), TeamId.Team1, default, 10, towerRange, 2, TowerArtilleryProfiles.FinalFour[profile], error, seconds, ready,
            [new(new(2), TeamId.Enemy, new(foeAt, 0, 0), true, true, CombatTraitSet.Empty)], environment);
}
