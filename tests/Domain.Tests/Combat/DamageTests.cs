using Domain.Combat.Damage;
using Domain.Combat.Health;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Random;
using SharedKernel.Teams;
using static Domain.Combat.Damage.DamageOutcome;
using static Domain.Combat.Damage.DamageRejectionReason;

namespace Domain.Tests.Combat;

public class DamageTests
{
    private static readonly CombatDeathDescriptor Victim =
        new(new("death.1"), new(7), TeamId.Enemy, [CombatTraitId.Unit], CatalogId.Parse("reward.thrall"), 12);

    private readonly DamageService service = new(new());
    private readonly List<CombatDeathFact> deaths = [];

    [Theory]
    [InlineData(100, 0.25f, 40, Applied, None, 30, 70)]
    [InlineData(10, 0, 40, Lethal, None, 10, 0)]
    [InlineData(40, 0, 40, Lethal, None, 40, 0)]
    [InlineData(100, 1, 40, Absorbed, None, 0, 100)]
    [InlineData(100, 0, 0, Rejected, InvalidAmount, 0, 100)]
    [InlineData(100, 0, -5, Rejected, InvalidAmount, 0, 100)]
    [InlineData(100, 0, float.PositiveInfinity, Rejected, InvalidAmount, 0, 100)]
    [InlineData(0, 0, float.NaN, Rejected, InvalidAmount, 0, 0)]
    [InlineData(0, 0, 5, Rejected, TargetDead, 0, 0)]
    public void Armour_and_what_is_left_decide_what_a_blow_takes(
        float current, float armour, float amount,
        DamageOutcome outcome, DamageRejectionReason reason, float applied, float after)
    {
        var target = new Target(current, new(armour, 0));

        var result = service.Apply(new(amount), target, new Luck(0), Victim, deaths.Add);

        Assert.Equal((outcome, reason, amount), (result.Outcome, result.RejectionReason, result.RequestedAmount));
        Assert.Equal((applied, current, after), (result.AppliedAmount, result.HealthBefore, result.HealthAfter));
        Assert.Equal(after, target.Health.Snapshot.Current);
        Assert.Equal(outcome == Lethal ? 1 : 0, deaths.Count);
    }

    [Theory]
    [InlineData(0.5f, 0.49f, Evaded)]
    [InlineData(0.5f, 0.5f, Applied)]
    [InlineData(0, 0, Applied)]
    [InlineData(1, 1, Applied)]
    public void Evasion_must_beat_the_roll(float evasion, float roll, DamageOutcome outcome)
    {
        var luck = new Luck(roll);

        Assert.Equal(outcome, service.Apply(new(10, canEvade: true), new Target(100, new(0, evasion)), luck).Outcome);
        Assert.Equal(1, luck.Rolls);
    }

    [Theory]
    [InlineData(1.5f)]
    [InlineData(-0.1f)]
    [InlineData(float.NaN)]
    public void A_random_roll_is_made_only_for_evadable_damage_and_must_be_valid(float roll)
    {
        var target = new Target(100, new(0, 0.5f));

        Assert.Equal(Applied, service.Apply(new(10), target, new Luck(roll)).Outcome);
        Assert.Throws<InvalidOperationException>(() => service.Apply(new(10, canEvade: true), target, new Luck(roll)));
        Assert.Throws<ArgumentNullException>("random", () => service.Apply(new(10), target, null!));
        Assert.Equal(90, target.Health.Snapshot.Current);
    }

    [Fact]
    public void A_death_names_its_attacker_when_the_match_knows_one()
    {
        var attack = new AttackId("swing.3");
        var byThrall = new DamageRequest(50, false, CombatEntityReference.FromRuntime(new(42)), attack, TeamId.Team1);
        var tower = CombatEntityReference.FromScene(SceneEntityId.Parse("tower.2"));
        var byTower = new DamageRequest(50, false, tower, attack, TeamId.Team2);

        service.ApplyWithDeathFact(byThrall, new Target(50), new Luck(0), () => Victim, out var fact);
        service.Apply(byTower, new Target(50), new Luck(0), Victim, deaths.Add);

        var death = Assert.NotNull(fact);
        Assert.Equal((new RuntimeEntityId(42), TeamId.Team1, attack), (death.AttackerId, death.AttackerTeam, death.AttackId));
        Assert.Equal((new RuntimeEntityId(7), TeamId.Enemy, 12.0), (death.VictimId, death.VictimTeam, death.AuthoredReward));
        Assert.Equal([CombatTraitId.Unit], death.VictimTraits);
        Assert.Equal((null, TeamId.Team2), (deaths[0].AttackerId, deaths[0].AttackerTeam));
        Assert.Equal(CombatDeathSource.Attack, deaths[0].Source);
    }

