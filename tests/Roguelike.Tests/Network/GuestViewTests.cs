using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Canvas;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Network;

/// <summary>What guests see of a host's world.</summary>
public sealed class GuestViewTests
{
    [Fact]
    public void A_guests_match_clock_stops_while_the_host_pauses()
    {
        using Valley valley = new();
        var match = PvpMatch.Open(Valley.Run)!;
        using FarHost host = new();
        match.OnRelay(100, (byte)PvpMatch.Phase.Live);
        Valley.Pass(60);
        Assert.Equal(99, match.SecondsLeft, .1f);
        Valley.Pass(1200);
        Assert.InRange(match.SecondsLeft, 98, 99);
        match.OnRelay(98.5f, (byte)PvpMatch.Phase.Live);
        Valley.Pass(60);
        Assert.Equal(97.5f, match.SecondsLeft, .1f);
    }

    /// <summary>By the end of the strain a bowman hears that his bow is fully drawn.</summary>
    [Theory]
    [InlineData(.9f, true)]
    [InlineData(1, false)]
    public void A_guests_bow_strains_until_it_is_fully_drawn(float draw, bool strains)
    {
        using Valley valley = new();
        var hero = Valley.Run.Hero!;
        hero.SetClass(HeroClass.Bowman);
        hero.ShowHostCharge(on: true);
        hero.WireAim(draw, target: null);
        var strain = JuiceKit.Clips.First("heavyChargeClip");
        Assert.NotNull(strain);
        Assert.Equal(strains, Find.All<AudioSource>().Any(voice => voice.IsPlaying && voice.Clip == strain));
        hero.ShowHostCharge(on: false);
    }

