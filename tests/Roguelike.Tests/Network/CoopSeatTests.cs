using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Networking;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

/// <summary>A run hosted by the test, whose guests come and go.</summary>
public sealed class CoopSeatTests : IDisposable
{
    private readonly Valley valley = new();

    public CoopSeatTests()
    {
        Valley.Host();
        Valley.Run.Waves!.Hero = null;
        Valley.Run.Hero!.CommandSource = null;
        Valley.Pass(5);
    }

    public void Dispose() => valley.Dispose();

    [Fact]
    public void A_kinsman_is_removed_while_a_player_has_his_place()
    {
        var band = Kinsmen();
        Assert.Equal(3, band.Length);
        for (var i = 0; i < 4; i++)
        {
            using var passer = Join($"passer-by {i}");
            // Each of the three colours waits for its player until there is no other.
            Assert.Equal((i % 3 + 1, 2), (passer.Hero.Colour, Kinsmen().Length));
        }
        Assert.Equal(band, Kinsmen());
    }

    /// <summary>He once lay at the host's feet, and stayed there until the end of another wave.</summary>
    [Fact]
    public void A_fallen_kinsman_who_comes_back_for_a_player_stands()
    {
        var band = Kinsmen();
        foreach (var kinsman in band) kinsman.Get<HealthComponent>()!.SetCurrentAndMaxHealth(0, 100);
        AllyFollower aside;
        using (Join("Borz")) aside = band.Single(static kinsman => !kinsman.Owner.Active);
        Assert.Equal((true, false), (aside.Owner.Active, aside.IsDowned));
    }

    [Fact]
    public void A_hosts_blows_stop_the_game_only_while_he_is_alone()
    {
        GameFeel.Hitstop(.1f);
        Assert.True(GameTime.Feel < 1);
        Valley.Pass(30);
        using FarMachine guest = new();
        GameFeel.Hitstop(.1f);
        Assert.Equal(1, GameTime.Feel);
    }

    [Fact]
    public void A_won_duel_slows_the_game_only_while_the_host_is_alone()
    {
        Win();
        Assert.True(GameTime.Feel < 1);
        Valley.Pass(90);
        using FarMachine guest = new();
        Win();
        Assert.Equal(1, GameTime.Feel);

        static void Win()
        {
            var hero = Valley.Run.Hero!;
            var rival = FighterTemplates.Thrall.Spawn(hero.Transform.Position + 3 * hero.Transform.Forward, Quaternion.Identity);
            var duel = hero.Add<TurpalChallengeAbility>();
            Valley.Pass(1);
            hero.Run(duel.Execute());
            Assert.NotNull(duel.ForcedTarget);
            rival.Get<HealthComponent>()!.SetCurrentAndMaxHealth(0, 1);
            Valley.Pass(2);
            duel.DestroyNow();
        }
    }

    [Fact]
    public void A_player_who_still_loads_the_run_is_neither_seen_nor_marked_as_the_host()
    {
        var table = Find.First<RoguelikeHUD>()!.CanvasRect.Transform.Descendant("CoopStats")!.Owner;
        using FarMachine guest = new();
        guest.Pass(30);
        Assert.Equal((false, false, 1), (IsSeen(), IsMarked(), Rows()));
        CoopSeats.Seat(guest.Hero);
        guest.Pass(30);
        Assert.Equal((true, true, 2), (IsSeen(), IsMarked(), Rows()));

        bool IsSeen() => guest.Hero.Owner.GetAllInChildren<SkinnedMeshRenderer>().Any(static body => !body.ForcedOff);

        bool IsMarked() => guest.Hero.Transform.Descendant("Mark")!.Owner.ActiveSelf;

        int Rows() => table.GetAllInChildren<Label>().Count(static label => label.Owner.ActiveSelf && label.Text is ['P', _]);
    }

    [Fact]
    public void A_guest_who_leaves_after_falling_is_still_fallen_when_he_returns()
    {
        using (var first = Join("Borz"))
        {
            var hero = first.Hero.Get<PlayerController>()!;
            hero.Stats.ReviveCharges = 1;
            RewardChoice.From(BoonCatalog.ById("kinzhal_edge")!).Grant(hero);
            Fall(hero);
            Assert.False(hero.Health!.IsDead);
            // Nothing kills him in the short grace after he has risen.
            Valley.Pass(100);
            Fall(hero);
            Assert.True(hero.Health!.IsDead);
        }
        using var second = Join("Borz", static hero => hero.Stats.ReviveCharges = 1);
        var back = second.Hero.Get<PlayerController>()!;
        Assert.Equal((true, 0), (back.Health!.IsDead, back.Stats.ReviveCharges));
        Assert.Equal(["kinzhal_edge"], BoonInventory.For(back.Owner).Claimed.Select(static boon => boon.Id));
    }

