using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

/// <summary>
/// Notices what the villages of a match do, wherever the player looks. It reads only state that every machine has, so that all players
/// are told alike.
/// </summary>
public sealed class RivalWatch
{
    /// <summary>
    /// Metres from a rival's village within which a single warrior may only be guarding it. All guards are sent against another village.
    /// </summary>
    private const float GuardedRadius = 40;

    private readonly ArenaMatch match;
    private readonly Village home;
    private readonly Threat toHouses, toTowers, toCamps;

    /// <summary>Raids by their target: a village, a tower that stands, or a captured camp.</summary>
    private readonly Dictionary<WarriorDestination, Raid> raids = [];

    private readonly Dictionary<Tower, Village?> towers = [];
    private readonly Dictionary<EnemyCamp, Village?> camps = [];

    public RivalWatch(ArenaMatch match, Village home)
    {
        (this.match, this.home, toHouses, toTowers, toCamps) = (match, home, new(home), new(home), new(home));
        foreach (var village in match.Villages) TrackRaidsOn(village.Get<WarriorDestination>()!, village);
        List<Tower> sites = [];
        match.Owner.Scene.Find(sites);
        foreach (var tower in sites)
        {
            towers.Add(tower, HolderOf(tower));
            TrackRaidsOn(tower.Get<WarriorDestination>()!, HolderOf(tower));
        }
        List<EnemyCamp> all = [];
        match.Owner.Scene.Find(all);
        foreach (var camp in all)
        {
            camps.Add(camp, HolderOf(camp));
            TrackRaidsOn(camp.Get<WarriorDestination>()!, HolderOf(camp));
        }
    }

    /// <summary>
    /// Raised when more warriors of a rival have set out against the player, with the number now on their way, the nearest of the new
    /// ones, and whether their target is his village rather than a tower or camp.
    /// </summary>
    public event Action<int, Warrior, bool>? Threatened;

    /// <summary>
    /// Raised when a raid on a village reaches a new stage, with that village. Of raids that the player himself has sent, only the
    /// outcome is told.
    /// </summary>
    public event Action<Village, RaidNews>? RaidChanged;

    /// <summary>
    /// Raised when a tower or camp has beaten off all warriors who stormed it, with its owner and the number of fallen. Only told of
    /// the player's own places, and of those to which he has sent warriors.
    /// </summary>
    public event Action<WarriorDestination, Village, int>? StormBeaten;

    /// <summary>Raised when a tower has been built, with its owner.</summary>
    public event Action<Tower, Village>? TowerRaised;

    /// <summary>Raised when a tower has fallen, with its last owner.</summary>
    public event Action<Tower, Village>? TowerLost;

    /// <summary>Raised when a camp has changed hands, with its former and its new owner, either of which may be null.</summary>
    public event Action<EnemyCamp, Village?, Village?>? CampChanged;

    public void Look(double now)
    {
        // When a player's connection to the host breaks, he loses sight of all warriors, and those shown to him afterwards are new
        // objects.
        if (match.Participants[match.PlaceOf(home)].Presence == Presence.Lost)
        {
            foreach (var (_, raid) in raids) raid.ForgetVanished();
            return;
        }
        CheckTowers();
        FindWarriors();
        Tell(toHouses, now);
        Tell(toTowers, now);
        Tell(toCamps, now);
        foreach (var (_, raid) in raids)
            if (raid.Look(now) is { } news && (raid.Holder != home || !home.IsDefeated)) Tell(raid, news);
        foreach (var (camp, before) in camps)
        {
            var holder = HolderOf(camp);
            if (holder == before) continue;
            camps[camp] = holder;
            TrackRaidsOn(camp.Get<WarriorDestination>()!, holder);
            CampChanged?.Invoke(camp, before, holder);
        }
    }

    private static Village? HolderOf(Tower tower) => tower.IsRuin ? null : tower.OwnerVillage;

    private static Village? HolderOf(EnemyCamp camp) => camp.IsCaptured ? camp.OwnerVillage : null;

    private void CheckTowers()
    {
        foreach (var (tower, before) in towers)
        {
            var holder = HolderOf(tower);
            if (holder == before) continue;
            towers[tower] = holder;
            TrackRaidsOn(tower.Get<WarriorDestination>()!, holder);
            if (holder != null) TowerRaised?.Invoke(tower, holder);
            else TowerLost?.Invoke(tower, before!);
        }
    }

    /// <summary>
    /// Begins to follow raids on a place if it has an owner. Warriors sent there against an earlier owner, or to a ruin, are forgotten.
    /// </summary>
    private void TrackRaidsOn(WarriorDestination place, Village? holder)
    {
        raids.Remove(place);
        if (holder != null) raids.Add(place, new(place, holder));
    }

    /// <summary>Finds the warriors who concern the player: his own, and those who attack what is his.</summary>
    private void FindWarriors()
    {
        // Indexed access, since enumerators would allocate in every frame.
        for (var place = 0; place < match.Villages.Count; place++)
        {
            var village = match.Villages[place];
            for (var i = 0; i < village.OwnedWarriors.Count; i++)
            {
                var man = village.OwnedWarriors[i];
                if (man == null || !man.IsAlive || man.Destination.OrNull() is not { } goal || !raids.TryGetValue(goal, out var raid)
                    || raid.Holder.Team == village.Team || raid.Holder != home && village != home) continue;
                raid.Add(man);
                // A player without houses has nothing left to fear.
                if (raid.Holder == home && !home.IsDefeated && !IsLoneGuard(man, goal))
                    (goal.Owner == home.Owner ? toHouses : goal.Get<EnemyCamp>() != null ? toCamps : toTowers).Add(man);
            }
        }
    }

    private static bool IsLoneGuard(Warrior man, WarriorDestination goal) =>
        Ground.Distance(man.Transform.Position, man.OwnerVillage!.Transform.Position) < GuardedRadius
        && man.OwnerVillage.GetAssignedWarriors(goal).Total == 1;

    private void Tell(Threat threat, double now)
    {
        if (threat.TakeWarning(now) is var (people, first)) Threatened?.Invoke(people, first, threat == toHouses);
    }

    private void Tell(Raid raid, in RaidNews news)
    {
        if (raid.Goal.Get<Village>() == null)
        {
            if (news.Stage == RaidStage.Over) StormBeaten?.Invoke(raid.Goal, raid.Holder, news.Fallen);
        }
        else if (raid.Holder == home || news.Stage == RaidStage.Over) RaidChanged?.Invoke(raid.Holder, news);
    }
}
