using Battlefield.Casting;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

public sealed class RivalTests
{
    private static readonly VillageDeeds Some = new(Sent: 40, Fallen: 10, Towers: 2, Camps: 0);

    public static TheoryData<VillageDeeds, int, bool, string> Reasons => new()
    {
        { Some with { Towers = 1 }, 12, true, "There was gold for 12 more people" },
        { Some with { Towers = 1, Sent = 5 }, 0, true, "More towers brought your rival more gold and more people" },
        { Some with { Sent = 20 }, 0, true, "Your rival hasn't lost a single house. Attack sooner" },
        { Some with { Sent = 20 }, 0, false, "Your rival sent more people than your towers could stop" },
        { Some with { Fallen = 30 }, 0, false, "Too many of your people fell on their way" },
        { Some, 9, false, "Your rival got more people to the houses" },
    };

    [Theory]
    [MemberData(nameof(Reasons))]
    public void Whoever_loses_is_told_the_gravest_thing_that_his_rival_did_better(VillageDeeds loser, int affordable, bool isUnharmed, string reason) =>
        Assert.Equal(reason, MatchVerdict.Why(loser, Some, affordable, isUnharmed));

    [Fact]
    public void A_player_is_warned_once_of_all_who_set_out_for_his_village_and_hears_what_his_rival_has_won()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("PvPArena");
        Game.Step();
        Game.Step();
        var match = Game.Scene.First<ArenaMatch>()!;
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<string> news = [];
        RivalWatch watch = new(match, mine);
        watch.Threatened += (people, _, meansHouses) => news.Add($"{people} come{(meansHouses ? "" : " for towers")}");
        watch.TowerRaised += (_, whose) => news.Add($"{match.PlaceOf(whose)} rises");
        watch.TowerLost += (_, whose) => news.Add($"{match.PlaceOf(whose)} falls");
        watch.CampChanged += (_, before, now) => news.Add($"camp {match.PlaceOf(before)} {match.PlaceOf(now)}");

        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 2);
        rival.SpawnWarriors(WarriorType.Builder, Find.First<EnemyCamp>()!.Get<WarriorDestination>(), 1);
        watch.Look(0);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 1);
        watch.Look(.5f);
        watch.Look(1);
        rival.SpawnWarriors(WarriorType.Archer, mine.Get<WarriorDestination>(), 4);
        watch.Look(2);
        watch.Look(9);
        Assert.Equal(["3 come"], news);
        watch.Look(11);
        Assert.Equal(["3 come", "4 come"], news);

        news.Clear();
        var tower = Find.All<Tower>().First(tower => tower.OwnerVillage == rival);
        tower.Storeys.SetLevel(2);
        tower.Storeys.ApplyCurrentLevel();
        watch.Look(12);
        tower.TakeDamage(1e6f);
        Game.Step();
        watch.Look(13);
        var camp = Find.First<EnemyCamp>()!;
        camp.SetOwnerVillage(rival);
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        watch.Look(14);
        Assert.Equal(["1 rises", "1 falls", "camp -1 1"], news);
        Assert.Equal(new(8, 0, 1, 1), match.Tally.Deeds[1]);
    }
}
