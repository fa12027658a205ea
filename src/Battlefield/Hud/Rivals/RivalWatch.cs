using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

/// <summary>
/// Notices what the villages of a match do, wherever the player looks. It reads only what stands on every machine, so that all players
/// are told alike.
/// </summary>
public sealed class RivalWatch
{
    private readonly ArenaMatch match;
    private readonly Village home;
    private readonly Threat toHouses, toTowers, toCamps;

    /// <summary>By what they are aimed at: a village, a tower that stands, or a camp that somebody has taken.</summary>
    private readonly Dictionary<WarriorDestination, Raid> raids = [];

    private readonly Dictionary<Tower, Village?> towers = [];
    private readonly Dictionary<EnemyCamp, Village?> camps = [];

    public RivalWatch(ArenaMatch match, Village home)
    {
        (this.match, this.home, toHouses, toTowers, toCamps) = (match, home, new(home), new(home), new(home));
        foreach (var village in match.Villages) Expect(village.Get<WarriorDestination>()!, village);
        List<Tower> sites = [];
        match.Owner.Scene.Find(sites);
        foreach (var tower in sites)
        {
            towers.Add(tower, HolderOf(tower));
            Expect(tower.Get<WarriorDestination>()!, HolderOf(tower));
        }
        List<EnemyCamp> all = [];
        match.Owner.Scene.Find(all);
        foreach (var camp in all)
        {
            camps.Add(camp, HolderOf(camp));
            Expect(camp.Get<WarriorDestination>()!, HolderOf(camp));
        }
    }

    /// <summary>
    /// More people of a rival have set out against the player: told with how many are on their way by now, the nearest of the new ones, and
    /// whether they mean his village or only his towers or camps.
    /// </summary>
    public event Action<int, Warrior, bool>? Threatened;

    /// <summary>
    /// People who mean to burn a village have come so far: told with whose it is. Of those whom the player himself has sent it is only told
    /// how they have fared.
    /// </summary>
    public event Action<Village, RaidNews>? RaidChanged;

    /// <summary>
    /// Nobody is left of those who stormed a tower or a camp, and it stands: told with whose it is and how many have fallen. It concerns what
    /// is the player's own, and where he has sent people.
    /// </summary>
    public event Action<WarriorDestination, Village, int>? StormBeaten;

    /// <summary>A tower has been raised.</summary>
    public event Action<Tower, Village>? TowerRaised;

    /// <summary>A tower has fallen: told with whose it was.</summary>
    public event Action<Tower, Village>? TowerLost;

    /// <summary>A camp has changed hands: told with who had it and who has it now.</summary>
    public event Action<EnemyCamp, Village?, Village?>? CampChanged;

    public void Look(double now)
    {
        // When his line to the host breaks a player loses sight of everybody, and whoever is shown to him afterwards is new.
        if (match.Participants[match.PlaceOf(home)].Presence == Presence.Lost)
        {
            foreach (var (_, raid) in raids) raid.ForgetVanished();
            return;
        }
        LookForTowers();
        LookForPeople();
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
            Expect(camp.Get<WarriorDestination>()!, holder);
            CampChanged?.Invoke(camp, before, holder);
        }
    }

    private static Village? HolderOf(Tower tower) => tower.IsRuin ? null : tower.OwnerVillage;

    private static Village? HolderOf(EnemyCamp camp) => camp.IsCaptured ? camp.OwnerVillage : null;

    private void LookForTowers()
    {
        foreach (var (tower, before) in towers)
        {
            var holder = HolderOf(tower);
            if (holder == before) continue;
            towers[tower] = holder;
            Expect(tower.Get<WarriorDestination>()!, holder);
            if (holder != null) TowerRaised?.Invoke(tower, holder);
            else TowerLost?.Invoke(tower, before!);
        }
    }

    /// <summary>Whoever was sent there when it was somebody else's, or a ruin, is forgotten.</summary>
    private void Expect(WarriorDestination place, Village? holder)
    {
        raids.Remove(place);
        if (holder != null) raids.Add(place, new(place, holder));
    }

    /// <summary>The player's own people concern him, and whoever comes for what is his.</summary>
    private void LookForPeople()
    {
        // By their numbers: enumerators would take from the heap in every frame.
        for (var place = 0; place < match.Villages.Count; place++)
        {
            var village = match.Villages[place];
            for (var i = 0; i < village.OwnedWarriors.Count; i++)
            {
                var man = village.OwnedWarriors[i];
                if (man == null || !man.IsAlive || man.Destination.OrNull() is not { } goal || !raids.TryGetValue(goal, out var raid)
                    || raid.Holder.Team == village.Team || raid.Holder != home && village != home) continue;
                raid.Add(man);
                // Who has no house left has nothing to fear.
                if (raid.Holder == home && !home.IsDefeated)
                    (goal.Owner == home.Owner ? toHouses : goal.Get<EnemyCamp>() != null ? toCamps : toTowers).Add(man);
            }
        }
    }

    private void Tell(Threat threat, double now)
    {
        if (threat.Call(now) is var (people, first)) Threatened?.Invoke(people, first, threat == toHouses);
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
