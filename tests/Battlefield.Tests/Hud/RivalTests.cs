using System.Numerics;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Match.Offline;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

public sealed class RivalTests
{
    private static readonly VillageDeeds Some = new(Sent: 40, Fallen: 10, Towers: 2, Camps: 0);

    public static TheoryData<VillageDeeds, int, bool, string> Reasons => new()
    {
        { Some with { Towers = 1 }, 12, true, "You had the gold for 12 more people" },
        { Some with { Towers = 1, Sent = 5 }, 0, true, "More towers brought your rival more gold and more people" },
        { Some with { Sent = 20 }, 0, true, "Your rival didn't lose a single house. Attack sooner" },
        { Some with { Sent = 20 }, 0, false, "Your rival sent more people than your towers could stop" },
        { Some with { Fallen = 30 }, 0, false, "Too many of your people fell on the way" },
        { Some, 9, false, "Your rival got more people to the houses" },
    };

    [Theory]
    [MemberData(nameof(Reasons))]
    public void A_defeated_player_is_told_the_main_thing_that_his_rival_did_better(
        VillageDeeds loser, int affordable, bool isUnharmed, string reason) =>
        Assert.Equal(reason, MatchVerdict.ExplainDefeat(loser, Some, affordable, isUnharmed));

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
    public void A_player_can_read_the_aim_of_a_match_before_he_is_warned_of_attackers()
    {
        var match = Field.Open("PvPArena");
        var hud = ShowMatch(match);
        match.Villages[1].SpawnWarriors(WarriorType.Swordsman, match.Villages[0].Get<WarriorDestination>(), 4);
        List<string> notices = [];
        Frames.Until(() =>
        {
            if (hud.CurrentNotice is { Length: > 0 } notice && notices.LastOrDefault() != notice) notices.Add(notice);
            return notices.Count == 3;
        });
        Assert.Equal(
            ["Burn your rival's houses before yours burn", "To arms! Attackers heading for your houses: 4", "Send archers to your gate tower to stop them"],
            notices);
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
    public void Abilities_follow_the_player_into_the_match_that_his_host_gives_him()
    {
        Field.Open("Shatoy");
        var (hand, hud) = (Find.First<Commander>()!, Find.First<BattleInterface>()!.Hud!);
        using var next = OfflineMatchComposition.Create(hand);
        hand.BindMatch(next.Scope);
        Frames.Step();
        Frames.Until(() => hud.Abilities[0].Press.IsUsable);
        hud.Abilities[0].Press.Click();
        Frames.Until(() => hud.IsAiming);
    }

    [Fact]
    public void Switching_the_aimed_ability_shows_the_new_ones_instructions()
    {
        Field.Open("Shatoy");
        var hud = Find.First<BattleInterface>()!.Hud!;
        foreach (var (i, words) in (ReadOnlySpan<(int, string)>)[(1, "Thorns slow foes"), (0, "Shells kill foes")])
        {
            Frames.Until(() => hud.Abilities[i].Press.IsUsable);
            hud.Abilities[i].Press.Click();
            Frames.Until(() => hud.CurrentNotice.StartsWith(words, StringComparison.Ordinal));
        }
    }

    /// <summary>If this fails, a player whose houses burn isn't told how to fire, and his taps only move the view.</summary>
    [Theory]
    [InlineData("ARTILLERY", "Shells kill foes")]
    [InlineData("THICKET", "Thorns slow foes")]
    [InlineData("RECALL", "Everyone not fighting")]
    public void A_press_is_answered_at_once_and_the_unread_warning_comes_back(string name, string answer)
    {
        const string Warning = "Your houses are burning!", News = "You beat off the attack";
        var hud = ShowMatch(Field.Open("PvPArena"));
        var button = name == "RECALL" ? hud.Recruits.Recall : hud.Abilities[name == "ARTILLERY" ? 0 : 1].Press;
        Frames.Until(() => button.IsUsable);
        hud.Tell(News);
        hud.Warn(Warning);
        button.Click();
        Field.Run(.1f);
        Assert.StartsWith(answer, hud.CurrentNotice, StringComparison.Ordinal);
        hud.Tell("You have lost the camp");
        Assert.StartsWith(answer, hud.CurrentNotice, StringComparison.Ordinal);
        foreach (var words in (ReadOnlySpan<string>)[Warning, News])
        {
            Frames.Until(() => !hud.CurrentNotice.StartsWith(answer, StringComparison.Ordinal) && hud.CurrentNotice.Length > 0);
            Assert.Equal(words, hud.CurrentNotice);
            answer = words;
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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_whose_people_fall_is_told_of_the_gate_tower_only_while_that_village_stands(bool isOut)
    {
        var match = Field.Open("PvPCrossroads");
        var (hud, own, rival) = (ShowMatch(match), match.Villages[0], match.Villages[1]);
        Field.Run(15);
        own.SpawnWarriors(WarriorType.Swordsman, rival.Get<WarriorDestination>(), 2);
        Game.Step();
        own.OwnedWarriors[0].Die();
        if (isOut) rival.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        else own.OwnedWarriors[1].Die();
        HashSet<string> notices = [];
        for (var frame = 0; frame < 15 / Field.Frame; frame++)
        {
            Game.Step();
            notices.Add(hud.CurrentNotice);
        }
        Assert.Contains($"No one reached the houses. People lost: {(isOut ? 1 : 2)}", notices);
        Assert.Equal(!isOut, notices.Contains("Their gate tower is in your way. Storm it first"));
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
    public void Selecting_the_players_own_village_sends_recruits_to_guard_it()
    {
        var match = Field.Open("PvPArena");
        var (hand, plaques) = (Find.First<Commander>()!, ShowInterface().Standings!.Plaques);
        plaques[1].Press.Click();
        Assert.Equal(match.Villages[1].Owner, hand.SelectedDestination!.Owner);
        var gate = Tower.FindNearestOwn(match.Villages[0])!;
        plaques[0].Press.Click();
        Assert.Equal(gate.Owner, hand.SelectedDestination!.Owner);

        plaques[1].Press.Click();
        foreach (var tower in Find.All<Tower>())
            if (tower.OwnerVillage == match.Villages[0] && !tower.IsRuin) tower.TakeDamage(1e6f);
        Game.Step();
        plaques[0].Press.Click();
        Assert.False(hand.HasAvailableWarriorDestination);
    }

    [Fact]
    public void The_hint_about_a_rivals_houses_ends_when_another_place_is_selected()
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var hud = ShowMatch(match);
        var hand = Find.First<Commander>()!;
        var mine = hand.LocalVillage!;
        var houses = match.Villages.First(village => village.Team != mine.Team).Get<EntitySelectionTarget>();
        // The houses of an ally can't be burnt, so nothing is said of them.
        hand.SelectEntity(match.Villages.First(village => village != mine && village.Team == mine.Team).Get<EntitySelectionTarget>());
        Assert.Equal("", hud.CurrentNotice);
        hand.SelectEntity(houses);
        Assert.Equal("Everyone who gets in burns a house and earns gold", hud.CurrentNotice);
        hand.ClearSelection();
        Assert.Equal("", hud.CurrentNotice);

        houses!.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        hand.SelectEntity(houses);
        Assert.Equal("", hud.CurrentNotice);

        houses = match.Villages.First(village => village.Team != mine.Team && !village.IsDefeated).Get<EntitySelectionTarget>();
        hud.Warn("Your houses are burning!");
        hand.SelectEntity(houses);
        hand.ClearSelection();
        hud.RemoveNotice("Your houses are burning!");
        hud.UpdateNotices();
        Assert.Equal("", hud.CurrentNotice);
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

    [Fact]
    public void The_last_page_shows_how_many_houses_stood_when_a_player_gave_up()
    {
        var match = Field.Open("PvPArena");
        var rival = match.Villages[1];
        var houses = rival.Get<HealthComponent>()!.CurrentHealth;
        var page = ShowInterface().Page.Owner;
        match.SetFate(1, VillageFate.GaveUp);
        rival.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Frames.Until(() => Numbers().Length > 0);
        // Below each name are the village's own numbers, its houses first.
        Assert.Equal([$"{houses:0}", $"{houses:0}"], Numbers().Chunk(Numbers().Length / 2).Select(static column => column[0]));

        string[] Numbers() =>
            [.. page.GetAllInChildren<Label>().Where(static label => label.Owner.Name == "Number").Select(static label => label.Text)];
    }

    [Fact]
    public void A_guest_who_provokes_a_camp_is_warned_of_its_endless_raids()
    {
        var match = Field.Open("PvPArena");
        var (hud, camp) = (ShowInterface(), Find.First<EnemyCamp>()!);
        // The camp was first aimed at a rival, and slept again when he had fallen.
        foreach (var aim in new[] { match.Villages[1], null, match.Villages[0] })
        {
            camp.ApplyReplicatedRaids(aim, captured: false, alarmed: aim != null, progress: 0);
            Game.Step();
        }
        Assert.Equal(DefeatReason.Endless, hud.CurrentNotice);
    }

    [Theory]
    [InlineData(1, "Only your ally can rebuild this")]
    [InlineData(2, "Only the village of that color can rebuild this")]
    public void Selecting_another_villages_ruin_tells_who_can_rebuild_it(int owner, string words)
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var hud = ShowMatch(match);
        Find.First<Commander>()!.SelectDestination(Tower.FindNearestRuin(match.Villages[owner])!.Get<WarriorDestination>());
        Assert.Equal(words, hud.CurrentNotice);
    }

    [Fact]
    public void A_player_is_told_when_another_village_reaches_his_selected_camp_first()
    {
        var match = Field.Open("PvPArena");
        var (hud, camp, rival) = (ShowInterface(), Find.First<EnemyCamp>()!, match.Villages[1]);
        Find.First<Commander>()!.SelectDestination(camp.Get<WarriorDestination>());
        rival.SpawnWarriors(WarriorType.Builder, camp.Get<WarriorDestination>(), 1);
        camp.ClaimFor(rival.OwnedWarriors[0].Get<UnitOriginComponent>());
        Game.Step();
        Assert.Equal("You can't get there now", hud.CurrentNotice);
    }

    [Theory]
    [InlineData("KezenoyAm")]
    [InlineData("PvPArena")]
    public void A_player_who_loses_a_camp_is_told_that_and_then_where_recruits_start(string battle)
    {
        var match = Field.Open(battle);
        var hud = match != null ? ShowInterface() : Find.First<BattleInterface>()!.Hud!;
        var (own, camp) = (Find.First<Commander>()!.LocalVillage!, Find.First<EnemyCamp>()!);
        own.SpawnWarriors(WarriorType.Builder, camp.Get<WarriorDestination>(), 1);
        camp.ClaimFor(own.OwnedWarriors[0].Get<UnitOriginComponent>());
        // The hint about the camp's raids comes first.
        Game.Step();
        Frames.Until(() => hud.CurrentNotice.Length == 0);
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        Game.Step();
        Assert.Equal("The camp is yours. Recruits now set out from it", hud.CurrentNotice);
        camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e9f));
        Game.Step();
        Assert.Equal("You have lost the camp", hud.CurrentNotice);
        Frames.Until(() => hud.CurrentNotice == "Recruits set out from the village again");
    }

    /// <summary>
    /// A player who always has something chosen isn't shown a ruin to rebuild. The hint must not come up now, when his village has
    /// fallen.
    /// </summary>
    [Fact]
    public void A_player_whose_village_has_fallen_gets_no_more_advice()
    {
        var match = Field.Open("PvPCrossroads");
        var (hud, hand) = (ShowMatch(match), Find.First<Commander>()!);
        hand.SelectDestination(match.Villages[1].Get<WarriorDestination>());
        Field.Run(20);
        Frames.Until(() => hud.Abilities[0].Press.IsUsable);
        hud.Abilities[0].Press.Click();
        Frames.Until(() => hud.IsAiming);
        match.Villages[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Field.Run(1);
        Assert.Equal((false, null), (hud.IsAiming, Find.First<TapHint>()!.Place));
        hand.SelectDestination(Find.First<EnemyCamp>()!.Get<WarriorDestination>());
        Assert.Equal("", hud.CurrentNotice);
    }

    /// <summary>Shows the interface of a match that has a last night. The interface looks for that only once, when it starts.</summary>
    private static BattleHud ShowMatch(ArenaMatch match)
    {
        match.Add<SuddenDeath>();
        Find.First<BattleInterface>()!.Owner.DestroyNow();
        Find.First<LobbyPanel>()!.Owner.DestroyNow();
        new SceneObject("HUD").Add<BattleInterface>().Commander = Find.First<Commander>()!;
        Game.Step();
        return Find.First<BattleInterface>()!.Hud!;
    }

    /// <summary>Shows the interface of a battle, as players see it once the lobby waits for no one.</summary>
    private static BattleHud ShowInterface()
    {
        Find.First<LobbyPanel>()!.Owner.SetActive(false);
        var battle = Find.First<BattleInterface>()!;
        battle.Enabled = true;
        Game.Step();
        return battle.Hud!;
    }
}
