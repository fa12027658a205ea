namespace Application.Match.Bots;

/// <summary>How a bot chooses its next target. Among equals it takes the one whose name sorts first, so that a match can be repeated.</summary>
public sealed partial class BotDecisionPolicy
{
    private const float WeakHealthFraction = 0.65f;

    private static bool IsHostile(BotTargetSnapshot target) =>
        target.Kind is BotTargetKind.HostileTower or BotTargetKind.HostileVillage;

    private static BotTargetSnapshot? FindThreatened(BotParticipantSnapshot snapshot) =>
        snapshot.Targets
            .Where(target => target is { Kind: BotTargetKind.OwnedTower or BotTargetKind.OwnedVillage, HostileInbound: > 0 })
            .Where(target => Pressure(target) > 0 || target.HealthFraction < WeakHealthFraction)
            .OrderByDescending(Pressure)
            .ThenBy(target => target.HealthFraction)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    private static int Pressure(BotTargetSnapshot target) =>
        target.HostileInbound - (target.FriendlyInbound + target.GarrisonedCombatUnits);

    /// <param name="onlyBegun">Whether to leave out places where the bot has nobody yet.</param>
    private static BotTargetSnapshot? FindExpansion(BotParticipantSnapshot snapshot, bool onlyBegun = false) =>
        snapshot.Targets
            .Where(target => target is { Kind: BotTargetKind.NeutralTower, RemainingContributions: > 0 } && (target.IsBegun || !onlyBegun))
            .OrderBy(target => target.HostileInbound)
            .ThenBy(target => target.DistanceSquared)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    /// <summary>
    /// Returns a free tower while the bot has too few, and later only one that it has begun, which is shut to all other villages.
    /// Otherwise returns its tower nearest to the enemy that can still be upgraded.
    /// </summary>
    private BotTargetSnapshot? FindInfrastructure(BotParticipantSnapshot snapshot, int activeTowers) =>
        FindExpansion(snapshot, onlyBegun: activeTowers >= settings.DesiredTowerCount)
        ?? snapshot.Targets
            .Where(target => target is { Kind: BotTargetKind.OwnedTower, IsMaxLevel: false, RemainingContributions: > 0 })
            .OrderBy(target => target.EnemyDistanceSquared)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    /// <summary>
    /// Returns the weakest hostile tower. Returns the weakest village instead if no tower is left, or if it is nearly destroyed and the
    /// bot holds most towers.
    /// </summary>
    private BotTargetSnapshot? FindAttack(BotParticipantSnapshot snapshot)
    {
        var tower = FindWeakest(snapshot, BotTargetKind.HostileTower);
        var village = FindWeakest(snapshot, BotTargetKind.HostileVillage);
        if (tower is null || village is null) return tower ?? village;

        var owned = snapshot.Targets.Count(target => target.Kind == BotTargetKind.OwnedTower);
        var holdsTheMap = owned > snapshot.Targets.Count(target => target.IsTower) / 2;
        return holdsTheMap && village.HealthFraction <= settings.VillageFinishHealthFraction ? village : tower;
    }

    private static BotTargetSnapshot? FindWeakest(BotParticipantSnapshot snapshot, BotTargetKind kind) =>
        snapshot.Targets
            .Where(target => target.Kind == kind)
            .OrderBy(target => target.HealthFraction)
            .ThenBy(target => target.Level)
            .ThenBy(target => target.DistanceSquared)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    private static string Name(BotTargetSnapshot target) => target.DestinationId.ToString();
}
