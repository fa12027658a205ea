using Domain.Combat.Identity;
using SharedKernel.Random;

namespace Domain.Combat.Damage;

/// <summary>Applies damage. All damage to any fighter's health goes through this class.</summary>
public sealed class DamageService
{
    private readonly DamageResolver resolver;

    public DamageService(DamageResolver resolver)
    {
        ArgumentNullException.ThrowIfNull(resolver);
        this.resolver = resolver;
    }

    /// <summary>Damages the target, if there is one.</summary>
    public DamageResult Apply(DamageRequest request, IDamageable? target, IRandomSource random)
    {
        if (target is null) return DamageResult.MissingTarget(request);

        var health = HealthOf(target);
        var before = health.Snapshot;
        var result = resolver.Resolve(request, target.Protection, before, random);
        if (result.Outcome is DamageOutcome.Applied or DamageOutcome.Lethal)
        {
            var after = health.CommitDamage(result.AppliedAmount);
            if (after.Current != result.HealthAfter || after.Maximum != before.Maximum)
                throw new InvalidOperationException("Damage resolution and commit diverged.");
        }
        return result;
    }

    /// <summary>Damages the target. If it dies, its death is passed to <paramref name="deathSink"/>.</summary>
    public DamageResult Apply(
        DamageRequest request,
        IDamageable? target,
        IRandomSource random,
        CombatDeathDescriptor victim,
        Action<CombatDeathFact> deathSink)
    {
        ArgumentNullException.ThrowIfNull(deathSink);
        var result = Apply(request, target, random);
        if (result.Outcome == DamageOutcome.Lethal) deathSink(CreateDeathFact(request, victim, CombatDeathSource.Attack));
        return result;
    }

    /// <summary>Damages the target. Only if it dies is <paramref name="describeVictim"/> called.</summary>
    public DamageResult ApplyWithDeathFact(
        DamageRequest request,
        IDamageable? target,
        IRandomSource random,
        Func<CombatDeathDescriptor> describeVictim,
        out CombatDeathFact? deathFact)
    {
        ArgumentNullException.ThrowIfNull(describeVictim);
        var result = Apply(request, target, random);
        deathFact = result.Outcome == DamageOutcome.Lethal
            ? CreateDeathFact(request, describeVictim(), CombatDeathSource.Attack)
            : null;
        return result;
    }

    /// <summary>Kills the target in the name of the game, whatever its protection.</summary>
    public DamageResult ForceKill(IDamageable? target, CombatDeathDescriptor victim, Action<CombatDeathFact> deathSink)
    {
        ArgumentNullException.ThrowIfNull(deathSink);
        if (target is null) return DamageResult.MissingTarget(default);

        var health = HealthOf(target);
        var before = health.Snapshot;
        var request = new DamageRequest(before.Current);
        if (before.IsDead) return DamageResult.Refuse(request, DamageRejectionReason.TargetDead, before.Current);

        health.CommitDamage(before.Current);
        deathSink(CreateDeathFact(request, victim, CombatDeathSource.Administrative));
        return DamageResult.Dealt(request, DamageOutcome.Lethal, before.Current, before.Current, 0);
    }

    private static Health.Health HealthOf(IDamageable target) =>
        target.Health ?? throw new InvalidOperationException("Damageable target returned no Health owner.");

    private static CombatDeathFact CreateDeathFact(in DamageRequest request, in CombatDeathDescriptor victim, CombatDeathSource source) =>
        new(
            victim.DeathId, request.AttackId, request.Source?.RuntimeId, victim.VictimId, request.SourceTeam,
            victim.VictimTeam, victim.VictimTraits, victim.AuthoredRewardId, victim.AuthoredReward, source);
}

/// <summary>A target that can be damaged.</summary>
public interface IDamageable
{
    Health.Health Health { get; }

    ProtectionProfile Protection { get; }
}