    [Fact]
    public void A_guest_who_returns_still_has_the_skills_that_help_the_whole_party_and_kinsmen_gain_nothing_twice()
    {
        string[] boons = ["shoulder_to_shoulder", "shoulder_to_shoulder", "bart"];
        float might;
        using (var first = Join("Borz"))
        {
            foreach (var id in boons) RewardChoice.From(BoonCatalog.ById(id)!).Grant(first.Hero.Get<PlayerController>());
            might = Kinsmen()[0].AttackDamage;
        }
        using var second = Join("Borz");
        Assert.Equal(boons, BoonInventory.For(second.Hero.Owner).Claimed.Select(static boon => boon.Id));
        Assert.Equal((2, might), (second.Hero.Get<ShoulderToShoulderSkill>()?.Level, Kinsmen()[0].AttackDamage));
        // He still pays the price of the last one.
        Assert.Equal(.85f, second.Hero.Get<RoguelikeStats>()!.DamageMultiplier, 1e-5f);
    }

    /// <summary>Such a guest once lost the strength of an oath that says "forever", and the stones that he had gathered for the party.</summary>
    [Fact]
    public void A_guest_who_drops_out_loses_nothing_that_his_skills_have_gathered()
    {
        (float Strength, float Health) before;
        int haul;
        using (var first = Join("Borz"))
        {
            var hero = first.Hero.Get<PlayerController>()!;
            RewardPool.GrantInOrder(hero, [BoonCatalog.ById("solsa_oath"), BoonCatalog.ById("seven_fathers"), BoonCatalog.ById("tower_stones")]);
            for (var i = 0; i < 9; i++) hero.Events.RaisePerfectDodged();
            HeroEvents.BroadcastWaveCleared();
            // A further copy makes each later name worth more than the first.
            RewardPool.GrantInOrder(hero, [BoonCatalog.ById("seven_fathers")]);
            for (var i = 0; i < 7; i++) HeroEvents.BroadcastWaveCleared();
            Slay(hero, 100);
            (before, haul) = (Of(hero), Valley.Run.StonesHaul);
        }
        Assert.True(haul > 0);
        Assert.Equal(haul, Valley.Run.StonesHaul);
        using var second = Join("Borz");
        Assert.Equal((before, haul), (Of(second.Hero.Get<PlayerController>()!), Valley.Run.StonesHaul));

        static (float, float) Of(PlayerController hero) =>
            (hero.Stats.DamageMultiplier * hero.Events.DamageScaleFor(hero.Targetable!), hero.Health!.MaxHealth);

        static void Slay(PlayerController hero, int thralls)
        {
            var victim = FighterTemplates.Thrall.Spawn(hero.Transform.Position, Quaternion.Identity).Get<CombatTargetComponent>()!;
            victim.Receiver.ForceKillAdministrative();
            for (; thralls > 0; thralls--) hero.Events.RaiseHitLanded(victim, 1, crit: false);
        }
    }

    /// <summary>A host who has sworn not to rest was told that his wounds were mended, because those of his guest were.</summary>
    [Fact]
    public void At_a_hearth_each_player_reads_what_it_did_for_his_own_hero()
    {
        using FarMachine guest = Join("Borz"), fallen = Join("friend");
        Fall(fallen.Hero.Get<PlayerController>()!);
        Valley.Run.Hero!.Stats.SkipsWaveHealing = true;
        List<string> hostReads = [], guestReads = [];
        NewsFeed.Announced += Read;
        Connection.MessagePassed += Note;
        WaveManager.MendParty(1, "mended");
        Connection.MessagePassed -= Note;
        NewsFeed.Announced -= Read;
        Assert.Equal([WaveManager.NoHealingText], hostReads);
        Assert.Equal(["mended", "mended"], guestReads);
        Assert.True(fallen.Hero.Get<HealthComponent>()!.IsDead);

        void Read(News news) => hostReads.Add(((News.Line)news).Text);

        void Note(PassingMessage message)
        {
            if (!message.IsIncoming && message.Is(out CoopFx.RewardMessage told)) guestReads.Add(told.Label);
        }
    }

