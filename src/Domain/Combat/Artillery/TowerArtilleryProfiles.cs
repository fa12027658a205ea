using static Domain.Combat.Artillery.CombatFeedback;

namespace Domain.Combat.Artillery;

/// <summary>The artillery that towers carry. Each mount knows its own by the place in the list.</summary>
public static class TowerArtilleryProfiles
{
    public static IReadOnlyList<TowerArtilleryProfile> FinalFour { get; } =
    [
        // damage, range, period, turn, tolerance, feedback, delay, cap
        new(3, 1.4, 3, 180, 10, ProjectileImpact, 0, 40),
        new(5, 1.4, 5, 90, 5, ArtilleryStrike, 0, 40),
        new(5, 1.6, 10, 90, 5, ArtilleryStrike, 0, 48),
        new(20, 3, 6, 180, 10, ArcherAttack, 0),
    ];
}
