namespace Application.Match.Bots;

/// <summary>Which place a bot turns to. Among equals it is the one whose name sorts first, so a match can be repeated.</summary>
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

    private static BotTargetSnapshot? FindExpansion(BotParticipantSnapshot snapshot) =>
        snapshot.Targets
            .Where(target => target is { Kind: BotTargetKind.NeutralTower, RemainingContributions: > 0 })
            .OrderBy(target => target.HostileInbound)
            .ThenBy(target => target.DistanceSquared)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    /// <summary>The tower nearest to the enemy in which there are too few archers, or will be.</summary>
    private BotTargetSnapshot? FindUnguarded(BotParticipantSnapshot snapshot) => settings.GuardsOfTower < 1 ? null : snapshot.Targets
        .Where(target => target.Kind == BotTargetKind.OwnedTower && target.RequirementFor(Archer) > 0 && Guards(target) < settings.GuardsOfTower)
        .OrderBy(target => target.EnemyDistanceSquared)
        .ThenBy(Name, StringComparer.Ordinal)
        .FirstOrDefault();

    private static int Guards(BotTargetSnapshot tower) => tower.GarrisonedCombatUnits + tower.FriendlyInbound;

    /// <summary>A new tower while there are too few, else the own one nearest to the enemy that can still be raised.</summary>
    private BotTargetSnapshot? FindInfrastructure(BotParticipantSnapshot snapshot, int activeTowers) =>
        (activeTowers < settings.DesiredTowerCount ? FindExpansion(snapshot) : null)
        ?? snapshot.Targets
            .Where(target => target is { Kind: BotTargetKind.OwnedTower, IsMaxLevel: false, RemainingContributions: > 0 })
            .OrderBy(target => target.EnemyDistanceSquared)
            .ThenBy(Name, StringComparer.Ordinal)
            .FirstOrDefault();

    /// <summary>The weakest hostile tower; a village when no tower is left, or when it is nearly down and the map held.</summary>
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