    /// <summary>Such a kinsman once stood still for the rest of the run.</summary>
    [Fact]
    public void A_kinsman_whose_leader_has_left_follows_the_host()
    {
        var (host, waves) = (Valley.Run.Hero!, Valley.Run.Waves!);
        AllyFollower recruit;
        using (var guest = Join("Borz"))
        {
            recruit = RoguelikeNetworkManager.SpawnAlly(null, default, 0, "Recruit", at: new(0, 0, 12))!;
            waves.EnlistKinsman(recruit, guest.Hero.Get<PlayerController>());
        }
        Assert.Same(host, recruit.Leader);
        Valley.Until(() => Ground.Distance(recruit.Transform.Position, host.Transform.Position) < 6);
    }

    /// <summary>Skills answer wounds: the Kunak's Bond, for example, heals the whole band.</summary>
    [Fact]
    public void A_guest_who_returns_with_less_than_full_health_is_not_wounded_by_that()
    {
        using (var first = Join("Borz")) first.Hero.Get<PlayerController>()!.Health!.SetCurrentAndMaxHealth(20, 100);
        List<float> wounds = [];
        using var second = Join("Borz", hero => hero.Events.Wounded += wounds.Add);
        Assert.Equal(20, second.Hero.Get<PlayerController>()!.Health!.CurrentHealth);
        Assert.Empty(wounds);
    }

    [Fact]
    public void Two_players_with_the_same_data_play_side_by_side_and_each_finds_his_own_seat_again()
    {
        using var first = Join("copy");
        using (var second = Join("copy"))
        {
            Assert.Equal((1, 2), (first.Hero.Colour, second.Hero.Colour));
            second.Hero.Get<CoopRunStats>()!.Damage = 7;
        }
        using var again = Join("copy");
        Assert.Equal((2, 7), (again.Hero.Colour, again.Hero.Get<CoopRunStats>()!.Damage));
        Assert.True(first.Hero != null);
    }

    /// <summary>After 25 seconds a hoard chooses a card for a player who hasn't.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void A_player_who_reconnects_finds_his_cards_or_one_of_them_taken(int secondsAway)
    {
        List<string[]> offers = [];
        Connection.MessagePassed += Note;
        using (var first = Join("Borz"))
        {
            var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(first.Hero.Transform.Position, Quaternion.Identity);
            RoguelikeNetworkManager.Share(hoard, Valley.Run.Waves.ChestTemplate);
            hoard.Get<RewardChest>()!.Unseal();
            first.Until(() => offers.Count > 0);
        }
        Valley.Pass(60 * secondsAway);
        using var back = Join("Borz");
        Connection.MessagePassed -= Note;
        var granted = BoonInventory.For(back.Hero.Owner).Claimed.Select(static boon => boon.Name).ToArray();
        if (secondsAway < 25) Assert.Equal((2, 0, true), (offers.Count, granted.Length, offers[0].SequenceEqual(offers[^1])));
        else Assert.Equal((1, true), (offers.Count, granted is [var name] && offers[0].Contains(name)));

        void Note(PassingMessage message)
        {
            if (message.Is(out CoopBoons.OfferMessage offer)) offers.Add(offer.Labels);
        }
    }

    [Fact]
    public void A_quick_return_gets_the_old_seat_and_isnt_announced()
    {
        List<string> told = [];
        NewsFeed.Announced += Note;
        using var first = Join("Borz");
        using (var friend = Join("friend"))
        {
            first.Hero.Get<CoopRunStats>()!.Damage = 7;
            first.Vanish();
            var net = first.Hero.Identity.OwnerConnection!;
            friend.Until(() => net.Silence > 2.2f);
            using var again = Join("Borz");
            Assert.Equal((1, 7), (again.Hero.Colour, again.Hero.Get<CoopRunStats>()!.Damage));
            friend.Until(() => first.Hero == null);
            Assert.Empty(told);
        }
        NewsFeed.Announced -= Note;
        Assert.Equal(["P2 has left the game", "P3 has left the game"], told);

        void Note(News news)
        {
            if (news is News.Line { Text: var line } && line.Contains("left", StringComparison.Ordinal)) told.Add(line);
        }
    }

    [Fact]
    public void A_guest_who_leaves_at_the_end_keeps_his_figures_on_the_last_page()
    {
        string[] told;
        using (var guest = Join("Borz"))
        {
            guest.Hero.Get<CoopRunStats>()!.Kills = 7;
            Valley.Run.TriggerGameOver();
            guest.Pass(60);
            told = Table();
            Assert.Equal(["P2", "7"], told[^4..^2]);
        }
        Valley.Pass(60);
        Assert.Equal(told, Table());

        static string[] Table() =>
        [
            .. Find.First<RoguelikeHUD>()!.PanelFor(RunState.GameOver).Transform.Descendant("CoopTable")!.Owner
                .GetAllInChildren<Label>().Select(static label => label.Text),
        ];
    }

