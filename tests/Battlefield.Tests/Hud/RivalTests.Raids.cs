using System.Numerics;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

// News of attacks and of how they end.
public sealed partial class RivalTests
{
    [Fact]
    public void A_player_gets_one_warning_per_attack_and_hears_of_his_rivals_conquests()
    {
        var match = Field.Open("PvPArena");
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
        Assert.Equal(["3 come", "7 come"], news);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 1);
        watch.Look(12);
        rival.TurnBackFrom(mine.Get<WarriorDestination>());
        watch.Look(22);
        Assert.Equal(["3 come", "7 come"], news);
        // The swordsman who turned back was never reported, so the next attackers are reported as soon as they have gathered.
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 2);
        watch.Look(23);
        watch.Look(24);
        Assert.Equal(["3 come", "7 come", "2 come"], news);

        news.Clear();
        var tower = Find.All<Tower>().First(tower => tower.OwnerVillage == rival && tower.IsRuin);
        tower.Level.SetLevel(2);
        tower.Level.ApplyCurrentLevel();
        watch.Look(25);
        tower.TakeDamage(1e6f);
        Game.Step();
        watch.Look(26);
        var camp = Find.First<EnemyCamp>()!;
        camp.SetOwnerVillage(rival);
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        watch.Look(27);
        Assert.Equal(["1 rises", "1 falls", "camp -1 1"], news);
        Assert.Equal(new(11, 0, 1, 1), match.Tally.Deeds[1]);
    }

    /// <summary>If this fails, a player is called to arms because of a recruit who guards the rival's gate.</summary>
    [Fact]
    public void A_lone_warrior_is_only_announced_once_he_has_left_his_village_behind()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<int> news = [];
        RivalWatch watch = new(match, mine);
        watch.Threatened += (people, _, _) => news.Add(people);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 1);
        for (var second = 0; second < 3; second++) watch.Look(second);
        Assert.Empty(news);
        rival.OwnedWarriors[0].Get<Fighter>()!.Walker.Leave();
        rival.OwnedWarriors[0].Transform.Position = (mine.Transform.Position + rival.Transform.Position) / 2;
        for (var second = 3; second < 6; second++) watch.Look(second);
        Assert.Equal([1], news);
    }

    [Fact]
    public void Watching_rival_warriors_allocates_no_memory()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        RivalWatch watch = new(match, mine);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 3);
        rival.SpawnWarriors(WarriorType.Swordsman, Tower.FindNearestOwn(mine)!.Get<WarriorDestination>(), 3);
        mine.SpawnWarriors(WarriorType.Swordsman, rival.Get<WarriorDestination>(), 3);
        watch.Look(0);
        watch.Look(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 100; frame++) watch.Look(1 + frame * Field.Frame);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void All_attackers_from_the_same_side_share_one_mark()
    {
        var match = Field.Open("PvPArena");
        var calls = Find.First<OffscreenAttentionIndicator>()!;
        var home = match.Villages[0].Transform.Position;
        Find.First<CameraMove>()!.FocusOn(home);
        var road = Ground.Direction(home, match.Villages[1].Transform.Position);
        Assert.Equal(1, MarksAfter(110));
        Assert.Equal(1, MarksAfter(130));
        Assert.Equal(2, MarksAfter(-130));

        int MarksAfter(float away)
        {
            SceneObject people = new("People");
            people.Transform.Position = home + away * road;
            calls.Show(people.Transform, AttentionIndicatorStyle.Attack);
            Game.Step();
            return Find.All<Box>(includeInactive: true)
                .Count(static box => box.Owner.Name == "OffscreenAttentionIndicator" && box.Owner.ActiveSelf);
        }
    }

    [Fact]
    public void Both_sides_are_told_the_result_of_a_raid_when_it_is_over()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<string> news = [];
        List<RivalWatch> watches = [new(match, mine), new(match, rival)];
        foreach (var (i, watch) in watches.Index())
            watch.RaidChanged += (_, now) =>
                news.Add($"{i}: {now.Stage}{(now.Stage == RaidStage.Over ? $", {now.Burnt} burnt, {now.Fallen} fallen" : "")}");
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 4);
        Look(0);
        Assert.Empty(news);

        var men = rival.OwnedWarriors.ToArray();
        men[0].Die();
        men[1].Transform.Position = mine.Transform.Position + new Vector3(30, 0, 0);
        Look(1);
        Assert.Equal(["0: Close"], news);
        news.Clear();
        men[1].Owner.Destroy();
        men[2].Owner.Destroy();
        Game.Step();
        Look(2);
        Assert.Equal(["0: Burning"], news);
        // The last attacker is called back.
        men[3].SetTarget(rival.Get<WarriorDestination>());
        Look(3);
        Look(4);
        Assert.Equal(["0: Burning", "0: Over, 2 burnt, 1 fallen", "1: Over, 2 burnt, 1 fallen"], news);
        Look(9);
        Assert.Equal(3, news.Count);

        void Look(float now)
        {
            foreach (var watch in watches) watch.Look(now);
        }
    }

    [Fact]
    public void An_attack_whose_people_come_in_one_after_another_is_reported_once()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<RaidNews> news = [];
        RivalWatch watch = new(match, mine);
        watch.RaidChanged += (_, one) => news.Add(one);
        var now = 0f;
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 3);
        foreach (var man in rival.OwnedWarriors.ToArray())
        {
            Look(0);
            man.Owner.Destroy();
            Game.Step();
            Look(1);
            Look(4);
        }
        Assert.Equal(
            [(RaidStage.Close, 0), (RaidStage.Burning, 0), (RaidStage.Over, 3)], news.Select(static one => (one.Stage, one.Burnt)));

        void Look(float seconds)
        {
            foreach (var man in rival.OwnedWarriors) man.Transform.Position = mine.Transform.Position + new Vector3(30, 0, 0);
            watch.Look(now += seconds);
        }
    }

    /// <summary>If this fails, the last houses burn without a warning, since a new attack has always set out before the old one ends.</summary>
    [Theory]
    [InlineData("fallen")]
    [InlineData("inside")]
    [InlineData("fighting at the gate")]
    public void Every_wave_of_a_long_attack_is_announced_at_the_gate(string firstWave)
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<RaidStage> news = [];
        RivalWatch watch = new(match, mine);
        watch.RaidChanged += (_, one) => news.Add(one.Stage);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 3);
        var men = rival.OwnedWarriors.ToArray();
        Arrive(men[0], 0);
        if (firstWave == "fallen") men[0].Die();
        else if (firstWave == "inside") men[0].Owner.Destroy();
        Game.Step();
        watch.Look(1);
        watch.Look(10);
        news.Clear();
        Arrive(men[1], 20);
        Arrive(men[2], 22);
        Assert.Equal([RaidStage.Close], news);

        void Arrive(Warrior man, double now)
        {
            man.Transform.Position = mine.Transform.Position + new Vector3(30, 0, 0);
            watch.Look(now);
        }
    }

    [Fact]
    public void Warriors_who_vanish_with_a_lost_connection_count_as_having_burnt_no_house()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<RaidStage> news = [];
        RivalWatch watch = new(match, mine);
        watch.RaidChanged += (_, now) => news.Add(now.Stage);
        mine.SpawnWarriors(WarriorType.Swordsman, rival.Get<WarriorDestination>(), 2);
        rival.SpawnWarriors(WarriorType.Swordsman, mine.Get<WarriorDestination>(), 2);
        watch.Look(0);

        match.SetParticipant(0, new("", Presence.Lost));
        foreach (var man in mine.OwnedWarriors.Concat(rival.OwnedWarriors).ToArray()) man.Owner.Destroy();
        Game.Step();
        watch.Look(1);
        match.SetParticipant(0, new("", Presence.Here));
        watch.Look(2);
        watch.Look(9);
        Assert.Empty(news);
    }

    [Fact]
    public void Both_sides_are_told_when_an_attack_on_a_tower_or_camp_has_failed()
    {
        var match = Field.Open("PvPArena");
        var (mine, rival) = (match.Villages[0], match.Villages[1]);
        List<string> news = [];
        List<RivalWatch> watches = [new(match, mine), new(match, rival)];
        foreach (var (i, watch) in watches.Index())
            watch.StormBeaten += (_, whose, fallen) => news.Add($"{i}: {match.PlaceOf(whose)}, {fallen} fallen");
        var (gate, camp) = (Tower.FindNearestOwn(mine)!, Find.First<EnemyCamp>()!);
        Storm(gate, 0, 3);
        Assert.Equal(["0: 0, 3 fallen", "1: 0, 3 fallen"], news);

        news.Clear();
        gate.TakeDamage(1e6f);
        Storm(gate, 10, 2);
        // No village holds the camp yet, so none has beaten those who fall there.
        Storm(camp, 20, 2);
        Assert.Empty(news);

        camp.SetOwnerVillage(mine);
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        Look(30);
        Storm(camp, 31, 2);
        Assert.Equal(["0: 0, 2 fallen", "1: 0, 2 fallen"], news);

        void Storm(Stronghold place, float from, int people)
        {
            rival.SpawnWarriors(WarriorType.Swordsman, place.Get<WarriorDestination>(), people);
            Look(from);
            foreach (var man in rival.OwnedWarriors.ToArray()) man.Die();
            Look(from + 1);
            Look(from + 4);
        }

        void Look(float now)
        {
            foreach (var watch in watches) watch.Look(now);
        }
    }

    [Fact]
    public void A_mark_at_the_edge_still_leads_there_when_it_has_gone_a_moment_ago()
    {
        var match = Field.Open("PvPArena");
        var view = Find.First<CameraMove>()!;
        ShowInterface();
        view.FocusOn(match.Villages[0].Transform.Position);
        SceneObject people = new("People");
        var there = people.Transform.Position = match.Villages[1].Transform.Position;
        Find.First<OffscreenAttentionIndicator>()!.Show(people.Transform, AttentionIndicatorStyle.Attack);
        Game.Step();
        var mark = Find.All<Box>().Single(static box => box.Owner.Name == "OffscreenAttentionIndicator");
        people.Destroy();
        Game.Step();
        Assert.True(mark.Owner.Active);
        mark.Owner.GetInChildren<Button>()!.Click();
        Assert.InRange(Vector3.Distance(view.ViewFocusPosition, there), 0, 30);
        Frames.Until(() => mark == null);
    }
}