    /// <summary>A late message must not turn the clock back for a moment. Only a host who has paused does.</summary>
    [Theory]
    [InlineData(.1f, 0)]
    [InlineData(-.1f, -.1f)]
    [InlineData(5, 5)]
    public void A_late_message_does_not_turn_back_a_guests_match_clock(float late, float turned)
    {
        using Valley valley = new();
        var match = PvpMatch.Open(Valley.Run)!;
        using FarHost host = new();
        match.OnRelay(100, (byte)PvpMatch.Phase.Live);
        Valley.Pass(60);
        var left = match.SecondsLeft;
        match.OnRelay(left + late, (byte)PvpMatch.Phase.Live);
        Assert.Equal(left + turned, match.SecondsLeft, .001f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(.3f)]
    public void Warnings_are_early_enough_for_a_roll_to_reach_the_host(float away)
    {
        using Valley valley = new();
        using FarHost host = new(away);
        for (var i = 0; i < 3000 && RoguelikeNetworkManager.Ready.Client!.Connection!.RoundTrip < away; i++)
        {
            Valley.Pass(1);
            Thread.Sleep(1);
        }
        var (sign, way, front, stone) = ((DangerMarkerPulse?)null, 0f, 0f, 0f);
        FarMachine.Heard[] tape =
        [
            FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.FireRing, default, 14, 0)),
            FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.MillstoneRolled, new(0, 26, 0), 9, 0)),
            FarMachine.Heard.Of(new CoopFx.DangerMessage(Danger.Ring(default, 3, 1), 0)),
        ];
        host.Tell(tape, () =>
        {
            if (sign == null) way = RoguelikeNetworkManager.Ready.Client!.Connection!.RoundTrip;
            if (front == 0 && Find.Named("FireRing") is var ring && ring != null) front = ring.Transform.Child("Glow")!.LocalScale.X / 2;
            if (stone == 0 && Find.First<Millstone>() is var rolling && rolling != null) stone = rolling.Transform.Position.Z;
            // The stone has a mark of its own, ahead of it.
            sign = Array.Find(Find.All<DangerMarkerPulse>(), static mark => Ground.Flat(mark.Transform.Position).Length() < 1);
        });
        var shown = 0;
        for (; sign != null; shown++) Valley.Pass(1);
        // The warning stays visible for a moment after the blow.
        Assert.InRange(shown, 60 * (1 - way) - 2, 60 * (1 - way) + 8);
        Assert.All([front, stone], run => Assert.InRange(run, 9 * way, 9 * way + .5f));
    }

    [Fact]
    public void Fire_on_a_guests_screen_lasts_through_the_hosts_pause()
    {
        using Valley valley = new();
        using FarHost host = new();
        var fire = HazardPatch.Spawn(default, 1, 0, lifetime: 1);
        host.Tell([Pause(1)], static () => { });
        Valley.Pass(120);
        Assert.True(fire != null);
        host.Tell([Pause(0)], static () => { });
        Valley.Pass(120);
        Assert.True(fire == null);

        static FarMachine.Heard Pause(float holds) => FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.HostPause, default, holds, 0));
    }

    /// <summary>The deadly blow is reported after the skill that saved the hero.</summary>
    [Fact]
    public void A_guest_who_cheats_death_is_not_shown_as_fallen()
    {
        List<FarMachine.Heard> tape = [];
        float left;
        using (Valley valley = new())
        {
            Valley.Host();
            Valley.Run.Waves!.Hero = null;
            using (FarMachine guest = new(tape))
            {
                var hero = guest.Hero.Get<PlayerController>()!;
                hero.Stats.ReviveCharges = 1;
                hero.Targetable!.Receiver.ApplyDamage(new(1e4f, canEvade: false));
                guest.Pass(5);
                left = hero.Health!.CurrentHealth;
            }
        }
        using Valley seen = new();
        using FarHost host = new();
        List<float> shown = [];
        host.Tell(tape, () => shown.AddRange(Find.All<HeroNetwork>().Select(static hero => hero.Get<HealthComponent>()!.CurrentHealth)));
        Assert.InRange(left, 1, 99);
        Assert.Contains(left, shown);
        Assert.DoesNotContain(0, shown);
    }

    /// <summary>He doubled up, turned red and cried, though nobody had struck him.</summary>
    [Theory]
    [InlineData(40)]
    [InlineData(0)]
    public void A_player_who_comes_back_with_the_health_he_had_is_not_wounded(float health)
    {
        List<FarMachine.Heard> tape = [];
        Dictionary<HealthComponent, float> lost = [];
        using (Valley valley = new())
        {
            Valley.Host();
            Valley.Run.Waves!.Hero = null;
            using (FarMachine guest = new())
            {
                Seat(guest);
                guest.Hero.Get<HealthComponent>()!.SetCurrentAndMaxHealth(health, 100);
            }
            using FarMachine back = new(tape);
            back.Pass(5);
            WatchHeroes();
            Seat(back);
            Assert.Equal(health, back.Hero.Get<HealthComponent>()!.CurrentHealth);
            back.Pass(5);
        }
        using Valley seen = new();
        using FarHost host = new();
        host.Tell(tape, WatchHeroes);
        Assert.Contains(Find.All<HeroNetwork>(), hero => hero.Get<HealthComponent>()!.CurrentHealth == health);
        Assert.All(lost.Values, static wound => Assert.Equal(0, wound));

        static void Seat(FarMachine guest)
        {
            guest.Hero.PlayerId = "Borz";
            CoopSeats.Seat(guest.Hero);
        }

        void WatchHeroes()
        {
            foreach (var hero in Find.All<HeroNetwork>())
            {
                var body = hero.Get<HealthComponent>()!;
                if (!lost.TryAdd(body, 0)) continue;
                WoundWatch wounds = new(body);
                body.OnHealthChanged += _ => lost[body] += MathF.Max(wounds.Look(body), 0);
            }
        }
    }

    /// <summary>The party plays on, and the player can rejoin it.</summary>
    [Fact]
    public void A_broken_connection_isnt_reported_as_a_host_who_left()
    {
        using Valley valley = new();
        using FarHost host = new(away: .01f);
        Valley.Run.StartRun();
        host.Hush();
        for (var i = 0; i < 5000 && !RoguelikeNetworkManager.Ready.IsHostSilent; i++)
        {
            Valley.Pass(1);
            Thread.Sleep(1);
        }
        RoguelikeNetworkManager.Ready.Stop();
        Valley.Pass(5);
        Assert.Equal((RunState.Title, "Lost connection to the host"), (Valley.Run.State, Valley.Run.CoopStatus));
    }

    [Fact]
    public void The_notice_of_a_silent_host_goes_when_he_is_heard_again()
    {
        var toldAt = double.PositiveInfinity;
        using Valley valley = new();
        using FarHost host = new(away: .01f);
        Valley.Run.StartRun();
        NewsFeed.Announced += Note;
        host.IsCutOff = true;
        PassUntil(() => toldAt <= Clock.RealNow);
        Assert.True(RoguelikeNetworkManager.Ready.IsHostSilent);
        host.IsCutOff = false;
        PassUntil(() => RoguelikeNetworkManager.Ready.Client!.Connection!.Silence < 1 && Clock.RealNow > toldAt + .6);
        NewsFeed.Announced -= Note;
        Assert.Equal((false, false), (Find.First<AnnouncementBanner>()!.Showing, RoguelikeNetworkManager.Ready.IsHostSilent));

        void Note(News news) => toldAt = Clock.RealNow;

        static void PassUntil(Func<bool> done)
        {
            for (var i = 0; i < 10_000 && !done(); i++)
            {
                Valley.Pass(1);
                Thread.Sleep(1);
            }
        }
    }

    /// <summary>The game had no time to notice the silence, and said that the host had left.</summary>
    [Fact]
    public void A_connection_that_broke_while_the_machine_slept_isnt_reported_as_a_host_who_left()
    {
        using Valley valley = new();
        using FarHost host = new(away: .01f);
        Valley.Run.StartRun();
        host.Hush();
        // Machines give each other up after 15 seconds.
        Thread.Sleep(16_000);
        Valley.Pass(5);
        Assert.Equal((RunState.Title, "Lost connection to the host"), (Valley.Run.State, Valley.Run.CoopStatus));
    }

    [Fact]
    public void A_guest_sees_a_rival_respawn_at_the_new_place_and_not_where_he_fell()
    {
        List<FarMachine.Heard> tape = [];
        using (Valley valley = new())
        {
            RoguelikeNetworkManager.Ready.Port = FreePort.Next();
            Valley.Run.StartPvp(host: true);
            Valley.Run.Hero!.CommandSource = null;
            using (FarMachine guest = new(tape))
            {
                CoopSeats.Seat(guest.Hero);
                PvpMatch.Current!.Enlist(guest.Hero.Get<PlayerController>(), 1, BossTrial.Parse(""));
                for (var fall = 0; fall < 2; fall++)
                {
                    // Positions are sent every other frame, so the second fall happens in a frame of the other kind.
                    guest.Pass(60 + fall);
                    guest.Hero.Get<HealthComponent>()!.SetCurrentAndMaxHealth(0, 100);
                    // A rival rises far from an enemy who stands over him.
                    ArenaMapDirector.MoveBody(Valley.Run.Hero, guest.Hero.Transform.Position, Quaternion.Identity);
                    guest.Pass((int)(60 * (PvpRules.RespawnSeconds + 1.5f)));
                }
            }
        }
        using Valley seen = new();
        using FarHost host = new();
        List<float> off = [];
        var shown = false;
        host.Tell(tape, () =>
        {
            var call = Find.All<PopupText>().FirstOrDefault(static call => call.Owner.Active && call.Text == "RISEN");
            if (call != null && !shown) off.Add(0);
            shown = call != null;
            if (shown) off[^1] = Find.All<HeroNetwork>().Min(hero => Ground.Distance(hero.Transform.Position, call!.Transform.Position));
        });
        Assert.Equal(2, off.Count);
        Assert.All(off, static far => Assert.InRange(far, 0, 1));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_late_guest_is_told_only_of_an_unopened_hoard(bool opened)
    {
        List<FarMachine.Heard> tape = [];
        using (Valley valley = new())
        {
            Valley.Host();
            Valley.Run.Waves!.Hero = null;
            var hero = Valley.Run.Hero!;
            var hoard = HoardTemplates.Chest.Spawn(hero.Transform.Position + (opened ? default : 20 * Vector3.UnitX), Quaternion.Identity);
            RoguelikeNetworkManager.Share(hoard, HoardTemplates.Chest);
            hoard.Get<RewardChest>()!.Unseal();
            Valley.Pass(5);
            using (FarMachine guest = new(tape)) guest.Pass(60);
        }
        using Valley seen = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        Assert.Equal(!opened, RewardChest.Waiting != null);
    }
}