    [Fact]
    public void A_guest_who_joins_a_paused_run_is_told_of_the_pause()
    {
        List<CoopFx.Kind> told = [];
        Valley.Run.Pause();
        Connection.MessagePassed += Listen;
        using (new FarMachine())
        {
            Connection.MessagePassed -= Listen;
            Assert.Contains(CoopFx.Kind.HostPause, told);
        }

        void Listen(PassingMessage message)
        {
            if (!message.IsIncoming && message.Is<CoopFx.FxMessage>(out var shown)) told.Add(shown.Kind);
        }
    }

    [Fact]
    public void A_guest_who_sends_no_id_loses_his_seat()
    {
        using FarMachine mute = new();
        mute.Until(() => mute.Hero == null);
    }

    [Fact]
    public void A_late_guest_learns_the_partys_whole_route()
    {
        byte[] told = [];
        RouteTrail.MoveTo(1, 1);
        RouteTrail.MoveTo(2, 0);
        Connection.MessagePassed += Note;
        using var late = Join("late");
        Connection.MessagePassed -= Note;
        Assert.Equal([0, 1, 0], told);
        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.RunMessage run)) told = run.Trail;
        }
    }

    [Fact]
    public void A_late_guest_sees_a_wall_of_stones_and_walks_through_it()
    {
        FieldStonesAbility.Raise(new(5, 0, 0), yaw: 90, width: 4, lifetime: 20, collapseDamage: 0, Valley.Run.Hero);
        List<CoopFx.FxMessage> told = [];
        Connection.MessagePassed += Note;
        using var late = Join("late");
        Connection.MessagePassed -= Note;
        var sent = Assert.Single(told, static sent => sent.Kind == CoopFx.Kind.StoneWall);
        Assert.Equal((new Vector3(5, 4, 0), 45), (sent.Position, sent.Flags));
        Assert.InRange(sent.Value, 10, 20);
        Assert.True(late.Hero.Get<CharacterBody>()!.Ignores(Find.First<FieldStoneWall>()!.Get<BoxCollider>()!));

        void Note(PassingMessage message)
        {
            if (!message.IsIncoming && message.Is(out CoopFx.FxMessage sent)) told.Add(sent);
        }
    }

    /// <summary>Thralls without a foe stand still, and could shut him in.</summary>
    [Fact]
    public void A_late_guest_walks_through_thralls_who_have_changed_sides()
    {
        var thrall = FighterTemplates.Thrall.Spawn(new(0, 0, 12), Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.ChangeSides(Valley.Run.Hero!.Targetable!.Team);
        using var late = Join("late");
        Assert.True(thrall.Get<CharacterBody>()!.Ignores(late.Hero.Get<CharacterBody>()!));
    }

    [Fact]
    public void A_guest_hears_his_abilities_and_sees_what_they_leave_on_the_ground()
    {
        using var guest = Join("Borz");
        var hero = guest.Hero.Get<PlayerController>()!;
        BoonContext boons = hero;
        boons.Skill<BrandSkill>();
        for (var copies = 0; copies < 3; copies++) boons.Skill<FieldStonesAbility>();
        boons.Skill<HearthChainAbility>();
        List<CoopFx.FxMessage> told = [];
        Connection.MessagePassed += Note;
        for (var slot = 0; slot < 2; slot++) hero.Run(hero.Abilities!.Use(slot));
        hero.Events.RaiseHeavyLanded(hero.Transform.Position, 1);
        Connection.MessagePassed -= Note;
        Assert.Equal(2, told.Count(static sent => (sent.Kind, (SharedSound)sent.Flags) == (CoopFx.Kind.Sound, SharedSound.Ability)));
        var here = OnTheGround();
        Assert.Equal(3, here.Length);
        // The guest's machine would do the same with each message.
        foreach (var sent in told) CoopFx.Show(sent.Kind, sent.Position, sent.Value, sent.Flags);
        Assert.Equal(here.Concat(here).Order(), OnTheGround().Order());
        // A wall that comes down early must do so on every machine.
        CoopFx.Show(CoopFx.Kind.StoneWall, Find.All<FieldStoneWall>()[0].Transform.Position);
        Game.Step();
        Assert.Single(Find.All<FieldStoneWall>());
        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.FxMessage sent)) told.Add(sent);
        }
    }

    [Fact]
    public void Guests_see_fire_on_the_hero_whom_it_burns_and_not_on_another_beside_him()
    {
        using var guest = Join("Borz");
        var (hero, other) = (guest.Hero.Get<PlayerController>()!, Valley.Run.Hero!);
        hero.Transform.Position = other.Transform.Position;
        CoopFx.FxMessage told = default;
        Connection.MessagePassed += Note;
        Burning.Ignite(hero.Targetable!, 1, 3);
        Connection.MessagePassed -= Note;
        // The guest's machine would do the same with the message.
        CoopFx.Show(told.Kind, told.Position, told.Value, told.Flags);
        Assert.Equal((true, false), (hero.Get<Burning>() != null, other.Get<Burning>() != null));

        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.FxMessage sent)) told = sent;
        }
    }

    /// <summary>Who stands far away is high up in the view, where the party's table and the boons hid his mark.</summary>
    [Theory]
    [InlineData("CoopStats")]
    [InlineData("BoonPanel")]
    public void The_mark_of_a_distant_player_stays_clear_of_the_interface(string viewName)
    {
        using var guest = Join("Borz");
        // The party's table grows by a row for him.
        guest.Pass(60);
        var covering = Find.First<RoguelikeHUD>()!.CanvasRect.Transform.Descendant(viewName)!.Get<Box>()!;
        var (low, high) = covering.OnScreen();
        var (view, mark) = (Camera.Main!, guest.Hero.Transform.Descendant("Mark")!);
        guest.Hero.Transform.Position = view.ScreenToRay((low + high) / 2).At(25) - 2.5f * Vector3.UnitY;
        guest.Pass(1);
        var seen = view.WorldToScreen(mark.Position);
        Assert.InRange(seen.X, low.X, high.X);
        Assert.InRange(low.Y - seen.Y, 1, 40);
    }

    /// <summary>Abilities and burning wounds also count, though they aren't blows of the hero's blade.</summary>
    [Fact]
    public void The_hosts_last_page_and_the_partys_table_count_the_same_damage()
    {
        var hero = Valley.Run.Hero!;
        var thrall = FighterTemplates.Thrall.Spawn(hero.Transform.Position + Vector3.UnitZ, Quaternion.Identity).Get<CombatTargetComponent>()!;
        MeleeStrike.Strike(hero.Targetable, thrall, new(5, canEvade: false));
        Assert.Equal((5, 5), (hero.Get<CoopRunStats>()!.Damage, Valley.Run.DamageDealt));
    }

    [Fact]
    public void The_ring_of_a_rescue_disappears_with_a_fallen_player_who_leaves()
    {
        using (var guest = Join("Borz"))
        {
            Fall(guest.Hero.Get<PlayerController>()!);
            guest.Hero.Transform.Position = Valley.Run.Hero!.Transform.Position + Vector3.UnitX;
            guest.Until(static () => Find.Named("KinRing") != null);
        }
        Assert.Null(Find.Named("KinRing"));
    }

    [Fact]
    public void Nothing_that_a_player_has_just_begun_is_left_behind_when_he_leaves()
    {
        var before = Game.Scene.Roots.ToArray();
        using (var guest = Join("Borz"))
        {
            var hero = guest.Hero.Get<PlayerController>()!;
            foreach (var kind in typeof(ActiveAbility).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(ActiveAbility))))
                hero.Run(((ActiveAbility)typeof(SceneObject).GetMethod("Add")!.MakeGenericMethod(kind).Invoke(hero.Owner, null)!).Execute());
            guest.Pass(9);
        }
        Valley.Pass(1200);
        Assert.Empty(Game.Scene.Roots.ToArray().Except(before).Select(static left => left.Name));
    }

    /// <summary>Lists walls, circles and fires, each with its size.</summary>
    private static string[] OnTheGround() =>
    [
        .. Find.All<FieldStoneWall>().Select(static wall => $"wall {wall.Get<BoxCollider>()!.Size.X:0.0}"),
        .. Find.All<MeshRenderer>().Where(static card => card.Name == "HearthChainGround")
            .Select(static circle => $"circle {circle.Transform.Scale.X:0.0}"),
        .. HazardPatch.Active.Select(static fire => $"fire {fire.Radius:0.0} for {fire.Lifetime:0.0}"),
    ];

    private static FarMachine Join(string id, Action<PlayerController>? brings = null)
    {
        FarMachine joined = new();
        brings?.Invoke(joined.Hero.Get<PlayerController>()!);
        joined.Hero.PlayerId = id;
        CoopSeats.Seat(joined.Hero);
        return joined;
    }

    private static AllyFollower[] Kinsmen() => Find.All<AllyFollower>();

    private static void Fall(PlayerController hero) =>
        hero.Targetable!.Receiver.ApplyDamage(new(99999, canEvade: false));
}
