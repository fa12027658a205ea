using System.Globalization;
using System.Numerics;
using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Remote;
using Application.Match.Status;
using Application.Match.Worker;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Network;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Domain.Economy.Upgrades;
using Engine;
using Engine.Networking;
using SharedKernel.Teams;
using Varrow.EngineRuntime;
using static Battlefield.Tests.Frames;

namespace Battlefield.Tests.Network;

/// <summary>A host and his guest in one process, each with an arena of his own.</summary>
public sealed class DuelTests : IDisposable
{
    private readonly Undrawn platform = new();
    private readonly ArenaMatch host;
    private ArenaMatch guest;

    public DuelTests()
    {
        _ = new Field();
        BattleScenes.Register();
        var port = FreePort.Next();
        MatchRole.Current = new(null, port);
        Game.Load("PvPArena");
        Game.Step();
        host = Game.Scene.First<ArenaMatch>()!;
        Game.Step();
        MatchRole.Current = new("127.0.0.1", port);
        guest = Game.LoadBeside("PvPArena")!.First<ArenaMatch>()!;
        Until(() => host.IsRunning && guest.IsRunning && Hand.LocalVillage != null);
    }

    private Commander Hand => guest.Get<Commander>()!;

    public void Dispose()
    {
        MatchRole.Current = null;
        foreach (var beside in Game.Scenes.Where(static scene => scene != Game.Scene && scene != Game.Lasting).ToArray()) Game.Unload(beside);
        Game.Load("Field");
        Game.Step();
        platform.Dispose();
    }

