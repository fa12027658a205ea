using Domain.Combat.Damage;
using Engine;
using Varrow.EngineRuntime;

namespace Varrow.Tests.EngineRuntime;

public sealed class HealthAndDamageTests : IDisposable
{
    private readonly SceneObject fighter = new("fighter");
    private readonly List<string> news = [];
    private readonly HealthComponent health;
    private readonly DamageReceiverComponent receiver;

    public HealthAndDamageTests()
    {
        receiver = fighter.Add<CombatTargetComponent>().Receiver;
        health = fighter.Get<HealthComponent>()!;
        receiver.DeathFactEmitted += fact => news.Add($"fact {fact.DeathId} {fact.AuthoredReward}");
        health.OnHealthChanged += current => news.Add($"health {current} {(health.IsDead ? "dead" : "alive")}");
        health.OnDeath += () => news.Add($"death {(health.IsDead ? "dead" : "alive")}");
    }

    public void Dispose() => fighter.DestroyNow();

    [Fact]
    public void Armour_takes_its_share_and_only_the_loss_is_told()
    {
        receiver.ConfigureProtection(.25f, 0);
        Assert.Equal(70, receiver.ApplyDamage(new(40)).HealthAfter);
        Assert.Equal(["health 70 alive"], news);
    }

    [Fact]
    public void A_kill_is_recorded_then_told_as_a_hit_and_last_as_a_death()
    {
        receiver.ApplyDamage(new(100));
        var victim = CombatIdentityComponent.FromObject(receiver);
        Assert.Equal([$"fact death.{victim}.1 100", "health 0 alive", "death dead"], news);
    }

    [Fact]
    public void A_death_is_reported_even_if_a_combat_trait_is_invalid()
    {
        fighter.Add<CombatTraitsComponent>().AuthoredTraits = [" misspelt", "combat.unit"];
        receiver.ApplyDamage(new(100));
        Assert.Equal("death dead", news[^1]);
    }

    [Fact]
    public void A_failing_listener_does_not_stop_a_death_from_being_reported()
    {
        health.OnHealthChanged += _ => throw new InvalidOperationException("deaf");
        health.OnHealthChanged += _ => news.Add("second listener");
        var error = Assert.Throws<InvalidOperationException>(() => receiver.ApplyDamage(new(100)));
        Assert.Equal("deaf", error.Message);
        Assert.Equal(["second listener", "death dead"], news[^2..]);
    }

    [Fact]
    public void A_fighter_healed_by_a_listener_does_not_die()
    {
        health.OnHealthChanged += current =>
        {
            if (current <= 0) health.Heal(5);
        };
        receiver.ApplyDamage(new(100));
        Assert.DoesNotContain(news, static line => line.StartsWith("death", StringComparison.Ordinal));
        Assert.Equal(5, health.CurrentHealth);
    }

    [Theory]
    [InlineData(150, 100, 100, false)]
    [InlineData(-1, 100, 0, true)]
    [InlineData(50, -3, 0, true)]
    public void Set_values_are_brought_into_range_and_kill_when_nothing_is_left(float current, float max, float left, bool dies)
    {
        health.SetCurrentAndMaxHealth(current, max);
        Assert.Equal(left, health.CurrentHealth);
        Assert.Equal(dies, news.Contains("death dead"));
    }

    [Fact]
    public void A_replica_follows_its_host_without_dying_here()
    {
        health.ApplyReplicaSnapshot(new(0, 80));
        Assert.True(health.IsDead);
        Assert.Empty(news);
    }

    [Fact]
    public void An_invulnerable_object_can_still_be_killed_by_the_game_itself()
    {
        receiver.SetDamageEnabled(false);
        Assert.Equal(DamageRejectionReason.MissingTarget, receiver.ApplyDamage(new(40)).RejectionReason);
        Assert.Equal(DamageOutcome.Lethal, receiver.ForceKillAdministrative().Outcome);
        Assert.Equal(DamageRejectionReason.TargetDead, receiver.ForceKillAdministrative().RejectionReason);
    }

    [Fact]
    public void A_change_of_team_raises_the_events_for_both_team_types()
    {
        var team = fighter.Get<TeamMembership>()!;
        team.MembershipChanged += change => news.Add($"{change.Previous} to {change.Current}");
        team.TeamChanged += now => news.Add(now.ToString());
        team.SetTeam(CombatTeam.Enemy);
        team.SetTeam(CombatTeam.Enemy);
        Assert.Equal(["team.1 to team.enemy", "Enemy"], news);
        Assert.True(team.IsHostileTo(CombatTeam.Team3));
        Assert.False(team.IsHostileTo(CombatTeam.Neutral));
    }
}
