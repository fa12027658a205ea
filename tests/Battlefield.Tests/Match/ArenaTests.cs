using System.Numerics;
using Application.Match.Bots;
using Battlefield.Audio;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Engine;
using Engine.Navigation;
using Varrow.EngineRuntime;
using static Varrow.EngineRuntime.GameplayFeedbackEventType;

namespace Battlefield.Tests.Match;

public sealed class ArenaTests
{
    [Fact]
    public void Villages_that_fall_together_leave_no_winner_and_later_falls_change_nothing()
    {
        var match = Field.Open("PvPCrossroads");
        Fall(match, 0, 1);
        Assert.True(match.IsRunning);
        Fall(match, 2, 3);
        Assert.Equal((false, -1), (match.IsRunning, match.WinnerIndex));

        match = Field.Open("PvPCrossroads");
        Fall(match, 0, 1, 3);
        Fall(match, 2);
        Assert.Equal(2, match.WinnerIndex);
    }

    [Fact]
    public void Allies_win_together()
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var outcomes = 0;
        match.MatchEnded += () => outcomes++;
        Fall(match, 0);
        Fall(match, 2);
        Assert.True(match.IsRunning);
        Fall(match, 3);
        // The player's own village has fallen, but his ally's stands.
        Assert.Equal((1, 1, true), (match.WinnerIndex, outcomes, match.Status.Victory));
    }

    [Fact]
    public void A_camp_attacks_the_village_that_provokes_it()
    {
        var match = Field.Open("PvPArena");
        var (camp, rival) = (Game.Scene.First<EnemyCamp>()!, match.Villages[1]);
        Field.Run(1);
        Assert.Null(camp.AggroVillage);
        Assert.True(rival.SpawnWarriors(WarriorType.Swordsman, camp.Get<WarriorDestination>(), 1));
        camp.ClaimFor(rival.OwnedWarriors[0].Get<UnitOriginComponent>());
        Field.Run(1);
        Assert.Equal(rival, camp.AggroVillage);
    }

    [Fact]
    public void A_player_does_not_hear_raids_on_a_rival_or_his_horn()
    {
        var match = Field.Open("PvPArena");
        var (camp, own, rival) = (Game.Scene.First<EnemyCamp>()!, match.Villages[0], match.Villages[1]);
        Assert.Equal((false, true), (IsForOthers(HornPlayed, own), IsForOthers(HornPlayed, rival)));
        camp.AssignAggroVillage(rival, provoked: true);
        Assert.True(IsForOthers(WaveSpawned, camp));
        camp.ClearAggroVillage();
        camp.AssignAggroVillage(own, provoked: true);
        Assert.False(IsForOthers(WaveSpawned, camp));

        bool IsForOthers(GameplayFeedbackEventType what, Component whom) => new GameplayFeedbackEvent(what, whom.Transform).IsForOthers(match);
    }

    [Fact]
    public void A_camp_sleeps_again_when_the_village_falls_that_provoked_it()
    {
        var match = Field.Open("PvPCrossroads");
        var (camp, rival) = (Game.Scene.First<EnemyCamp>()!, match.Villages[1]);
        Assert.True(rival.SpawnWarriors(WarriorType.Builder, camp.Get<WarriorDestination>(), 1));
        camp.ClaimFor(rival.OwnedWarriors[0].Get<UnitOriginComponent>());
        Assert.True(camp.Get<EnemySpawner>()!.IsScheduleBegun);
        Fall(match, 1);
        Assert.Equal((false, null), (camp.Get<EnemySpawner>()!.IsScheduleBegun, camp.OwnerVillage));
    }

    [Theory]
    [InlineData(typeof(EnemyCamp))]
    [InlineData(typeof(Tower))]
    public void Warriors_turn_back_from_a_camp_or_ruin_that_another_village_reached_first(Type kind)
    {
        var match = Field.Open("PvPArena");
        var (own, rival) = (match.Villages[0], match.Villages[1]);
        var stronghold = Find.All<Stronghold>().First(one => one.GetType() == kind);
        // At first all ruins are reserved. One is free after its tower has fallen.
        stronghold.SetOwnerVillage(null);
        var place = stronghold.Get<WarriorDestination>()!;
        foreach (var village in match.Villages) Assert.True(village.SpawnWarriors(WarriorType.Builder, place, 1));
        Bring(rival.OwnedWarriors[0], place.Position);
        Field.Run(.5f);
        Assert.Equal(own.RecallDestination, own.OwnedWarriors[0].Destination);
        Assert.Equal((false, true), (place.CanReceiveOrdersFrom(own), place.CanReceiveOrdersFrom(rival)));
    }

    /// <summary>If this fails, the first player to send a builder into each ruin shuts all others out.</summary>
    [Theory]
    [InlineData("PvPArena")]
    [InlineData("PvPCrossroads")]
    public void Every_village_has_three_ruins_of_its_own(string arena)
    {
        var match = Field.Open(arena);
        var towers = Find.All<Tower>();
        Assert.Equal(3 * match.Villages.Count, towers.Length);
        Assert.All(match.Villages, village => Assert.Equal(3, towers.Count(tower => tower.IsRuin && tower.OwnerVillage == village)));
    }

    /// <summary>
    /// Commands name places by these ids, on machines with and without graphics. If they differ, a server sends a player's warriors
    /// nowhere or to the wrong place.
    /// </summary>
    [Fact]
    public void Places_have_the_same_ids_with_and_without_graphics()
    {
        var seen = Names();
        using (new Undrawn()) Assert.Equal(seen, Names());
        Assert.NotEmpty(seen);

        static string[] Names()
        {
            _ = Field.Open("PvPArena");
            return [.. Find.All<WarriorDestination>().Select(static place => place.SceneId.ToString())];
        }
    }

    [Theory]
    [InlineData("PvPArena", false)]
    [InlineData("PvPCrossroads", false)]
    [InlineData("PvPCrossroads", true)]
    public void A_match_that_nobody_wins_ends_by_fire_within_half_an_hour(string arena, bool hasTower)
    {
        var match = Field.Open(arena);
        match.Add<SuddenDeath>();
        // A tower counts more than any gold.
        if (hasTower) Field.RaiseTower(match.Villages[1]);
        match.Villages[hasTower ? 0 : 1].Purse!.AddResources(1e9f);
        SceneSimulation.Find(match)!.SetScale(60);
        while (match.DayNight.Cycle.Read().ElapsedSeconds < 1620) Game.Step();
        Assert.True(match.IsRunning);
        while (match.IsRunning && match.DayNight.Cycle.Read().ElapsedSeconds < 1800) Game.Step();
        Assert.Equal((true, 1), (match.HasEnded, match.WinnerIndex));
    }

    [Fact]
    public void Several_warriors_at_the_last_house_burn_it_only_once()
    {
        var match = Field.Open("PvPCrossroads");
        var (own, rival) = (match.Villages[0], match.Villages[1]);
        rival.Get<DamageReceiverComponent>()!.ApplyDamage(new(rival.Get<HealthComponent>()!.CurrentHealth - 1));
        Assert.True(own.SpawnWarriors(WarriorType.Swordsman, rival.Get<WarriorDestination>(), 5));
        foreach (var man in own.OwnedWarriors) Bring(man, rival.Get<WarriorDestination>()!.Position);
        Field.Run(.5f);
        Assert.Equal(4, own.OwnedWarriors.Count);
        Assert.All(own.OwnedWarriors, man => Assert.Equal(own.RecallDestination, man.Destination));
    }

    [Fact]
    public void Warriors_on_their_way_to_a_village_that_falls_come_home()
    {
        var match = Field.Open("PvPCrossroads");
        var (own, rival) = (match.Villages[0], match.Villages[1]);
        var place = rival.Get<WarriorDestination>()!;
        Assert.True(own.SpawnWarriors(WarriorType.Swordsman, place, 1));
        var man = own.OwnedWarriors[0];
        rival.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Bring(man, place.Position);
        Field.Run(.5f);
        Assert.Equal(own.RecallDestination, man.Destination);
        Assert.False(place.CanReceiveOrdersFrom(own));
    }

    [Fact]
    public void Warriors_cannot_be_sent_to_a_ruin_of_another_village()
    {
        var match = Field.Open("PvPArena");
        var (own, rival) = (match.Villages[0], match.Villages[1]);
        var ruin = Find.All<Tower>().First(tower => tower.OwnerVillage == rival && tower.IsRuin);
        var place = ruin.Get<WarriorDestination>()!;
        Assert.Equal((false, true), (place.CanReceiveOrdersFrom(own), place.CanReceiveOrdersFrom(rival)));
        ruin.Level.SetLevel(1);
        Assert.True(place.CanReceiveOrdersFrom(own));
    }

    [Fact]
    public void Ruins_of_a_fallen_village_can_be_rebuilt_by_the_others()
    {
        var match = Field.Open("PvPCrossroads");
        var ruin = Find.All<Tower>().First(tower => tower.OwnerVillage == match.Villages[1] && tower.IsRuin);
        ruin.Get<Garrison>()!.Restore(new(1, 0, 0));
        Fall(match, 1);
        Assert.True(ruin.Get<WarriorDestination>()!.CanReceiveOrdersFrom(match.Villages[0]));
        // The work that the fallen village had done doesn't count for the new owner.
        Assert.Equal(0, ruin.Inside.Total);
    }

    [Fact]
    public void Warriors_of_a_fallen_village_neither_claim_a_ruin_nor_wake_a_camp()
    {
        var match = Field.Open("PvPCrossroads");
        var (fallen, camp) = (match.Villages[1], Find.First<EnemyCamp>()!);
        var ruin = Find.All<Tower>().First(tower => tower.OwnerVillage == fallen && tower.IsRuin);
        WarriorDestination[] places = [ruin.Get<WarriorDestination>()!, camp.Get<WarriorDestination>()!];
        foreach (var place in places) Assert.True(fallen.SpawnWarriors(WarriorType.Builder, place, 1));
        Fall(match, 1);
        foreach (var (man, place) in fallen.OwnedWarriors.ToArray().Zip(places)) Bring(man, place.Position);
        Field.Run(.5f);
        Assert.All(places, place => Assert.True(place.CanReceiveOrdersFrom(match.Villages[0])));
        Assert.Null(camp.AggroVillage);
    }

    [Fact]
    public void A_player_cant_send_recruits_to_his_own_village_and_an_order_to_do_so_leads_them_to_the_rivals()
    {
        var match = Field.Open("PvPArena");
        var (hand, own, rival) = (Find.First<Commander>()!, match.Villages[0], match.Villages[1]);
        hand.SelectDestination(own.Get<WarriorDestination>());
        Assert.False(hand.HasAvailableWarriorDestination);
        Assert.True(match.SpawnWarriors(own, WarriorType.Archer, own.Get<WarriorDestination>(), 1));
        Assert.Equal(rival.Get<WarriorDestination>(), own.OwnedWarriors[0].Destination);
        hand.SelectDestination(rival.Get<WarriorDestination>());
        Assert.True(hand.HasAvailableWarriorDestination);
    }

    [Fact]
    public void A_bot_sees_its_towers_and_the_rivals_with_their_guards_and_attackers_but_no_allys()
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var (own, ally, rival) = (match.Villages[0], match.Villages[1], match.Villages[2]);
        var (tower, allysTower, rivalsTower) = (Field.RaiseTower(own), Field.RaiseTower(ally), Field.RaiseTower(rival));
        tower.TakeDamage(.5f * tower.MaxHealth / (1 - tower.Get<DamageReceiverComponent>()!.Protection.Armor));
        Assert.True(rival.SpawnWarriors(WarriorType.Swordsman, tower.Get<WarriorDestination>(), 3));
        Assert.True(own.SpawnWarriors(WarriorType.Archer, tower.Get<WarriorDestination>(), 2));
        var targets = new ArenaSurvey(match, own).Capture().Targets;
        Assert.Equal((BotTargetKind.OwnedTower, 1, .5f, 3, 2, Guards(tower)), See(tower));
        Assert.Equal((BotTargetKind.HostileTower, 1, 1, 0, 0, Guards(rivalsTower)), See(rivalsTower));
        Assert.Equal(BotTargetKind.HostileVillage, See(rival)!.Value.Kind);
        Assert.All(new Component[] { own, ally, allysTower }, place => Assert.Null(See(place)));

        static int Guards(Tower tower) => tower.Inside.Archers + tower.Inside.Swordsmen;

        (BotTargetKind Kind, int Level, float Health, int Attackers, int Helpers, int Guards)? See(Component place) =>
            targets.FirstOrDefault(target => target.DestinationId == place.Get<WarriorDestination>()!.SceneId) is not { } seen ? null
                : (seen.Kind, seen.Level, MathF.Round(seen.HealthFraction, 2), seen.HostileInbound, seen.FriendlyInbound, seen.GarrisonedCombatUnits);
    }

    /// <summary>A camp that is attacked answers with raids, against which the village needs a tower.</summary>
    [Fact]
    public void A_bot_without_a_tower_takes_no_camp()
    {
        var match = Field.Open("PvPArena");
        var own = match.Villages[0];
        var camps = Find.All<EnemyCamp>().Select(static camp => camp.Get<WarriorDestination>()!.SceneId).ToHashSet();
        Assert.False(SeesCamps());
        Field.RaiseTower(own);
        Assert.True(SeesCamps());

        bool SeesCamps() => new ArenaSurvey(match, own).Capture().Targets.Any(target => camps.Contains(target.DestinationId));
    }

    [Fact]
    public void Warriors_cannot_be_sent_to_an_allys_village()
    {
        var match = Field.Open("PvPCrossroadsTeams");
        Assert.Equal(
            [true, false, true, true],
            match.Villages.Select(village => village.Get<WarriorDestination>()!.CanReceiveOrdersFrom(match.Villages[0])));
    }

    [Fact]
    public void A_captured_camp_gives_its_owner_no_lasting_points()
    {
        var match = Field.Open("PvPArena");
        var (camp, own) = (Find.First<EnemyCamp>()!, match.Villages[0]);
        Assert.True(own.SpawnWarriors(WarriorType.Swordsman, camp.Get<WarriorDestination>(), 1));
        camp.ClaimFor(own.OwnedWarriors[0].Get<UnitOriginComponent>());
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        Assert.Equal((true, 0), (camp.IsCaptured, PlayerRecord.Instance.ConquestPoints));
    }

    private static void Bring(Warrior man, Vector3 to)
    {
        var walker = man.Get<Walker>()!;
        walker.Leave();
        Assert.True(walker.Enter(BattleArena.Of(man)!.Crowd, to, 5));
    }

    private static void Fall(ArenaMatch match, params int[] places)
    {
        foreach (var place in places) match.Villages[place].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Game.Step();
    }
}
