using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Match;

/// <summary>
/// Shows an arena to a bot from the view of the village that it leads, whether the match is simulated on this machine or another.
/// </summary>
public sealed class ArenaSurvey(ArenaMatch match, Village ownVillage) : IBotParticipantSnapshotSource
{
    private const int LargestBatch = 20;

    public BotParticipantSnapshot Capture()
    {
        if (ownVillage.IsDefeated) return new([], [], 0);
        var gold = ownVillage.Purse!.CurrentResources;
        var places = match.Destinations.Where(place => !ownVillage.IsWarriorSpawnPoint(place) && place.CanReceiveOrdersFrom(ownVillage)).ToArray();
        var hasTower = Array.Exists(places, place => KindOf(place) == BotTargetKind.OwnedTower);
        return new(
            from place in places
            let kind = KindOf(place)
            where kind is not null && (hasTower || place.Get<EnemyCamp>() == null)
            select Describe(place, kind.Value),
            Trades.All.Select(trade => Offer(trade, gold)), gold);
    }

    private bool IsHostile(Village other) => other.Team != ownVillage.Team;

    /// <summary>
    /// Returns what a place is to the bot, or null if it is a rally point or belongs to an ally, who lets in only his own people. A camp
    /// counts as a ruin until it is captured: as a hostile tower it would get fighters, but no builders, and would never be captured.
    /// </summary>
    private BotTargetKind? KindOf(WarriorDestination place)
    {
        if (place.Get<Village>().OrNull() is { } village) return IsHostile(village) ? BotTargetKind.HostileVillage : BotTargetKind.OwnedVillage;
        if (place.Get<Stronghold>().OrNull() is not { } stronghold) return null;
        if (stronghold is Tower { IsRuin: true } or EnemyCamp { IsCaptured: false }) return BotTargetKind.NeutralTower;
        return stronghold.OwnerVillage == ownVillage ? BotTargetKind.OwnedTower
            : IsHostile(stronghold.OwnerVillage!) ? BotTargetKind.HostileTower : null;
    }

    private BotTargetSnapshot Describe(WarriorDestination place, BotTargetKind kind)
    {
        var (garrison, tower, coming) = (place.Get<Garrison>(), place.Get<Tower>(), ownVillage.GetAssignedWarriors(place));
        // A village has no garrison.
        var (inside, missing) = garrison != null ? (garrison.Inside, (garrison.Missing - coming).WithoutNegatives()) : default;
        return new(
            place.SceneId, kind, Trades.All.Select(trade => new BotUnitRequirement(trade.UnitId(), missing[trade])),
            SquaredDistance(place, ownVillage), match.Villages.Where(IsHostile).Min(rival => SquaredDistance(place, rival)),
            tower != null ? tower.Level.CurrentLevel : 0, tower == null || tower.Level.IsMaxLevel, place.Get<HealthComponent>()!.NormalizedHealth,
            match.Villages.Where(IsHostile).Sum(rival => rival.GetAssignedWarriors(place).Total), coming.Total, inside.Archers + inside.Swordsmen)
        {
            IsBegun = kind == BotTargetKind.NeutralTower && inside.Total > 0,
        };
    }

    private BotUnitSnapshot Offer(WarriorType type, long gold)
    {
        var costs = ownVillage.GetWarriorBatchCosts(type, LargestBatch);
        return new(type.UnitId(), costs.Count(cost => cost > 0 && cost <= gold), costs.Select(static cost => (long)cost));
    }

    private static long SquaredDistance(Component place, Village village) =>
        (long)MathF.Round(Vector3.DistanceSquared(place.Transform.Position, village.Transform.Position));
}