    [Fact]
    public void A_guest_sees_his_orders_carried_out_and_who_wins()
    {
        Assert.Equal(guest.Villages[1], Hand.LocalVillage);
        // His warriors go to his rival as long as he has chosen no other place.
        Hand.SpawnWarriors(WarriorType.Swordsman, 3);
        Until(() => Men(guest).Length == 3);
        Until(() => guest.Villages[1].Purse!.CurrentResources == host.Villages[1].Purse!.CurrentResources);
        Assert.Equal(Men(host), Men(guest));
        Assert.Equal(3, guest.Villages[1].OwnedWarriors.Count(man => man.Destination == guest.Villages[0].Get<WarriorDestination>()));
        Assert.Equal(
            guest.Villages[1].GetTotalWarriorCost(WarriorType.Swordsman, 1), host.Villages[1].GetTotalWarriorCost(WarriorType.Swordsman, 1));

        Until(() => guest.Participants.All(static one => one.Presence == Presence.Here));
        // His lobby asks how the match stands.
        MatchStatusPresentationReadModel shown = default;
        Game.StepUntil(async () => shown = await Hand.Match!.Queries.QueryAsync(new GetMatchStatusPresentationQuery()));
        Assert.Equal(new(MatchStatusPhase.Running, false, false), shown);
        // The host corrects the guest's clock again and again.
        Until(() => Math.Abs(host.DayNight.TimeOfDay.Read().ElapsedSeconds - guest.DayNight.TimeOfDay.Read().ElapsedSeconds) < .3);

        host.Villages[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Until(() => guest.HasEnded);
        Assert.Equal((1, 1), (host.WinnerIndex, guest.WinnerIndex));
        Assert.True(guest.Status.Victory && !host.Status.Victory);
        // Day and night stop with the match, for the guest as well.
        var end = host.DayNight.TimeOfDay.Read();
        Until(() => guest.DayNight.TimeOfDay.Read() == end);
        for (var i = 0; i < 20; i++) Step();
        Assert.Equal(end, guest.DayNight.TimeOfDay.Read());
    }

    [Fact]
    public void A_guests_buffs_and_abilities_take_effect_through_the_host()
    {
        var (buffs, mine) = (guest.Villages[1].VillageBuffs!, host.Villages[1].VillageBuffs!);
        Hand.ActivateBuff(buffs.AvailableBuffs[0]);
        var goal = guest.Villages[0].Get<WarriorDestination>()!.Position;
        Game.StepUntil(async () => await Hand.DispatchMatchCommand(new ActivateAbilityCommand(AbilityCatalog.Thicket.Id, goal.ToTarget())));
        // Messages take real time. In even frames of the usual length, a busy machine would take too many of them meanwhile.
        Clock.FixedFrameSeconds = .001f;
        var usedAt = Clock.RealNow;
        Until(() => guest.Owner.Scene.Roots.ToArray().Select(static root => root.Get<SeatWire>())
            .Any(static seat => seat != null && seat.Identity.IsMine && seat.Cooldowns.Any(static ability => !ability.IsReady)));
        Assert.InRange(Clock.RealNow - usedAt, 0, .2);
        Clock.FixedFrameSeconds = Field.Frame;
        Until(() => buffs.IsBuffActive(buffs.AvailableBuffs[0]) && guest.Owner.Scene.First<ModifierRegionComponent>() != null);
        Assert.Equal(mine.GetCurrentCost(mine.AvailableBuffs[0]), buffs.GetCurrentCost(buffs.AvailableBuffs[0]));
        var (there, here) = (host.Owner.Scene.First<ModifierRegionComponent>()!, guest.Owner.Scene.First<ModifierRegionComponent>()!);
        Assert.Equal((there.Definition.Radius, TeamId.Team2), (here.Definition.Radius, here.SourceTeam));
        Assert.All([there, here], region => Assert.InRange(Vector3.Distance(goal, region.Transform.Position), 0, .1f));
    }

    [Fact]
    public void A_guest_reads_how_long_an_ability_still_cools_down()
    {
        var (sent, shown) = (SeatOf(host), SeatOf(guest));
        Until(() =>
        {
            sent.Show([.. sent.Cooldowns.Select(static ability => ability with { RemainingCooldownSeconds = 30.4 })]);
            return shown.Cooldowns.All(static ability => !ability.IsReady);
        });
        Assert.All(shown.Cooldowns, static ability => Assert.InRange(ability.RemainingCooldownSeconds, 29.4, 30.4001));

        static SeatWire SeatOf(ArenaMatch match) => match.Owner.Scene.Roots.ToArray().Select(static root => root.Get<SeatWire>().OrNull())
            .OfType<SeatWire>().Single(static seat => seat.Place == 1);
    }

    [Fact]
    public void A_guest_sees_a_battle_that_stands_still_exactly_as_his_host_does()
    {
        var (own, rival, camp) = (host.Villages[0], host.Villages[1], host.Owner.Scene.First<EnemyCamp>()!);
        own.Get<DamageReceiverComponent>()!.ApplyDamage(new(2));
        own.VillageBuffs!.ActivateBuff(own.VillageBuffs.AvailableBuffs[8]);
        rival.VillageBuffs!.ActivateBuff(rival.VillageBuffs.AvailableBuffs[2]);
        Tower(host).TakeDamage(100);
        var goal = camp.Get<WarriorDestination>();
        Assert.True(own.SpawnWarriors(WarriorType.Archer, goal, 2));
        Assert.True(rival.SpawnWarriors(WarriorType.Swordsman, goal, 3) && rival.SpawnWarriors(WarriorType.Builder, goal, 1));
        own.OwnedWarriors[0].TakeDamage(20);
        own.OwnedWarriors[1].Fighter.AttackPeriod = .4f;
        camp.ClaimFor(rival.OwnedWarriors[0].Get<UnitOriginComponent>());
        var boss = SimulationSpawnComponent.Ensure(camp.Owner).Spawn(
            BattleTemplates.Foes[RaiderKind.Boss], rival.Transform.Position + new Vector3(20, 0, 20), Quaternion.Identity);
        for (var i = 0; i < 60; i++) Step();
        SceneSimulation.Find(host)!.SetScale(0);
        for (var i = 0; i < 20_000 && !Describe(host).SequenceEqual(Describe(guest)); i++) Step();
        Assert.Equal(Describe(host), Describe(guest));
        Assert.Contains(Describe(guest), line => line.Contains(boss.Get<BossMutation>()!.Current!.Definition.Name, StringComparison.Ordinal));
    }

    [Fact]
    public void A_guest_decides_nothing_by_himself()
    {
        var (there, here) = (Tower(host), Tower(guest));
        there.SetOwnerVillage(host.Villages[0]);
        there.Level.SetLevel(4);
        there.Level.ApplyCurrentLevel();
        there.Get<Garrison>()!.Restore(new(2, 6, 1));
        var (rival, gold) = (guest.Villages[1], guest.Villages[1].Purse!.CurrentResources);
        Until(() => here.Level.CurrentLevel == 4 && here.Inside.Archers == 6);
        Assert.Equal(CombatTeam.Team1, here.OwnerTeam);
        Assert.False(rival.Purse!.TrySpend(gold * 10));
        Assert.All(here.Owner.GetAllInChildren<DeckWeapon>(), static gun => Assert.False(gun.Enabled));

        List<string> seen = [];
        here.Get<RangedCombatBehaviour>()!.VolleyBegun += _ => seen.Add("volley");
        here.Get<TowerArms>()!.ShotBegun += (engine, _, _) => seen.Add($"engine {engine}");
        Until(() => there.Owner.GetAllInChildren<ArtilleryWeaponAnimation>().Any() && here.Owner.GetAllInChildren<ArtilleryWeaponAnimation>().Any());
        Assert.True(host.SpawnWarriors(host.Villages[1], WarriorType.Swordsman, there.Get<WarriorDestination>(), 5));
        foreach (var man in host.Villages[1].OwnedWarriors)
        {
            man.Fighter.Walker.Leave();
            Assert.True(man.Fighter.Walker.Enter(man.Fighter.Arena!.Crowd, there.Transform.Position + new Vector3(14, 0, 0), 10));
        }
        Until(() => seen.Contains("volley") && seen.Contains("engine 0"));

        there.TakeDamage(1e6f);
        Until(() => here.IsRuin && here.OwnerTeam == CombatTeam.Neutral);
    }

    [Fact]
    public void A_guest_receives_the_same_feedback_events_as_the_host()
    {
        HashSet<(GameplayFeedbackEventType, bool OfFoe)> felt = [];
        GameplayFeedbackEvents.Raised += Feel;
        try
        {
            var (there, here, camp) = (Tower(host), Tower(guest), host.Owner.Scene.First<EnemySpawner>()!);
            there.SetOwnerVillage(host.Villages[1]);
            there.Level.SetLevel(2);
            there.Level.ApplyCurrentLevel();
            there.TakeDamage(100);
            Until(() => here.Level.CurrentLevel == 2 && here.Health == there.Health);
            // Damage from before the guest first saw the tower isn't reported to him.
            Assert.Empty(felt);
            there.TakeDamage(100);
            Hand.SelectDestination(guest.Villages[0].Get<WarriorDestination>());
            Hand.SpawnWarriors(WarriorType.Archer, 1);
            Hand.RecallWarriors();
            camp.BeginWaveSchedule();
            camp.TriggerNextWave();
            Until(() => host.Owner.Scene.First<Enemy>() != null);
            var foe = host.Owner.Scene.First<Enemy>()!;
            foe.Enabled = false;
            foe.Fighter.BeginBlow();
            Until(() => felt.IsSupersetOf(
            [
                (GameplayFeedbackEventType.TowerDamaged, false), (GameplayFeedbackEventType.WarriorSpawned, false),
                (GameplayFeedbackEventType.HornPlayed, false), (GameplayFeedbackEventType.WaveSpawned, false),
                (GameplayFeedbackEventType.EnemySpawned, true), (GameplayFeedbackEventType.SwordAttack, true),
            ]));
        }
        finally
        {
            GameplayFeedbackEvents.Raised -= Feel;
        }

        void Feel(GameplayFeedbackEvent told)
        {
            if (told.Target.OrNull() is { } whom && ReferenceEquals(whom.Owner.Scene, guest.Owner.Scene))
                felt.Add((told.Type, whom.Get<Enemy>() != null));
        }
    }

    [Fact]
    public void A_guest_sees_a_camp_taken_and_lost_again()
    {
        var (there, here) = (host.Owner.Scene.First<EnemyCamp>()!, guest.Owner.Scene.First<EnemyCamp>()!);
        var room = there.Get<Garrison>()!.Room;
        there.SetOwnerVillage(host.Villages[0]);
        there.Get<Garrison>()!.Restore(room);
        there.Capture();
        Until(() => here.IsCaptured && here.Health == there.Health);
        Assert.Equal((guest.Villages[0], room, false), (here.OwnerVillage, here.Inside, here.Get<WarriorDestination>()!.IsAvailable));

        there.ApplyDeathConsequences();
        Until(() => !here.IsCaptured);
        Assert.Equal((CombatTeam.Enemy, room, default), (here.OwnerTeam, here.Get<Garrison>()!.Room, here.Inside));
    }

    [Fact]
    public void A_returning_guest_isnt_told_that_a_captured_camp_was_lost()
    {
        var there = host.Owner.Scene.First<EnemyCamp>()!;
        there.SetOwnerVillage(host.Villages[0]);
        there.Get<Garrison>()!.Restore(there.Get<Garrison>()!.Room);
        there.Capture();
        Lose();
        guest = Return();
        List<bool> told = [];
        var here = guest.Owner.Scene.First<EnemyCamp>()!;
        here.Changed += camp => told.Add(camp.IsCaptured);
        Until(() => here.OwnerVillage == guest.Villages[0]);
        Assert.DoesNotContain(false, told);
    }

    [Fact]
    public void A_match_rests_while_a_guest_is_gone_and_goes_on_with_him()
    {
        var (buffs, boost) = (guest.Villages[1].VillageBuffs!, guest.Villages[1].VillageBuffs!.AvailableBuffs[0]);
        Hand.ActivateBuff(boost);
        Until(() => buffs.IsBuffActive(boost) && buffs.GetRemainingTime(boost) < boost.Duration - 3);
        Lose();
        Assert.True(SceneSimulation.IsPaused(guest));
        Until(() => host.Participants[1].Presence == Presence.Lost);
        Assert.Equal(MatchStatusPhase.Paused, host.Status.SessionPhase);
        // Meanwhile a player may choose a place, but his warriors take no orders.
        List<string> answers = [];
        Give(new SelectDeploymentDestinationCommand(Tower(host).Get<WarriorDestination>()!.SceneId));
        Give(new RecallWarriorsCommand());
        Until(() => answers.Count == 2);
        Assert.Equal(["", "The match simulation is not running."], answers);
        guest = Return();
        Until(() => !SceneSimulation.IsPaused(host) && !SceneSimulation.IsPaused(guest) && Hand.LocalVillage != null);
        Until(() => host.Participants[1].Presence == Presence.Here);
        for (var i = 0; i < 50; i++) Step();
        Assert.Equal(host.Villages[1].VillageBuffs!.GetRemainingTime(boost), guest.Villages[1].VillageBuffs!.GetRemainingTime(boost), 1f);
        Hand.SelectDestination(guest.Villages[0].Get<WarriorDestination>());
        Hand.SpawnWarriors(WarriorType.Archer, 1);
        Until(() => Men(guest).Length == 1);

        async void Give(ICommand order) => answers.Add((await host.Get<Commander>()!.DispatchMatchCommand(order)).Message);
    }

    /// <summary>The host's machine slept, or his program was stopped. His guest couldn't return meanwhile.</summary>
    [Fact]
    public void A_host_who_stood_still_goes_on_waiting_for_his_guest()
    {
        Lose();
        Until(() => host.Participants[1].Presence == Presence.Lost);
        var frame = Clock.FixedFrameSeconds;
        (Clock.FixedFrameSeconds, Clock.Scale) = (300, 0);
        Game.Step();
        (Clock.FixedFrameSeconds, Clock.Scale) = (frame, 1);
        guest = Return();
        Until(() => !SceneSimulation.IsPaused(host) && host.Participants[1].Presence == Presence.Here);
        Assert.True(host.IsRunning);
    }

    /// <summary>Whoever saw his match earlier couldn't lead his village yet, and was told that he is disconnected.</summary>
    [Fact]
    public void A_returning_guest_sees_his_match_only_once_he_has_been_let_in()
    {
        Lose();
        guest = Return();
        var newcomer = guest.Owner.Scene.First<MatchGuest>()!;
        Until(() => newcomer.Client is not null);
        bool? wasRunning = null;
        newcomer.Client!.Handlers.Register<ChallengeOffer>((_, _) => wasRunning ??= guest.IsRunning);
        Until(() => guest.IsRunning);
        Assert.False(wasRunning);
    }

    [Fact]
    public void Shots_that_a_dead_line_has_held_up_are_not_shown()
    {
        Lose();
        // Only a machine with a screen shows shots.
        platform.Dispose();
        using BadLine line = new();
        BadLine.Current = line;
        guest = Return();
        Until(() => !SceneSimulation.IsPaused(guest) && Hand.LocalVillage != null);
        BadLine.Current = null;
        Clock.FixedFrameSeconds = 0;
        line.Loss = 1;
        Assert.Equal(0, Shoot(buff: 0, outage: 1.5));
        for (var end = Clock.RealNow + 1; Clock.RealNow < end;) Step();
        Assert.Equal(1, Shoot(buff: 1));

        // Returns how many shots the guest has seen by the time at which he hears of a later buff.
        int Shoot(int buff, double outage = 0)
        {
            host.Owner.Scene.First<MatchHost>()!.Server!.Send(
                new ShotMessage(BattleTemplates.Missiles.Keys.First(), 0, new(0, 50, 0), new(200, 50, 0)), about: host.Owner.Scene);
            Step();
            var (sent, heard) = (host.Villages[0].VillageBuffs!, guest.Villages[0].VillageBuffs!);
            sent.ActivateBuff(sent.AvailableBuffs[buff]);
            for (var end = Clock.RealNow + outage; Clock.RealNow < end;) Step();
            line.Loss = 0;
            Until(() => heard.IsBuffActive(heard.AvailableBuffs[buff]));
            var seen = All<Projectile>(guest);
            foreach (var shot in seen) shot.Owner.Destroy();
            return seen.Count;
        }
    }

    [Fact]
    public void A_guest_of_a_slow_machine_sees_how_long_his_buffs_still_work()
    {
        var (buffs, boost) = (guest.Villages[1].VillageBuffs!, guest.Villages[1].VillageBuffs!.AvailableBuffs[0]);
        Hand.ActivateBuff(boost);
        Until(() => buffs.IsBuffActive(boost));
        SceneSimulation.Find(guest)!.SetScale(3);
        for (var i = 0; i < 500; i++) Step();
        Assert.Equal(host.Villages[1].VillageBuffs!.GetRemainingTime(boost), buffs.GetRemainingTime(boost), 6f);
    }

    [Fact]
    public void A_disconnected_guests_village_is_not_given_to_another_player()
    {
        Lose();
        var stranger = Game.LoadBeside("PvPArena")!;
        for (var i = 0; i < 1500; i++) Step();
        Assert.True(SceneSimulation.IsPaused(host));
        Assert.Null(stranger.First<Commander>()!.LocalVillage);
        guest = Return();
        Until(() => !SceneSimulation.IsPaused(host) && !SceneSimulation.IsPaused(guest));
    }

    [Fact]
    public void A_players_machine_disconnects_a_client_that_shows_no_pass()
    {
        var door = host.Owner.Scene.First<MatchHost>()!;
        ServerLink mute = new(new() { IgnoresUnknown = true });
        mute.Start("127.0.0.1", door.Port, MatchMessages.Protocol);
        foreach (var people in new[] { 3, 2 })
            Until(() =>
            {
                mute.Poll();
                return door.Server!.Connections.Count == people;
            });
        mute.Stop();
    }

    [Theory]
    [InlineData(false, "varrow-match-1000", "Incompatible game version. Client protocol {0}; server requires 1000.")]
    [InlineData(true, "varrow-match-<b>", "Incompatible game version.")]
    public void A_player_with_another_version_of_the_game_is_told_so(bool isPatient, string key, string words)
    {
        host.Owner.Scene.First<MatchHost>()!.Key = key;
        words = string.Format(CultureInfo.InvariantCulture, words, MatchMessages.Protocol.Split('-')[^1]);
        MatchRole.Current = MatchRole.Current! with { IsPatient = isPatient };
        var stranger = Game.LoadBeside("PvPArena")!;
        Until(() => stranger.First<MatchGuest>()!.RefusalReason == words);
        Game.Unload(stranger);
    }

    [Theory]
    [InlineData(false, MatchRunner.Over)]
    [InlineData(true, MatchAdmission.InvalidTicket)]
    public void A_player_who_returns_too_late_is_told_so(bool hostBeginsAnew, string words)
    {
        Lose();
        if (hostBeginsAnew)
        {
            host.Owner.Scene.First<MatchHost>()!.Stop();
            host.Owner.Scene.First<MatchHost>()!.StartHost();
        }
        else
        {
            // An arena isn't kept for long after its end, so time passes slowly from here on.
            Clock.FixedFrameSeconds = .002f;
            host.Villages[1].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
            Until(() => host.HasEnded);
        }
        var late = Return().Owner.Scene.First<MatchGuest>()!;
        Until(() => late.RefusalReason.Length > 0);
        Assert.Equal((words, JoinState.Free), (late.RefusalReason, late.Standing));
    }

    [Fact]
    public void A_guest_who_leaves_the_arena_loses_at_once()
    {
        guest.Owner.Scene.First<MatchGuest>()!.Owner.Destroy();
        Until(() => host.HasEnded);
        Assert.Equal((0, VillageFate.GaveUp), (host.WinnerIndex, host.Fates[1]));
        Until(() => host.Participants[1].Presence == Presence.Gone);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_who_gives_up_or_leaves_the_arena_gives_his_guest_the_victory(bool leaves)
    {
        var own = host.Owner.Scene.First<MatchHost>()!;
        if (leaves) own.Owner.Destroy();
        else own.Withdraw();
        Until(() => guest.HasEnded);
        Assert.Equal((1, VillageFate.GaveUp, true), (guest.WinnerIndex, guest.Fates[0], guest.Status.Victory));
    }

    /// <summary>A buff from loot shares its card with the one for sale, which is weaker.</summary>
    [Fact]
    public void A_guest_reads_how_strong_a_buff_is_that_he_has_found()
    {
        var (real, shown) = (host.Villages[1].VillageBuffs!, guest.Villages[1].VillageBuffs!);
        var armor = real.AvailableBuffs[3];
        real.ActivateLootBuff(armor with { Strengths = armor.Strengths.With(Strength.WarriorArmor, 3.9f) });
        Until(() => shown.IsBuffActive(armor));
        Assert.Equal(("ARM ×3.9", "ARM ×3.9"), (BuffWords.Effect(armor, real), BuffWords.Effect(armor, shown)));
    }

    [Fact]
    public void Only_the_player_who_killed_a_boss_finds_his_loot()
    {
        var fell = KillBoss(host.Villages[1]);
        Until(() => Loot(guest).Length is >= 3 and <= 5);
        Assert.Empty(Loot(host));
        Assert.All(Loot(guest), drop => Assert.InRange(Ground.Distance(drop.Transform.Position, fell), 0, 2.5f));

        var found = Loot(guest)[0];
        LootOffer? offer = null;
        LootOpener.Of(guest)!.RewardOffered += shown => offer = shown;
        found.Open();
        Until(() => offer is not null);
        Assert.Equal(3, offer!.Texts.Count);
        offer.Select(1);
        Until(() => found == null);
        Assert.Contains(host.Villages[1].VillageBuffs!.GetActiveBuffs(), buff => offer.Texts[1].Contains(buff.Name));
    }

    [Fact]
    public void A_player_whose_village_has_just_fallen_can_no_longer_choose_from_loot()
    {
        KillBoss(host.Villages[0]);
        Until(() => Loot(host).Length > 0);
        var found = Loot(host)[0];
        LootOffer? offer = null;
        LootOpener.Of(host)!.RewardOffered += shown => offer = shown;
        found.Open();
        host.Villages[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        offer!.Select(0);
        Assert.False(found.IsCollected);
    }

    /// <summary>Lets a village provoke a camp and kill its boss. Returns the place where he fell.</summary>
    private Vector3 KillBoss(Village killer)
    {
        var camp = host.Owner.Scene.First<EnemyCamp>()!;
        camp.AssignAggroVillage(killer, provoked: true);
        var (raids, hasCalledBoss) = (camp.Get<EnemySpawner>()!, false);
        raids.OnWaveStarted += (_, _, isBoss) => hasCalledBoss |= isBoss;
        while (!hasCalledBoss) Assert.True(raids.TriggerNextWave());
        Until(() => All<Boss>(host).Count == 1 && All<Boss>(guest).Count == 1);
        var boss = All<Boss>(host)[0];
        var fell = boss.Transform.Position;
        boss.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e9f, sourceTeam: killer.TeamId));
        return fell;
    }

    /// <summary>Breaks the guest's connection.</summary>
    private void Lose()
    {
        guest.Owner.Scene.First<MatchGuest>()!.Stop();
        Until(() => SceneSimulation.IsPaused(host));
    }

    /// <summary>Loads an arena in which the guest returns to his match.</summary>
    private ArenaMatch Return()
    {
        MatchRole.Current = guest.Owner.Scene.First<MatchGuest>()!.WayBack!.Role;
        return Game.LoadBeside("PvPArena")!.First<ArenaMatch>()!;
    }

    private static LootDrop[] Loot(ArenaMatch match) => [.. All<LootDrop>(match)];

    private static List<T> All<T>(ArenaMatch match)
        where T : class
    {
        List<T> found = [];
        match.Owner.Scene.Find(found);
        return found;
    }

    /// <summary>Describes all villages, strongholds and fighters as a player sees them.</summary>
    private static string[] Describe(ArenaMatch match) =>
    [
        .. match.Villages.Select((village, place) => $"village {place} of {village.Team}: {village.Get<HealthComponent>()!.CurrentHealth} houses, "
            + $"{village.Purse!.CurrentResources} gold, {(village.Purse.TryGetProductionPerSecond(out var rate) ? rate : 0):0.00} a second, "
            + $"recruits at {village.ActiveWarriorSpawnPosition:0}, {match.Fates[place]}, {match.Participants[place].Presence}, "
            + $"{DescribeBuffs(village.VillageBuffs!)}"),
        .. All<Stronghold>(match).Select(static (one, number) => $"stronghold {number} of {one.OwnerTeam}: level {one.Level.CurrentLevel}, "
            + $"{one.Health:0} of {one.MaxHealth:0} health, {one.Inside}, {one.Get<EnemyCamp>().OrNull()?.AggroVillage.OrNull()?.Team} "
            + $"{one.Get<EnemyCamp>().OrNull()?.IsAlarmed} {one.Get<EnemySpawner>().OrNull()?.SpawnProgress:0.0} "
            + $"{one.Get<Tower>().OrNull()?.GetAttackRange():0.0}"),
        .. All<Fighter>(match).Select(static one =>
            $"{one.Get<Warrior>().OrNull()?.WarriorType} {one.Get<BossMutation>().OrNull()?.Current?.Definition.Name} "
            + $"of {one.Target.Membership.Value} at {one.Transform.Position:0}: {one.Health.CurrentHealth:0} of {one.Health.MaxHealth:0} health, "
            + $"{(one.IsAttacking ? "attacks" : "walks")} to {one.Get<Warrior>().OrNull()?.Destination.OrNull()?.SceneId}, "
            + $"a blow every {one.AttackPeriod:0.00} s").Order(),
    ];

    private static string DescribeBuffs(VillageBuffs buffs) =>
        string.Join(", ", buffs.GetActiveBuffs().Select(buff => $"{buff.Name} for {buffs.GetRemainingTime(buff) / 5:0}"));

    private static Tower Tower(ArenaMatch match) => match.Owner.Scene.First<Tower>()!;

    private static (uint, WarriorType, CombatTeam)[] Men(ArenaMatch match) =>
        [.. All<Warrior>(match).Select(static man => (man.Get<NetworkIdentity>()!.NetId, man.WarriorType, man.Team)).Order()];
}
