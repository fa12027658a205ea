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
    private readonly HashSet<Warrior> known = [];
    private readonly Threat toHouses = new(), toTowers = new();
    private readonly Raid onHome;
    private readonly Dictionary<Village, Raid> onRivals;
    private readonly Dictionary<Tower, Village?> towers = [];
    private readonly Dictionary<Tower, Raid> storms = [];
    private readonly Dictionary<EnemyCamp, Village?> camps = [];

    public RivalWatch(ArenaMatch match, Village home)
    {
        (this.match, this.home, onHome) = (match, home, new(home));
        onRivals = match.Villages.Where(village => village.Team != home.Team).ToDictionary(static village => village, static village => new Raid(village));
        List<Tower> sites = [];
        match.Owner.Scene.Find(sites);
        foreach (var tower in sites)
        {
            towers.Add(tower, HolderOf(tower));
            storms.Add(tower, new(tower));
        }
        List<EnemyCamp> all = [];
        match.Owner.Scene.Find(all);
        foreach (var camp in all) camps.Add(camp, HolderOf(camp));
    }

    /// <summary>
    /// More people of a rival have set out against the player: told with how many are on their way by now, the nearest of the new ones, and
    /// whether they mean his village or only his towers.
    /// </summary>
    public event Action<int, Warrior, bool>? Threatened;

    /// <summary>
    /// People who mean to burn a village have come so far: told with whose it is. Of those whom the player himself has sent it is only told
    /// how they have fared.
    /// </summary>
    public event Action<Village, RaidNews>? RaidChanged;

    /// <summary>
    /// Nobody is left of those who stormed a tower, and it stands: told with whose it is and how many have fallen. It concerns the player's
    /// own towers, and those at which he has sent people.
    /// </summary>
    public event Action<Village, int>? StormBeaten;

    /// <summary>A tower has been raised.</summary>
    public event Action<Tower, Village>? TowerRaised;

    /// <summary>A tower has fallen: told with whose it was.</summary>
    public event Action<Tower, Village>? TowerLost;

    /// <summary>A camp has changed hands: told with who had it and who has it now.</summary>
    public event Action<EnemyCamp, Village?, Village?>? CampChanged;

    public void Look(float now)
    {
        LookForPeople(now);
        FollowRaids(now);
        FollowStorms(now);
        foreach (var (tower, before) in towers)
        {
            var holder = HolderOf(tower);
            if (holder == before) continue;
            towers[tower] = holder;
            storms[tower] = new(tower);
            if (holder != null) TowerRaised?.Invoke(tower, holder);
            else TowerLost?.Invoke(tower, before!);
        }
        foreach (var (camp, before) in camps)
        {
            var holder = HolderOf(camp);
            if (holder == before) continue;
            camps[camp] = holder;
            CampChanged?.Invoke(camp, before, holder);
        }
    }

    private static Village? HolderOf(Tower tower) => tower.IsRuin ? null : tower.OwnerVillage;

    private static Village? HolderOf(EnemyCamp camp) => camp.IsCaptured ? camp.OwnerVillage : null;

    /// <summary>Who has no house left has nothing to fear.</summary>
    private void LookForPeople(float now)
    {
        if (home.IsDefeated) return;
        known.RemoveWhere(static man => man == null);
        foreach (var rival in match.Villages)
        {
            if (rival.Team == home.Team) continue;
            foreach (var man in rival.OwnedWarriors)
            {
                if (man == null || !man.IsAlive || man.Destination.OrNull() is not { } goal) continue;
                if (goal.Owner == home.Owner) onHome.Add(man);
                if (ThreatTo(goal) is { } threat && known.Add(man)) threat.Add(man);
            }
        }
        Tell(toHouses, now);
        Tell(toTowers, now);
    }

    private void FollowRaids(float now)
    {
        if (onHome.Look(now) is { } news && !home.IsDefeated) RaidChanged?.Invoke(home, news);
        foreach (var (rival, raid) in onRivals)
        {
            foreach (var man in home.OwnedWarriors)
                if (man != null && man.IsAlive && man.Destination.OrNull()?.Owner == rival.Owner) raid.Add(man);
            if (raid.Look(now) is { Stage: RaidStage.Over } own) RaidChanged?.Invoke(rival, own);
        }
    }

    private void FollowStorms(float now)
    {
        foreach (var village in match.Villages)
            foreach (var man in village.OwnedWarriors)
                if (man != null && man.IsAlive && man.Destination.OrNull()?.Get<Tower>().OrNull() is { } goal
                    && HolderOf(goal).OrNull() is { } holder && holder.Team != village.Team && (village == home || holder == home)) storms[goal].Add(man);
        foreach (var (tower, storm) in storms)
            if (HolderOf(tower).OrNull() is { } holder && storm.Look(now) is { Stage: RaidStage.Over } news) StormBeaten?.Invoke(holder, news.Fallen);
    }

    private Threat? ThreatTo(WarriorDestination goal) =>
        goal.Owner == home.Owner ? toHouses : goal.Get<Tower>().OrNull() is { } tower && HolderOf(tower) == home ? toTowers : null;

    /// <summary>Whoever hears of one more must not take him for the only one.</summary>
    private void Tell(Threat threat, float now)
    {
        // Some may have been called back before it was time to tell of them.
        var nearest = threat.Call(now).Where(IsComing).MinBy(man => Ground.Distance(man.Transform.Position, home.Transform.Position));
        if (nearest != null) Threatened?.Invoke(known.Count(IsComing), nearest, threat == toHouses);

        bool IsComing(Warrior man) => man.IsAlive && man.Destination.OrNull() is { } goal && ThreatTo(goal) == threat;
    }
}
