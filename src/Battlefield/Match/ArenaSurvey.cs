using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Strongholds;
using SharedKernel.Identifiers;

namespace Battlefield.Match;

/// <summary>
/// Shows an arena to a bot as the village sees it that he leads, be it simulated here or elsewhere. He marches on villages alone, so
/// he sees no hostile towers: two who besiege each other's never come to an end.
/// </summary>
public sealed class ArenaSurvey(PvPMatchController match, Village own) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    private static readonly (WarriorType Type, CatalogId Unit)[] Trades =
    [
        (WarriorType.Builder, BotDecisionPolicy.Builder), (WarriorType.Archer, BotDecisionPolicy.Archer),
        (WarriorType.Swordsman, BotDecisionPolicy.Swordsman),
    ];

    public BotParticipantSnapshot Capture()
    {
        if (own.IsDefeated) return new([], [], 0);
        List<Tower> towers = [];
        own.Owner.Scene.Find(towers);
        towers.RemoveAll(tower => tower.OwnerTeam != CombatTeam.Neutral && tower.OwnerTeam != own.Team);
        var gold = own.ResourceManager!.CurrentResources;
        return new(
            [.. towers.Select(Describe), .. match.Villages.Where(static village => !village.IsDefeated).Select(Describe)],
            Trades.Select(trade => Offer(trade.Type, trade.Unit, gold)), gold);
    }

    private bool IsHostile(Village other) => other.Team != own.Team;

    private BotTargetSnapshot Describe(Tower tower)
    {
        var garrison = tower.Get<Garrison>()!;
        return Look(
            tower, tower.IsRuin ? BotTargetKind.NeutralTower : BotTargetKind.OwnedTower, garrison.Missing, tower.TowerLevelController, tower.Health / tower.MaxHealth,
            garrison.Inside.Archers + garrison.Inside.Swordsmen);
    }

    private BotTargetSnapshot Describe(Village village) => Look(
        village, village == own ? BotTargetKind.OwnedVillage : BotTargetKind.HostileVillage, default, null,
        village.Get<HealthComponent>()!.NormalizedHealth, 0);

    private BotTargetSnapshot Look(
        Component stronghold, BotTargetKind kind, People missing, TowerLevelController? levels, float healthFraction, int garrison)
    {
        var (place, at) = (stronghold.Get<WarriorDestination>()!, stronghold.Transform.Position);
        var coming = own.GetAssignedWarriors(place);
        var wanted = (missing - coming).OrNobody();
        int[] wants = [wanted.Builders, wanted.Archers, wanted.Swordsmen];
        return new(
            place.SceneId, kind, Trades.Select((trade, i) => new BotUnitRequirement(trade.Unit, wants[i])),
            Squared(at, own.Transform.Position),
            match.Villages.Where(IsHostile).Select(rival => Squared(at, rival.Transform.Position)).DefaultIfEmpty().Min(),
            levels != null ? levels.CurrentLevel : 0, levels != null && levels.IsMaxLevel, healthFraction,
            match.Villages.Where(IsHostile).Sum(rival => rival.GetAssignedWarriors(place).Total), coming.Total, garrison);
    }

    private BotUnitSnapshot Offer(WarriorType type, CatalogId unit, long gold)
    {
        var costs = own.GetWarriorBatchCosts(type, LargestBatch);
        return new(unit, costs.Count(cost => cost > 0 && cost <= gold), costs.Select(static cost => (long)cost));
    }

    private static long Squared(Vector3 one, Vector3 other) => (long)Vector3.DistanceSquared(one, other);
}
