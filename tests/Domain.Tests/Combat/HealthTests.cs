using Domain.Combat.Health;
using static Domain.Combat.Health.HealingPolicy;
using static Domain.Combat.Health.HealthChangeKind;
using static Domain.Combat.Health.HealthRejectionReason;
using static Domain.Combat.Health.MaximumHealthPolicy;

namespace Domain.Tests.Combat;

public class HealthTests
{
    public static TheoryData<
        float, float, Func<Health, HealthChange>, HealthChangeKind, HealthRejectionReason, float, float> Changes => new()
    {
        { 30, 100, health => health.Heal(20), Healed, None, 50, 100 },
        { 30, 100, health => health.Heal(200), Healed, None, 100, 100 },
        { 100, 100, health => health.Heal(5), Healed, None, 100, 100 },
        { 30, 100, health => health.Heal(0), Rejected, InvalidAmount, 30, 100 },
        { 30, 100, health => health.Heal(-1), Rejected, InvalidAmount, 30, 100 },
        { 30, 100, health => health.Heal(float.NaN), Rejected, InvalidAmount, 30, 100 },
        { 0, 100, health => health.Heal(10), Rejected, TargetDead, 0, 100 },
        { 0, 100, health => health.Heal(10, AllowRevive), Revived, None, 10, 100 },
        { 0, 0, health => health.Heal(10, AllowRevive), Rejected, NoCapacity, 0, 0 },
        { 0, 100, health => health.Revive(500), Revived, None, 100, 100 },
        { 0, 100, health => health.Revive(0), Rejected, InvalidAmount, 0, 100 },
        { 1, 100, health => health.Revive(10), Rejected, TargetAlive, 1, 100 },
        { 0, 0, health => health.Revive(10), Rejected, NoCapacity, 0, 0 },
        { 50, 100, health => health.ChangeMaximum(200, PreserveRatio), MaximumChanged, None, 100, 200 },
        { 50, 100, health => health.ChangeMaximum(200, ClampCurrent), MaximumChanged, None, 50, 200 },
        { 50, 100, health => health.ChangeMaximum(20, ClampCurrent), MaximumChanged, None, 20, 20 },
        { 50, 100, health => health.ChangeMaximum(0, PreserveRatio), MaximumChanged, None, 0, 0 },
        { 0, 0, health => health.ChangeMaximum(20, PreserveRatio), MaximumChanged, None, 0, 20 },
        { 50, 100, health => health.ChangeMaximum(-1, ClampCurrent), Rejected, InvalidAmount, 50, 100 },
        { 50, 100, health => health.ResetToFull(), Reset, None, 100, 100 },
        { 0, 0, health => health.ResetToFull(), Reset, None, 0, 0 },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void Health_changes_by_its_rules(
        float current, float maximum, Func<Health, HealthChange> act,
        HealthChangeKind kind, HealthRejectionReason reason, float currentAfter, float maximumAfter)
    {
        var health = Health.FromSnapshot(new(current, maximum));

        var change = act(health);

        Assert.Equal((kind, reason, kind != Rejected), (change.Kind, change.RejectionReason, change.Accepted));
        Assert.Equal(new(current, maximum), change.Before);
        Assert.Equal(new(currentAfter, maximumAfter), change.After);
        Assert.Equal(currentAfter - current, change.CurrentDelta);
        Assert.Equal(change.After, health.Snapshot);
    }

    [Theory]
    [InlineData(-5, 5, "Current health must be finite and non-negative.")]
    [InlineData(5, float.NaN, "Maximum health must be finite and non-negative.")]
    [InlineData(6, 5, "Current health cannot exceed maximum health.")]
    public void Impossible_health_is_refused(float current, float maximum, string message) =>
        Assert.StartsWith(
            message, Assert.Throws<ArgumentOutOfRangeException>(() => new HealthSnapshot(current, maximum)).Message);

    [Fact]
    public void Damage_can_not_take_more_than_there_is()
    {
        var health = new Health(10);

        Assert.Throws<InvalidOperationException>(() => health.CommitDamage(10.5f));
        Assert.Equal(10, health.Snapshot.Current);
        Assert.True(health.CommitDamage(10).IsDead);
    }
}
