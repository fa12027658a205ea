using Domain.Combat.Identity;

namespace Domain.Combat.Damage;

/// <summary>The result of an attack on one target.</summary>
public readonly record struct DamageResult
{
    /// <summary>
    /// Difference between 1 and the next larger float, so the scale of rounding errors. <see cref="float.Epsilon"/> is far smaller: the
    /// least float above 0.
    /// </summary>
    public const float SinglePrecisionEpsilon = 1.1920928955078125e-07f;

    private DamageResult(
        in DamageRequest request, DamageOutcome outcome, DamageRejectionReason reason, float applied, float before, float after)
    {
        (Outcome, RejectionReason) = (outcome, reason);
        (RequestedAmount, AppliedAmount) = (request.Amount, applied);
        (HealthBefore, HealthAfter) = (before, after);
        (Source, AttackId) = (request.Source, request.AttackId);
    }

    public DamageOutcome Outcome { get; }

    public DamageRejectionReason RejectionReason { get; }

    public float RequestedAmount { get; }

    /// <summary>Health that the target really lost.</summary>
    public float AppliedAmount { get; }

    public float HealthBefore { get; }

    public float HealthAfter { get; }

    public CombatEntityReference? Source { get; }

    public AttackId? AttackId { get; }

    public bool IsInitialized => Outcome != DamageOutcome.Uninitialized;

    public static DamageResult MissingTarget(DamageRequest request) =>
        new(request, DamageOutcome.Rejected, DamageRejectionReason.MissingTarget, 0, 0, 0);

    public override int GetHashCode() => FieldHash.Of(
        (int)Outcome, (int)RejectionReason, RequestedAmount.GetHashCode(), AppliedAmount.GetHashCode(),
        HealthBefore.GetHashCode(), HealthAfter.GetHashCode(), Source.GetHashCode(), AttackId.GetHashCode());

    internal static DamageResult Refuse(in DamageRequest request, DamageRejectionReason reason, float health) =>
        reason is DamageRejectionReason.InvalidAmount or DamageRejectionReason.TargetDead
            ? new(request, DamageOutcome.Rejected, reason, 0, health, health)
            : throw new ArgumentOutOfRangeException(nameof(reason));

    internal static DamageResult Unchanged(in DamageRequest request, DamageOutcome outcome, float health) =>
        outcome is DamageOutcome.Evaded or DamageOutcome.Absorbed
            ? new(request, outcome, DamageRejectionReason.None, 0, health, health)
            : throw new ArgumentOutOfRangeException(nameof(outcome));

    /// <summary>Returns the result of an attack that took health. Throws if the numbers contradict one another.</summary>
    internal static DamageResult Dealt(in DamageRequest request, DamageOutcome outcome, float applied, float before, float after)
    {
        var requested = request.Amount;
        // The larger the numbers, the larger the rounding error of a subtraction.
        var tolerance = MathF.Max(1, MathF.Max(MathF.Abs(before), MathF.Abs(after))) * 2 * SinglePrecisionEpsilon;
        var consistent =
            IsAmount(requested) && IsAmount(applied) && IsAmount(before)
            && after >= 0 && after <= before && applied <= before && applied <= requested
            && MathF.Abs(before - applied - after) <= tolerance
            && outcome == (after > 0 ? DamageOutcome.Applied : DamageOutcome.Lethal);
        return consistent
            ? new(request, outcome, DamageRejectionReason.None, applied, before, after)
            : throw new ArgumentException(
                $"Invalid applied damage result. requested={requested:R}, applied={applied:R}, " +
                $"before={before:R}, after={after:R}, outcome={outcome}, recomputedAfter={before - applied:R}.");
    }

    private static bool IsAmount(float value) => float.IsFinite(value) && value > 0;
}

public enum DamageOutcome
{
    Uninitialized = 0,
    Rejected = 1,
    Evaded = 2,
    Absorbed = 3,
    Applied = 4,
    Lethal = 5,
}

public enum DamageRejectionReason
{
    None = 0,
    InvalidAmount = 1,
    TargetDead = 2,
    MissingTarget = 3,
}
