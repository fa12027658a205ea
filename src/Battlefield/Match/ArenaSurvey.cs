using Application.Abilities;
using Application.Match.Bots;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Economy.Upgrades;

namespace Battlefield.Match;

/// <summary>
/// Shows an arena to a bot as the village sees it that he leads, be it simulated here or elsewhere. He marches on villages alone, so
/// he sees no hostile towers: two who besiege each other's only wear themselves out.
/// </summary>
public sealed class ArenaSurvey(ArenaMatch match, Village own) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    /// <summary>From how near to his village a rival's men are met.</summary>
    private const float Alarm = 65;

    /// <summary>How close men stand whom one strike harms together, and from how near to a tower they are struck.</summary>
    private const float Company = 7, Siege = 20;

    /// <summary>Where his people can set out, his village first.</summary>
    private WarriorDestination[] starts = [];

    /// <summary>How long his abilities still rest. Whoever leads him asks for it before each look.</summary>
    public IReadOnlyList<AbilityCooldownReadModel> Cooldowns { get; set; } = [];

    public BotParticipantSnapshot Capture()
    {
        if (own.IsDefeated) return new([], [], 0);
        var (towers, camps) = (All<Tower>(), All<EnemyCamp>());
        starts = [own.Get<WarriorDestination>()!, .. camps.Where(IsHeld).Select(static camp => camp.Get<WarriorDestination>()!)];
        var gold = own.Purse!.CurrentResources;
        return new(
            [
                .. towers.Where(tower => tower.OwnerVillage == null || tower.OwnerVillage == own).Select(Describe),
                .. camps.Where(camp => IsHeld(camp) || IsWorthTaking(camp, towers)).Select(Describe),
                .. match.Villages.Where(village => !village.IsDefeated && IsHostile(village)).Select(DescribeRival), .. DescribeHome(),
            ],
            Trades.All.Select(trade => Offer(trade, gold)), gold)
        {
            Crowd = FindCrowd(towers),
            Abilities = [.. Cooldowns.Where(static ability => ability.IsReady).Select(static ability => ability.AbilityId)],
            Buffs = [.. Offer(Strength.WarriorDamage, BotIntent.Attack), .. Offer(Strength.TowerDamage, BotIntent.Defend)],
        };
    }

    private BotCrowd FindCrowd(List<Tower> towers)
    {
        Vector3[] holdings = [.. towers.Where(tower => tower.OwnerVillage == own && !tower.IsRuin).Select(static tower => tower.Transform.Position)];
        var near = match.Villages.Where(IsHostile).SelectMany(static rival => rival.OwnedWarriors)
            .Where(static man => man != null && man.IsAlive).Select(static man => man.Transform.Position)
            .Where(at => Ground.Distance(at, own.Transform.Position) < Siege || holdings.Any(tower => Ground.Distance(at, tower) < Siege)).ToArray();
        return near.Select(at => new BotCrowd(at.ToTarget(), near.Count(other => Ground.Distance(at, other) < Company)))
            .DefaultIfEmpty().MaxBy(static crowd => crowd.Size);
    }

    /// <summary>What raises a strength most, unless it works already.</summary>
    private IEnumerable<BotBuff> Offer(Strength strength, BotIntent helpsTo) =>
        own.VillageBuffs.OrNull() is { } shop && shop.AvailableBuffs.MaxBy(buff => buff[strength]) is { } buff
            && !shop.IsBuffActive(buff) && BuffCatalog.TryGetId(shop, buff, out var id)
            ? [new(id, helpsTo, shop.GetCurrentCost(buff))]
            : [];

    private List<T> All<T>()
        where T : class
    {
        List<T> all = [];
        own.Owner.Scene.Find(all);
        return all;
    }

    private bool IsHostile(Village other) => other.Team != own.Team;

    private bool IsHeld(EnemyCamp camp) => camp.IsCaptured && camp.OwnerVillage == own;

    /// <summary>Whoever provokes a camp needs a tower against its raids, and two who are after the same one feed it.</summary>
    private bool IsWorthTaking(EnemyCamp camp, List<Tower> towers) =>
        !camp.IsCaptured && (camp.OwnerVillage == null || camp.OwnerVillage == own)
        && towers.Exists(tower => tower.OwnerVillage == own && !tower.IsRuin);

    private BotTargetSnapshot Describe(Tower tower)
    {
        var garrison = tower.Get<Garrison>()!;
        return Look(
            tower, tower.IsRuin ? BotTargetKind.NeutralTower : BotTargetKind.OwnedTower, garrison.Missing, tower.Storeys,
            tower.Health / tower.MaxHealth, garrison.Inside.Archers + garrison.Inside.Swordsmen);
    }

    /// <summary>Until it is taken a camp is a ruin like others; then it needs nobody any more.</summary>
    private BotTargetSnapshot Describe(EnemyCamp camp) => IsHeld(camp)
        ? new(
            camp.Get<WarriorDestination>()!.SceneId, BotTargetKind.OwnedTower, [], 0, 0, level: 1, isMaxLevel: true, healthFraction: 1,
            hostileInbound: 0, friendlyInbound: 0, garrisonedCombatUnits: 0)
        : Look(camp, BotTargetKind.NeutralTower, camp.Get<Garrison>()!.Missing, null, 1, 0);

    /// <summary>An assault is under way until its first half is: then the next one may be gathered.</summary>
    private BotTargetSnapshot DescribeRival(Village rival)
    {
        var way = Ground.Distance(own.Transform.Position, rival.Transform.Position);
        return Look(
            rival, BotTargetKind.HostileVillage, default, null, rival.Get<HealthComponent>()!.NormalizedHealth, 0,
            FightersNear(own, way / 2, rival.Get<WarriorDestination>()), match.IsNextRound(own, rival) ? 1 : 0);
    }

    /// <summary>
    /// Nobody can be sent to the village from which he starts. Whoever defends it sets out for the one that attacks, and meets its men
    /// before the gate.
    /// </summary>
    private IEnumerable<BotTargetSnapshot> DescribeHome()
    {
        var rivals = match.Villages.Where(village => !village.IsDefeated && IsHostile(village))
            .Select(rival => (Village: rival, Near: FightersNear(rival, Alarm))).ToArray();
        if (rivals.Length == 0) yield break;
        yield return new(
            rivals.MaxBy(static rival => rival.Near).Village.Get<WarriorDestination>()!.SceneId, BotTargetKind.OwnedVillage, [], 0, 0,
            level: 0, isMaxLevel: true, own.Get<HealthComponent>()!.NormalizedHealth, hostileInbound: rivals.Sum(static rival => rival.Near),
            friendlyInbound: FightersNear(own, Alarm), garrisonedCombatUnits: 0)
        {
            StartId = starts.Length > 1 ? starts[0].SceneId : default,
        };
    }

    /// <summary>A village's men with weapons who are so near to this one, and on their way to a place, if one is named.</summary>
    private int FightersNear(Village whose, float reach, WarriorDestination? goal = null) => whose.OwnedWarriors.Count(man =>
        man != null && man.IsAlive && man.WarriorType != WarriorType.Builder && (goal == null || man.Destination == goal)
        && Ground.Distance(man.Transform.Position, own.Transform.Position) < reach);

    private BotTargetSnapshot Look(
        Component stronghold, BotTargetKind kind, People missing, Storeys? levels, float healthFraction, int garrison,
        int? marching = null, int nearer = 0)
    {
        var (place, at) = (stronghold.Get<WarriorDestination>()!, stronghold.Transform.Position);
        var coming = own.GetAssignedWarriors(place);
        var wanted = (missing - coming).OrNobody();
        return new(
            place.SceneId, kind, Trades.All.Select(trade => new BotUnitRequirement(trade.UnitId(), wanted[trade])),
            Squared(at, own.Transform.Position) - nearer,
            match.Villages.Where(IsHostile).Select(rival => Squared(at, rival.Transform.Position)).DefaultIfEmpty().Min(),
            levels != null ? levels.CurrentLevel : 0, levels != null && levels.IsMaxLevel, healthFraction,
            match.Villages.Where(IsHostile).Sum(rival => rival.GetAssignedWarriors(place).Total), marching ?? coming.Total, garrison)
        {
            StartId = starts.Length > 1 ? starts.MinBy(start => Squared(at, start.Position))!.SceneId : default,
        };
    }

    private BotUnitSnapshot Offer(WarriorType type, long gold)
    {
        var costs = own.GetWarriorBatchCosts(type, LargestBatch);
        return new(type.UnitId(), costs.Count(cost => cost > 0 && cost <= gold), costs.Select(static cost => (long)cost));
    }

    private static long Squared(Vector3 one, Vector3 other) => (long)Vector3.DistanceSquared(one, other);
}
