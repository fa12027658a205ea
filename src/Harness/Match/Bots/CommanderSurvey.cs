using System.Numerics;
using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>Shows a battle against camps to a bot who knows battles between players. A camp is a hostile tower to him.</summary>
internal sealed class CommanderSurvey(TowerDefenseController controller) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    /// <summary>How near foes are who threaten a tower, in metres.</summary>
    private const float Sight = 25;

    public BotParticipantSnapshot Capture()
    {
        if (controller.LocalVillage.OrNull() is not { IsDefeated: false } village) return new([], [], 0);
        Vector3[] foes = [.. Find.All<Enemy>().Where(static foe => !foe.IsDead).Select(static foe => foe.Transform.Position)];
        var camps = Find.All<EnemyCamp>();
        var gold = village.ResourceManager!.CurrentResources;
        return new(
            [.. Find.All<Tower>().Select(Describe), .. camps.Where(static camp => !camp.IsCaptured).Select(Show)],
            village.WarriorTypes.Select(data => Offer(data.Type)), gold);

        BotTargetSnapshot Describe(Tower tower) => Look(
            tower, tower.IsRuin ? BotTargetKind.NeutralTower : BotTargetKind.OwnedTower,
            tower.TowerLevelController.CurrentLevel, tower.Health / tower.MaxHealth);

        BotTargetSnapshot Show(EnemyCamp camp) => Look(camp, BotTargetKind.HostileTower, 0, 1);

        BotTargetSnapshot Look(Component stronghold, BotTargetKind kind, int level, float healthFraction)
        {
            var (place, inside) = (stronghold.Get<WarriorDestination>()!, stronghold.Get<WarriorOccupancy>()!);
            var coming = village.GetAssignedWarriors(place);
            var at = stronghold.Transform.Position;
            return new(
                place.SceneId, kind,
                [
                    Missing(WarriorType.Builder, inside.MaxBuilders - inside.BuildersCount - coming.Builders),
                    Missing(WarriorType.Archer, inside.MaxArchers - inside.ArchersCount - coming.Archers),
                    Missing(WarriorType.Swordsman, inside.MaxSwordsmen - inside.SwordsmenCount - coming.Swordsmen),
                ],
                Squared(at, village.Transform.Position), camps.Select(camp => Squared(at, camp.Transform.Position)).DefaultIfEmpty().Min(),
                level, inside.IsFull, healthFraction, foes.Count(foe => IsOnWay(foe, village.Transform.Position, at)),
                coming.Builders + coming.Archers + coming.Swordsmen, inside.ArchersCount + inside.SwordsmenCount);
        }

        BotUnitSnapshot Offer(WarriorType type)
        {
            var costs = village.GetWarriorBatchCosts(type, LargestBatch);
            return new(UnitId(type), costs.Count(cost => cost > 0 && cost <= gold), costs.Select(static cost => (long)cost));
        }
    }

    /// <summary>Whether a foe would meet those who walk from one place to another.</summary>
    private static bool IsOnWay(Vector3 foe, Vector3 from, Vector3 to)
    {
        var way = to - from;
        var share = Math.Clamp(Vector3.Dot(foe - from, way) / way.LengthSquared(), 0, 1);
        return Vector3.DistanceSquared(foe, from + share * way) < Sight * Sight;
    }

    private static BotUnitRequirement Missing(WarriorType type, int count) => new(UnitId(type), Math.Max(count, 0));

    private static CatalogId UnitId(WarriorType type) => MatchHarnessGameplaySnapshotSource.UnitId(type);

    private static long Squared(Vector3 one, Vector3 other) => (long)Vector3.DistanceSquared(one, other);
}
