using static Domain.Combat.Artillery.CombatFeedback;

namespace Domain.Combat.Artillery;

/// <summary>A kind of artillery on a tower. Its strength is that of its tower times these factors.</summary>
public sealed class TowerArtilleryProfile
{
    public TowerArtilleryProfile(
        double damageMultiplier,
        double rangeMultiplier,
        double periodMultiplier,
        double turnDegreesPerSecond,
        double aimToleranceDegrees,
        CombatFeedback feedback,
        double animationDelay,
        double maximumRange = double.MaxValue)
    {
        Require.Positive(damageMultiplier);
        Require.Positive(rangeMultiplier);
        Require.Positive(periodMultiplier);
        Require.Positive(turnDegreesPerSecond);
        Require.NotNegative(aimToleranceDegrees);
        Require.NotNegative(animationDelay);
        Require.Positive(maximumRange);
        (DamageMultiplier, RangeMultiplier, MaximumRange) = (damageMultiplier, rangeMultiplier, maximumRange);
        (PeriodMultiplier, TurnDegreesPerSecond) = (periodMultiplier, turnDegreesPerSecond);
        (AimToleranceDegrees, Feedback, AnimationDelay) = (aimToleranceDegrees, feedback, animationDelay);
    }

    public double DamageMultiplier { get; }

    public double RangeMultiplier { get; }

    /// <summary>Metres to which the range is limited, however far the tower itself shoots.</summary>
    public double MaximumRange { get; }

    public double PeriodMultiplier { get; }

    public double TurnDegreesPerSecond { get; }

    /// <summary>Most degrees by which the aim may be off when it fires.</summary>
    public double AimToleranceDegrees { get; }

    public CombatFeedback Feedback { get; }

    public double AnimationDelay { get; }

    /// <summary>Returns the range in metres. Weather and light reduce it after <see cref="MaximumRange"/> was applied.</summary>
    public double EffectiveRange(double ownerRange, double environmentMultiplier = 1) =>
        Math.Min(MaximumRange, Math.Max(0, ownerRange) * RangeMultiplier) * environmentMultiplier;
}

/// <summary>The kinds of artillery on towers. Each mount finds its own by its index in the list.</summary>
public static class TowerArtilleryProfiles
{
    public static IReadOnlyList<TowerArtilleryProfile> FinalFour { get; } =
    [
        new(damageMultiplier: 3, rangeMultiplier: 1.4, periodMultiplier: 3, turnDegreesPerSecond: 180, aimToleranceDegrees: 10,
            ProjectileImpact, animationDelay: 0, maximumRange: 40),
        new(5, 1.4, 5, 90, 5, ArtilleryStrike, 0, 40),
        new(5, 1.6, 10, 90, 5, ArtilleryStrike, 0, 48),
        new(20, 3, 6, 180, 10, ArcherAttack, 0),
    ];
}
