using Content.Strongholds.Siege;

namespace Battlefield.Tests.Strongholds;

public sealed class ArtilleryMotionTests
{
    [Theory]
    [InlineData(ArtilleryMechanism.Ballista, 5, 2.4)]
    [InlineData(ArtilleryMechanism.Ballista, .3, .72)]
    [InlineData(ArtilleryMechanism.Trebuchet, 2, 2)]
    public void A_shot_takes_its_period_within_limits(ArtilleryMechanism kind, float period, double cycle) =>
        Assert.Equal(cycle, ArtilleryMotion.CycleTime(kind, period), .0001);

    [Theory]
    [InlineData(0, 1)]
    [InlineData(.12f, 0)]
    [InlineData(.5f, .16667)]
    [InlineData(.92f, .5)]
    [InlineData(1.52f, 1)]
    public void A_bow_snaps_and_is_wound_back_click_by_click(float elapsed, double drawn) =>
        Assert.Equal(drawn, ArtilleryMotion.Draw(elapsed, 1.52f), .0001);

    [Theory]
    [InlineData(.35f, 25)]
    [InlineData(.7f, 100)]
    [InlineData(.9f, 114)]
    [InlineData(2, 0)]
    public void An_arm_swings_past_its_release_and_comes_back(float elapsed, double degrees) =>
        Assert.Equal(degrees, ArtilleryMotion.ArmAngle(elapsed, 2, 100), .001);

    [Fact]
    public void A_cannon_kicks_and_its_crew_reaches_for_the_next_charge()
    {
        Assert.Equal((1, 0), (CannonCartMotion.Recoil(.09f), CannonCartMotion.Recoil(.8f)));
        Assert.Equal((0, 1, 0), (CannonCartMotion.ReloadReach(.5f), CannonCartMotion.ReloadReach(1.4f), CannonCartMotion.ReloadReach(2.4f)));
    }
}