    [Fact]
    public void A_victims_details_are_requested_only_after_its_death()
    {
        service.ApplyWithDeathFact(
            new(5), new Target(50), new Luck(0), () => throw new InvalidOperationException("It lives."), out var death);

        Assert.Null(death);
    }

    [Fact]
    public void Damage_to_a_missing_target_is_rejected()
    {
        var source = CombatEntityReference.FromRuntime(new(42));

        var result = service.Apply(new(5, false, source), null, new Luck(0), Victim, deaths.Add);

        Assert.Equal((Rejected, MissingTarget), Outcome(result));
        Assert.Equal((5f, source), (result.RequestedAmount, result.Source));
        Assert.Equal((Rejected, MissingTarget), Outcome(service.ForceKill(null, Victim, deaths.Add)));
        Assert.Empty(deaths);
    }

    [Fact]
    public void The_game_can_kill_any_target_but_only_once()
    {
        var target = new Target(35, new(1, 1));

        var kill = service.ForceKill(target, Victim, deaths.Add);
        var again = service.ForceKill(target, Victim, deaths.Add);

        Assert.Equal((Lethal, 35f, 35f, 0f), (kill.Outcome, kill.RequestedAmount, kill.AppliedAmount, kill.HealthAfter));
        Assert.Equal((Rejected, TargetDead), Outcome(again));
        var death = Assert.Single(deaths);
        Assert.Equal((CombatDeathSource.Administrative, null, null), (death.Source, death.AttackId, death.AttackerTeam));
    }

    [Fact]
    public void Health_that_changes_while_a_blow_is_worked_out_is_a_fault()
    {
        var target = new Target(100);
        target.WhenAsked = () => target.Health.ChangeMaximum(80, MaximumHealthPolicy.ClampCurrent);

        Assert.Throws<InvalidOperationException>(() => service.Apply(new(10), target, new Luck(0)));
    }

    [Theory]
    [InlineData(-0.1f, 0, "armor")]
    [InlineData(0, 1.1f, "evasion")]
    [InlineData(float.NaN, 0, "armor")]
    public void Armour_and_evasion_must_lie_between_0_and_1(float armour, float evasion, string parameter) =>
        Assert.Throws<ArgumentOutOfRangeException>(parameter, () => new ProtectionProfile(armour, evasion));

    [Fact]
    public void A_damage_request_refuses_empty_ids()
    {
        Assert.Throws<ArgumentException>("source", () => new DamageRequest(1, false, default(CombatEntityReference)));
        Assert.Throws<ArgumentException>("attackId", () => new DamageRequest(1, false, null, default(AttackId)));
        Assert.Throws<ArgumentException>("sourceTeam", () => new DamageRequest(1, false, null, null, default(TeamId)));
    }

    [Fact]
    public void Figures_of_a_blow_that_disagree_are_named()
    {
        var error = Assert.Throws<ArgumentException>(() => DamageResult.Dealt(new(10), Applied, 10, 100, 95.5f));

        Assert.Equal(
            "Invalid applied damage result. requested=10, applied=10, " +
            "before=100, after=95.5, outcome=Applied, recomputedAfter=90.",
            error.Message);
    }

    private static (DamageOutcome, DamageRejectionReason) Outcome(DamageResult result) =>
        (result.Outcome, result.RejectionReason);

    private sealed class Target(float current, ProtectionProfile protection = default) : IDamageable
    {
        public Action WhenAsked { get; set; } = () => { };

        public Health Health { get; } = Health.FromSnapshot(new(current, 100));

        public ProtectionProfile Protection
        {
            get
            {
                WhenAsked();
                return protection;
            }
        }
    }

    private sealed class Luck(float roll) : IRandomSource
    {
        public int Rolls { get; private set; }

        public float NextUnit()
        {
            Rolls++;
            return roll;
        }
    }
}
