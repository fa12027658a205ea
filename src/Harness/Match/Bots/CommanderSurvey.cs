using System.Numerics;
using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.World.Generation;

namespace Harness.Match;

/// <summary>
/// Describes a battle against camps to a bot that knows matches between players. A camp appears as a hostile tower, of level 0 while it
/// sleeps. The enemy is as near to a tower as the least guarded road by which armies come. The village is among the places only while
/// recruits start elsewhere.
/// </summary>
internal sealed class CommanderSurvey(Commander controller) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    /// <summary>Metres from a way within which foes threaten those who walk there.</summary>
    private const float ThreatDistance = 15;

    /// <summary>Metres from a road at which a tower still guards it.</summary>
    public const long GuardReach = 30;

    /// <summary>Roads by which armies come, step by step.</summary>
    private Vector3[][]? roads;

    public BotParticipantSnapshot Capture()
    {
        if (controller.LocalVillage.OrNull() is not { IsDefeated: false } village) return new([], [], 0);
        Vector3[] foes = [.. Find.All<Enemy>().Where(static foe => !foe.IsDead).Select(static foe => foe.Transform.Position)];
        var camps = Find.All<EnemyCamp>();
        roads ??= [.. camps.Where(static camp => !camp.Get<EnemySpawner>()!.IsOptional).Select(camp => FindRoad(camp, village))];
        var guardingTowers = Find.All<Tower>().Where(tower => !tower.IsRuin || IsSupplied(tower, village)).ToArray();
        var weakestRoad = roads.MinBy(way => guardingTowers.Where(tower => SquaredDistance(way, tower.Transform.Position) < GuardReach * GuardReach)
            .Select(static tower => tower.Level.CurrentLevel).DefaultIfEmpty(-1).Max())!;
        var resources = village.Purse!.CurrentResources;
        var home = village.Get<WarriorDestination>()!;
        BotTargetSnapshot[] ownVillage = village.IsWarriorSpawnPoint(home) ? [] : [new(home.SceneId, BotTargetKind.OwnedVillage, 0, 0)];
        return new(
            [.. Find.All<Tower>().Select(Describe), .. camps.Where(static camp => !camp.IsCaptured).Select(Show), .. ownVillage],
            village.WarriorTypes.Select(data => Offer(data.Type)), resources);

        BotTargetSnapshot Describe(Tower tower) => Look(
            tower, tower.IsRuin ? BotTargetKind.NeutralTower : BotTargetKind.OwnedTower,
            tower.Level.CurrentLevel, tower.Health / tower.MaxHealth);

        BotTargetSnapshot Show(EnemyCamp camp) =>
            Look(camp, BotTargetKind.HostileTower, camp.Get<EnemySpawner>() is { IsScheduleBegun: true } spawner ? 1 + spawner.CurrentWave : 0, 1);

        BotTargetSnapshot Look(Component stronghold, BotTargetKind kind, int level, float healthFraction)
        {
            var (destination, garrison) = (stronghold.Get<WarriorDestination>()!, stronghold.Get<Garrison>()!);
            var onTheirWay = village.GetAssignedWarriors(destination);
            var (present, missing) = (garrison.Inside, garrison.Room - garrison.Inside - onTheirWay);
            var position = stronghold.Transform.Position;
            return new(
                destination.SceneId, kind,
                Trades.All.Select(trade => new BotUnitRequirement(trade.UnitId(), Math.Max(missing[trade], 0))),
                Squared(position, village.Transform.Position), SquaredDistance(weakestRoad, position),
                level, garrison.IsFull, healthFraction, foes.Count(foe => IsOnWay(foe, village.Transform.Position, position)),
                onTheirWay.Total,
                present.Archers + present.Swordsmen + (kind == BotTargetKind.HostileTower ? present.Builders : 0));
        }

        BotUnitSnapshot Offer(WarriorType type)
        {
            var costs = village.GetWarriorBatchCosts(type, LargestBatch);
            return new(type.UnitId(), costs.Count(cost => cost > 0 && cost <= resources), costs.Select(static cost => (long)cost));
        }
    }

    private Vector3[] FindRoad(EnemyCamp camp, Village village) =>
    [
        .. VillageApproach.Way(controller.View.Ground.Map, Cell(camp), Cell(village))
            .Select(static cell => new Vector3(cell.X, 0, cell.Z) * Battleground.CellSize),
    ];

    /// <summary>Whether all builders and warriors that a ruin needs are in it or on their way.</summary>
    private static bool IsSupplied(Tower ruin, Village village)
    {
        var onTheirWay = village.GetAssignedWarriors(ruin.Get<WarriorDestination>());
        return (ruin.Get<Garrison>()!.Missing - onTheirWay).WithoutNegatives().Total == 0;
    }

    private static long SquaredDistance(Vector3[] road, Vector3 position) => road.Min(step => Squared(position, step with { Y = position.Y }));

    private static MapPoint Cell(Component site) => new(
        (int)MathF.Round(site.Transform.Position.X / Battleground.CellSize), (int)MathF.Round(site.Transform.Position.Z / Battleground.CellSize));

    /// <summary>Whether a foe would meet those who walk from one place to another.</summary>
    private static bool IsOnWay(Vector3 foe, Vector3 start, Vector3 end)
    {
        var path = end - start;
        var along = Math.Clamp(Vector3.Dot(foe - start, path) / path.LengthSquared(), 0, 1);
        return Vector3.DistanceSquared(foe, start + along * path) < ThreatDistance * ThreatDistance;
    }

    private static long Squared(Vector3 first, Vector3 second) => (long)Vector3.DistanceSquared(first, second);
}
