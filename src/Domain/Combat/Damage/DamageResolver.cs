using Domain.Combat.Health;
using SharedKernel.Random;

namespace Domain.Combat.Damage;

/// <summary>Calculates what an attack does to its target, without changing anything.</summary>
public sealed class DamageResolver
{
    public DamageResult Resolve(DamageRequest request, ProtectionProfile profile, HealthSnapshot health, IRandomSource random)
    {
        var before = health.Current;
        if (!float.IsFinite(request.Amount) || request.Amount <= 0)
            return DamageResult.Refuse(request, DamageRejectionReason.InvalidAmount, before);
        if (health.IsDead) return DamageResult.Refuse(request, DamageRejectionReason.TargetDead, before);

        ArgumentNullException.ThrowIfNull(random);
        if (request.CanEvade && profile.Evasion > Roll(random))
            return DamageResult.Unchanged(request, DamageOutcome.Evaded, before);

        var mitigated = (1 - profile.Armor) * request.Amount;
        if (mitigated <= 0) return DamageResult.Unchanged(request, DamageOutcome.Absorbed, before);

        var applied = MathF.Min(before, mitigated);
        var after = before - applied;
        return DamageResult.Dealt(request, after <= 0 ? DamageOutcome.Lethal : DamageOutcome.Applied, applied, before, after);
    }

    private static float Roll(IRandomSource random)
    {
        var roll = random.NextUnit();
        return roll is >= 0 and <= 1
            ? roll
            : throw new InvalidOperationException("IRandomSource returned a value outside [0,1].");
    }
}
