using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Match;

/// <summary>Counts what the villages of a match do, on the machine that simulates it. Other machines receive the counts.</summary>
[OnlyOne]
public sealed class MatchTally : Component
{
    private VillageDeeds[] deeds = [];

    /// <summary>What each village has done, in the order of their places in the match.</summary>
    public IReadOnlyList<VillageDeeds> Deeds => deeds;

    /// <summary>Begins to count. Called when a match is ready to begin.</summary>
    public void Configure(IReadOnlyList<Village> villages)
    {
        deeds = new VillageDeeds[villages.Count];
        for (var place = 0; place < deeds.Length; place++) WatchPeople(villages[place], place);
        List<Tower> towers = [];
        List<EnemyCamp> camps = [];
        Owner.Scene.Find(towers);
        Owner.Scene.Find(camps);
        foreach (var tower in towers) WatchTower(tower);
        foreach (var camp in camps) WatchCamp(camp);
    }

    /// <summary>Sets a village's counts on machines that don't count themselves.</summary>
    public void Set(int place, VillageDeeds now) => deeds[place] = now;

    /// <summary>Clears the counts when a match begins anew. Machines that only watch receive the cleared counts.</summary>
    public void Clear()
    {
        if (!SceneSimulation.IsInReplica(this)) Array.Clear(deeds);
    }

    private void WatchPeople(Village village, int place) => SimulationSpawnComponent.Ensure(village.Owner).Spawned += (_, made) =>
    {
        if (made.Get<Warrior>().OrNull() is not { } man) return;
        deeds[place] = deeds[place] with { Sent = deeds[place].Sent + 1 };
        man.Fighter.Died += () => deeds[place] = deeds[place] with { Fallen = deeds[place].Fallen + 1 };
    };

    private void WatchTower(Tower tower)
    {
        var wasStanding = !tower.IsRuin;
        tower.Level.LevelChanged += () =>
        {
            var isNew = !wasStanding && !tower.IsRuin;
            wasStanding = !tower.IsRuin;
            if (isNew) Count(tower.OwnerVillage, static done => done with { Towers = done.Towers + 1 });
        };
    }

    private void WatchCamp(EnemyCamp camp)
    {
        var wasTaken = camp.IsCaptured;
        camp.Changed += _ =>
        {
            var isNew = !wasTaken && camp.IsCaptured;
            wasTaken = camp.IsCaptured;
            if (isNew) Count(camp.OwnerVillage, static done => done with { Camps = done.Camps + 1 });
        };
    }

    private void Count(Village? whose, Func<VillageDeeds, VillageDeeds> increase)
    {
        var place = Get<ArenaMatch>()!.PlaceOf(whose);
        if (place >= 0 && !SceneSimulation.IsInReplica(this)) deeds[place] = increase(deeds[place]);
    }
}
