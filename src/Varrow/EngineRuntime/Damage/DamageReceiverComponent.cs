using Domain.Combat.Damage;
using Domain.Combat.Health;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Varrow.EngineRuntime;

/// <summary>Receives the damage for a scene object. All damage to the object goes through this component.</summary>
[OnlyOne]
[Requires(typeof(HealthComponent), typeof(CombatIdentityComponent))]
public sealed class DamageReceiverComponent : Component, IDamageable
{
    private static readonly CatalogId DefaultRewardId = CatalogId.Parse("reward.enemy.health");

    private readonly DamageService damageService = new(new());
    private readonly EngineRandomSource randomSource = new();
    private readonly Func<CombatDeathDescriptor> describeVictim;
    private HealthComponent? healthComponent;
    private int deathSequence;

    public DamageReceiverComponent() => describeVictim = DescribeVictim;

    public event Action<CombatDeathFact>? DeathFactEmitted;

    public Health Health => HealthOwner.Binding.State;

    public ProtectionProfile Protection { get; private set; }

    public bool CanReceiveDamage { get; private set; } = true;

    public bool IsDead => HealthOwner.IsDead;

    private HealthComponent HealthOwner
    {
        get
        {
            if (healthComponent == null) healthComponent = Get<HealthComponent>();
            if (healthComponent == null) healthComponent = Add<HealthComponent>();
            return healthComponent;
        }
    }

    /// <summary>Sets the share of damage that is taken off and the probability that a blow is evaded. Each is kept between 0 and 1.</summary>
    public void ConfigureProtection(float armor, float evasion) => Protection = new(Share(armor), Share(evasion));

    public void SetDamageEnabled(bool value) => CanReceiveDamage = value;

    /// <summary>
    /// Damages this object. If it dies, listeners first get the record of the death, then the change of health, then the death itself.
    /// </summary>
    public DamageResult ApplyDamage(DamageRequest request, ICombatDeathFactSink? deathSink = null)
    {
        if (!CanReceiveDamage) return DamageResult.MissingTarget(request);
        var health = HealthOwner;
        var result = damageService.ApplyWithDeathFact(request, this, randomSource, describeVictim, out var deathFact);
        try
        {
            if (deathFact is { } fact) Publish(fact, deathSink);
        }
        finally
        {
            health.PublishDamageResult(result);
        }
        return result;
    }

    /// <summary>Kills this object in the name of the game, whatever its protection.</summary>
    public DamageResult ForceKillAdministrative()
    {
        var health = HealthOwner;
        var result = damageService.ForceKill(this, DescribeVictim(), fact => Publish(fact, null));
        health.PublishDamageResult(result);
        return result;
    }

    protected override void OnCreate() => _ = HealthOwner;

    private static float Share(float value) => float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);

    private void Publish(CombatDeathFact fact, ICombatDeathFactSink? deathSink)
    {
        deathSequence++;
        ListenerCalls calls = default;
        calls.Tell(DeathFactEmitted, fact);
        if (deathSink is not null) calls.Tell(deathSink.Publish, fact);
        calls.Finish();
    }

    private CombatDeathDescriptor DescribeVictim()
    {
        var victim = CombatIdentityComponent.FromObject(this);
        var membership = Get<TeamMembership>();
        var traits = Get<CombatTraitsComponent>();
        return new(
            new($"death.{victim}.{deathSequence + 1}"), victim,
            membership != null ? membership.Team : TeamId.Neutral,
            traits != null ? traits.Traits : null,
            DefaultRewardId, HealthOwner.MaxHealth);
    }
}
