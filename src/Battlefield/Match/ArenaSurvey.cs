using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Match;

/// <summary>
/// Shows an arena to a bot from the view of the village that it leads, whether the match is simulated on this machine or another. The
/// bot marches only on villages, so it sees no hostile towers: two sides that besiege each other's towers only wear themselves out.
/// </summary>
public sealed class ArenaSurvey(ArenaMatch match, Village ownVillage) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    /// <summary>Metres from the bot's village within which a rival's warriors are met by its defenders.</summary>
    private const float DefenceRadius = 65;

    /// <summary>
    /// How many times as far as the nearest hostile village another one may be to count as a neighbour. It leaves out the one on the
    /// other side of the arena.
    /// </summary>
    private const float NeighbourDistance = 1.2f;

    /// <summary>Places from which the bot's warriors can set out, its village first.</summary>
    private WarriorDestination[] starts = [];

    public BotParticipantSnapshot Capture()
    {
        if (ownVillage.IsDefeated) return new([], [], 0);
        var (towers, camps) = (FindAll<Tower>(), FindAll<EnemyCamp>());
        starts = [ownVillage.Get<WarriorDestination>()!, .. camps.Where(IsHeld).Select(static camp => camp.Get<WarriorDestination>()!)];
        var gold = ownVillage.Purse!.CurrentResources;
        return new(
            [
                .. towers.Where(tower => tower.OwnerVillage == null || tower.OwnerVillage == ownVillage).Select(Describe),
                .. camps.Where(camp => IsHeld(camp) || IsWorthTaking(camp, towers)).Select(Describe),
                .. FindRival().OrNull() is { } target ? [DescribeRival(target)] : Array.Empty<BotTargetSnapshot>(), .. DescribeHome(),
            ],
            Trades.All.Select(trade => Offer(trade, gold)), gold);
    }

    private List<T> FindAll<T>()
        where T : class
    {
        List<T> found = [];
        ownVillage.Owner.Scene.Find(found);
        return found;
    }

    private bool IsHostile(Village other) => other.Team != ownVillage.Team;

    private bool IsHeld(EnemyCamp camp) => camp.IsCaptured && camp.OwnerVillage == ownVillage;

    /// <summary>
    /// Whether a camp is worth an attack: the bot needs a tower against its raids, and a camp claimed by a rival lets no others in.
    /// </summary>
    private bool IsWorthTaking(EnemyCamp camp, List<Tower> towers) =>
        !camp.IsCaptured && (camp.OwnerVillage == null || camp.OwnerVillage == ownVillage)
        && towers.Exists(tower => tower.OwnerVillage == ownVillage && !tower.IsRuin);

    private BotTargetSnapshot Describe(Tower tower)
    {
        var garrison = tower.Get<Garrison>()!;
        return DescribeStronghold(
            tower, tower.IsRuin ? BotTargetKind.NeutralTower : BotTargetKind.OwnedTower, garrison.Missing, tower.Level,
            tower.Health / tower.MaxHealth, garrison.Inside.Archers + garrison.Inside.Swordsmen);
    }

    /// <summary>Describes a camp. Until it is captured it counts as a ruin that needs warriors, afterwards as a tower that needs none.</summary>
    private BotTargetSnapshot Describe(EnemyCamp camp) => IsHeld(camp)
        ? new(
            camp.Get<WarriorDestination>()!.SceneId, BotTargetKind.OwnedTower, [], 0, 0, level: 1, isMaxLevel: true, healthFraction: 1,
            hostileInbound: 0, friendlyInbound: 0, garrisonedCombatUnits: 0)
        : DescribeStronghold(camp, BotTargetKind.NeutralTower, camp.Get<Garrison>()!.Missing, level: null, healthFraction: 1, garrison: 0);

    /// <summary>
    /// Returns the village to attack. Against a single side that is its weakest one, which allies storm together. Against several it is a
    /// neighbour: one with allies before one who is alone, and of equal ones the next on the way round the arena, since otherwise all bots
    /// might attack the same village.
    /// </summary>
    private Village? FindRival()
    {
        var rivals = match.Villages.Where(village => !village.IsDefeated && IsHostile(village)).ToArray();
        if (Array.TrueForAll(rivals, village => village.Team == rivals[0].Team))
            return rivals.OrderBy(static village => village.Get<HealthComponent>()!.NormalizedHealth).ThenBy(DistanceTo).FirstOrDefault();
        var reach = NeighbourDistance * rivals.Min(DistanceTo);
        return rivals.Where(village => DistanceTo(village) <= reach)
            .OrderByDescending(village => rivals.Count(other => other.Team == village.Team)).ThenBy(TurnTo).First();
    }

    /// <summary>Returns the angle from the bot's village to another, round the middle of the arena.</summary>
    private float TurnTo(Village other)
    {
        var middle = match.Villages.Aggregate(Vector3.Zero, static (sum, village) => sum + village.Transform.Position) / match.Villages.Count;
        var (from, to) = (ownVillage.Transform.Position - middle, other.Transform.Position - middle);
        return (MathF.Atan2(Vector3.Cross(from, to).Y, Vector3.Dot(from, to)) + MathF.Tau) % MathF.Tau;
    }

    private float DistanceTo(Village other) => Ground.Distance(ownVillage.Transform.Position, other.Transform.Position);

    /// <summary>
    /// Describes a rival's village. Only warriors on the first half of the way count as marching, so that another assault can be
    /// gathered behind them.
    /// </summary>
    private BotTargetSnapshot DescribeRival(Village target) => DescribeStronghold(
        target, BotTargetKind.HostileVillage, default, null, target.Get<HealthComponent>()!.NormalizedHealth, 0,
        FightersNear(ownVillage, DistanceTo(target) / 2, target.Get<WarriorDestination>()));

    /// <summary>
    /// Describes the bot's own village, if there are rivals. Warriors can't be sent to the village from which they start, so its
    /// defenders set out for the attacker's village and meet his warriors before the gate.
    /// </summary>
    private IEnumerable<BotTargetSnapshot> DescribeHome()
    {
        var rivals = match.Villages.Where(village => !village.IsDefeated && IsHostile(village))
            .Select(rival => (Village: rival, Near: FightersNear(rival, DefenceRadius))).ToArray();
        if (rivals.Length == 0) yield break;
        yield return new(
            rivals.MaxBy(static rival => rival.Near).Village.Get<WarriorDestination>()!.SceneId, BotTargetKind.OwnedVillage, [], 0, 0,
            level: 0, isMaxLevel: true, ownVillage.Get<HealthComponent>()!.NormalizedHealth, hostileInbound: rivals.Sum(static rival => rival.Near),
            friendlyInbound: FightersNear(ownVillage, DefenceRadius), garrisonedCombatUnits: 0)
        {
            StartId = starts.Length > 1 ? starts[0].SceneId : default,
        };
    }

    /// <summary>
    /// Counts a village's armed warriors within some metres of the bot's village; if a place is given, only those on their way there.
    /// </summary>
    private int FightersNear(Village village, float radius, WarriorDestination? goal = null) => village.OwnedWarriors.Count(man =>
        man != null && man.IsAlive && man.WarriorType != WarriorType.Builder && (goal == null || man.Destination == goal)
        && Ground.Distance(man.Transform.Position, ownVillage.Transform.Position) < radius);

    /// <param name="marching">Number of the bot's warriors on their way there; if left out, all who were sent.</param>
    private BotTargetSnapshot DescribeStronghold(
        Component stronghold, BotTargetKind kind, TradeCounts missing, StrongholdLevel? level, float healthFraction, int garrison,
        int? marching = null)
    {
        var (place, at) = (stronghold.Get<WarriorDestination>()!, stronghold.Transform.Position);
        var coming = ownVillage.GetAssignedWarriors(place);
        var wanted = (missing - coming).WithoutNegatives();
        return new(
            place.SceneId, kind, Trades.All.Select(trade => new BotUnitRequirement(trade.UnitId(), wanted[trade])),
            SquaredDistance(at, ownVillage.Transform.Position),
            match.Villages.Where(IsHostile).Select(rival => SquaredDistance(at, rival.Transform.Position)).DefaultIfEmpty().Min(),
            level != null ? level.CurrentLevel : 0, level != null && level.IsMaxLevel, healthFraction,
            match.Villages.Where(IsHostile).Sum(rival => rival.GetAssignedWarriors(place).Total), marching ?? coming.Total, garrison)
        {
            StartId = starts.Length > 1 ? starts.MinBy(start => SquaredDistance(at, start.Position))!.SceneId : default,
            IsBegun = kind == BotTargetKind.NeutralTower && stronghold.Get<Garrison>()!.Inside.Total > 0,
        };
    }

    private BotUnitSnapshot Offer(WarriorType type, long gold)
    {
        var costs = ownVillage.GetWarriorBatchCosts(type, LargestBatch);
        return new(type.UnitId(), costs.Count(cost => cost > 0 && cost <= gold), costs.Select(static cost => (long)cost));
    }

    private static long SquaredDistance(Vector3 first, Vector3 second) => (long)Vector3.DistanceSquared(first, second);
}
