using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Networking;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Rig;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Roguelike.Tests.Run;
using Roguelike.World;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

/// <summary>Records what a host tells one guest, and repeats it to a real one, who must see the same.</summary>
public sealed class GuestScreenTests
{
    /// <summary>Frames by which a message comes late after <see cref="HoldUp{T}"/>.</summary>
    private const int HeldUpFrames = 12;

    [Fact]
    public void A_late_guest_sees_broken_and_felled_things_and_hears_the_boss_waves_drums()
    {
        const string drums = "warDrumsLoop";
        DeveloperSettings.Wave.Set("8");
        JuiceKit.Clips[drums] = [new(drums, new float[1000])];
        WorldImpacts.RegisterRelays();
        try
        {
            Vector3 broken = default, fallen = default, felled = default;
            var tape = Record(() =>
            {
                Valley.Pass(120);
                var barrel = Breakable.Live[0];
                broken = barrel.Transform.Position;
                barrel.Break(Vector3.UnitX, relay: true);
                var fire = Brazier.NearestStanding(default, 100)!;
                fallen = fire.Transform.Position;
                Brazier.ToppleNear(fallen - .1f * Vector3.UnitX, .2f);
                var small = FoliageMotion.Trees.First(static tree => FelledTree.IsSmall(tree.Renderer.Bounds.Size.Y));
                felled = small.Trunk;
                FelledTree.Fell(small, Vector3.UnitX);
            });
            using Valley valley = new();
            using FarHost host = new();
            host.Tell(tape, static () => { });
            Assert.NotEmpty(Breakable.Live);
            Assert.DoesNotContain(Breakable.Live, prop => Vector3.Distance(prop.Transform.Position, broken) < .1f);
            Assert.Equal([0], Brazier.Fallen().Select(one => MathF.Round(Ground.Distance(one.At, fallen))));
            Assert.DoesNotContain(FoliageMotion.Trees, tree => Vector3.Distance(tree.Trunk, felled) < .1f);
            // Its coals still burn there, and must not be spilt a second time.
            Assert.Single(HazardPatch.Active, coals => Ground.Distance(coals.Transform.Position, fallen) < 2);
            Assert.Contains(Find.All<AudioSource>(), static source => source.Clip?.Name == drums);
        }
        finally
        {
            JuiceKit.Clips[drums] = [];
            DeveloperSettings.Wave.Set(null);
        }
    }

    [Fact]
    public void A_guest_who_joins_while_the_party_travels_takes_the_same_gorge()
    {
        var tape = Record(
            static () =>
            {
                Valley.Run.Waves!.Hero = null;
                var gate = Find.First<ArenaMapDirector>()!.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[1];
                RouteTrail.MoveTo(gate.Target.Tier, gate.Target.Index);
                Find.First<ArenaMapDirector>()!.TravelThrough(gate, 2);
                // Time nearly stands still, so the party is still on its way however long the guest takes to join.
                Clock.FixedFrameSeconds = .001f;
            },
            static guest =>
            {
                Clock.FixedFrameSeconds = 1 / 60f;
                guest.Pass(5 * 60);
            });
        using Valley valley = new();
        using FarHost host = new();
        var (inGorge, inNothing) = (0, 0);
        host.Tell(tape, () =>
        {
            var at = Valley.Run.Hero!.Transform.Position;
            if (Find.All<ArenaPassage>().Any(way => way.Holds(at))) inGorge++;
            else if (Find.First<ArenaMapDirector>()!.IsOutsidePlayfield(at)) inNothing++;
        });
        Assert.True(inGorge > 60 && inNothing < inGorge / 3, $"{inGorge} frames in a gorge, {inNothing} nowhere");
    }

    /// <summary>A guest's hero was often hidden behind a stone, since only the host's screen knew whom nothing may hide.</summary>
    [Fact]
    public void Things_in_front_of_a_guests_own_hero_can_fade()
    {
        var tape = Record();
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        var (hero, seen) = (Valley.Run.Hero!, ShaderGlobals.Vector("_RLViewTarget"));
        Assert.Equal(1, seen.W);
        Assert.InRange(Ground.Distance(hero.Transform.Position, new(seen.X, seen.Y, seen.Z)), 0, .1f);
    }

    /// <summary>He always saw them from the south, also when they ran towards him.</summary>
    [Fact]
    public void A_fallen_guest_watches_a_friend_from_behind()
    {
        var tape = Record(during: static guest =>
        {
            Valley.Run.Hero!.FaceYaw(120);
            guest.Hero.Get<HealthComponent>()!.SetCurrentAndMaxHealth(0, 100);
            guest.Pass(30);
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        // At first, keys still count for the fight.
        Valley.Pass(70);
        Valley.Tap(Key.E);
        Valley.Pass(2);
        Assert.NotEqual(Valley.Run.Hero, Find.First<ThirdPersonCamera>()!.Target);
        Assert.InRange(Ground.Yaw(Camera.Main!.Transform.Forward), 110, 130);
    }

    [Fact]
    public void A_fallen_guest_sees_the_last_page_also_after_his_host_has_left()
    {
        var tape = Record(during: static guest =>
        {
            foreach (var hero in Find.All<PlayerController>())
            {
                var thrall = FighterTemplates.Thrall.Spawn(hero.Transform.Position + Vector3.UnitZ, Quaternion.Identity);
                MeleeStrike.Strike(thrall.Get<CombatTargetComponent>(), hero.Targetable!, new(1e6f, canEvade: false));
            }
            guest.Until(static () => Valley.Run.IsGameOver);
        });
        using Valley valley = new();
        HearUntilHostLeaves(tape);
        Assert.Equal((RunState.GameOver, "YOU DIED"), (Valley.Run.State, OnLastPage("Died")));
    }

    /// <summary>The page appears three seconds after the match was decided.</summary>
    [Fact]
    public void A_guest_reads_that_he_has_won_also_when_his_host_leaves_before_the_page_comes()
    {
        var tape = Record();
        using Valley valley = new();
        PvpMatch.Open(Valley.Run);
        HearUntilHostLeaves([.. tape, FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.Pvp, default, 1, (byte)PvpMatch.Phase.Over))]);
        Assert.Equal((RunState.GameOver, "VICTORY"), (Valley.Run.State, OnLastPage("Died")));
    }

    /// <summary>A player who dropped out and came back read that he had survived for nine seconds.</summary>
    [Fact]
    public void A_late_guest_reads_how_long_the_party_has_survived_and_whom_it_has_slain()
    {
        var (seconds, slain) = (0, (0, 0));
        var tape = Record(static () => Valley.Pass(300), guest =>
        {
            guest.Until(static () => Find.First<ThrallWarrior>() != null);
            foreach (var foe in Find.All<Foe>()) foe.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
            guest.Until(static () => Valley.Run.ThrallsKilled > 0);
            seconds = (int)Valley.Run.RunSeconds;
            slain = (Valley.Run.UlmarsKilled, Valley.Run.ThrallsKilled);
            Valley.Run.TriggerGameOver();
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        var told = ((int)Valley.Run.RunSeconds, (Valley.Run.UlmarsKilled, Valley.Run.ThrallsKilled));
        Assert.InRange(seconds, 4, 60);
        Assert.Equal((seconds, slain), told);
    }

    /// <summary>A fast screen has more frames than are sent. A roll that came too late was once made as soon as the hero had risen.</summary>
    [Fact]
    public void What_a_guest_presses_as_his_hero_falls_does_nothing_when_he_rises()
    {
        var tape = Record();
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        var (health, sent, rolls) = (Valley.Run.Hero!.Health!, 0, 0);
        Clock.FixedFrameSeconds = .001f;
        Connection.MessagePassed += Note;
        Valley.Until(() => sent > 0);
        Valley.Tap(Key.Space);
        health.SetCurrentAndMaxHealth(0, 100);
        Valley.Pass(50);
        health.SetCurrentAndMaxHealth(50, 100);
        Valley.Pass(50);
        Connection.MessagePassed -= Note;
        Assert.Equal((true, 0), (sent > 2, rolls));

        void Note(PassingMessage message)
        {
            if (message.IsIncoming || !message.Is(out CallMessage call)) return;
            sent++;
            if (Codecs.Of<PlayerCommands>().Read(new(call.Argument)).Dodge) rolls++;
        }
    }

    [Fact]
    public void A_late_guest_is_not_told_of_a_record_that_is_not_saved()
    {
        const string best = "Roguelike.BestWave";
        DeveloperSettings.Wave.Set("8");
        try
        {
            var tape = Record(static () => Valley.Pass(120), static _ => Valley.Run.TriggerGameOver());
            Preferences.Delete(best);
            // All tests play the same run, and after another one he would come back to it.
            Preferences.Delete("Roguelike.GuestRun");
            using Valley valley = new();
            using FarHost host = new();
            host.Tell(tape, static () => { });
            Assert.Equal((8, 1, false), (Valley.Run.CurrentWave, Valley.Run.BestWave, Valley.Run.IsNewBest));
        }
        finally
        {
            Preferences.Delete(best);
            DeveloperSettings.Wave.Set(null);
        }
    }

    [Fact]
    public void A_late_guest_sees_a_raging_serpent_and_its_corpse_in_the_same_colours_as_his_host()
    {
        Colour calm = default, raging = default, dead = default;
        var tape = Record(
            () =>
            {
                var giant = FighterTemplates.Giant.Spawn(20 * Vector3.UnitZ, Quaternion.Identity);
                RoguelikeNetworkManager.Share(giant, FighterTemplates.Giant);
                var serpent = giant.Get<UlmarGiant>()!;
                serpent.Configure(5000, 1, .01f);
                UltimateBoss.Sarmak.TransformGiant(serpent);
                Valley.Pass(2);
                calm = Skin();
                serpent.BeginRage();
                Valley.Pass(2);
                raging = Skin();
            },
            guest =>
            {
                Find.First<UlmarGiant>()!.Self!.Receiver.ForceKillAdministrative();
                guest.Pass(10);
                dead = Skin();
            });
        using Valley valley = new();
        using FarHost host = new();
        List<Colour> seen = [];
        host.Tell(tape, () =>
        {
            if (Find.First<SarmakMoves>() != null && (seen.Count == 0 || seen[^1] != Skin())) seen.Add(Skin());
        });
        Assert.NotEqual(calm, raging);
        Assert.Equal([raging, dead], seen);

        static Colour Skin() =>
            Find.First<SarmakMoves>()!.Owner.GetAllInChildren<SkinnedMeshRenderer>().First(static part => part.Enabled).Material!.Colour;
    }

    [Fact]
    public void A_guest_sees_the_warning_of_a_giants_delayed_blow_until_it_lands()
    {
        var tape = Record(during: static guest =>
        {
            var at = guest.Hero.Transform.Position;
            var giant = FighterTemplates.Giant.Spawn(at + 3 * Vector3.UnitZ, Rotations.Look(-Vector3.UnitZ)).Get<UlmarGiant>()!;
            RoguelikeNetworkManager.Share(giant.Owner, FighterTemplates.Giant);
            giant.Configure(5000, 1, 2.4f);
            guest.Until(() => giant.IsWindingUp);
            for (var hits = 0; hits < 3; hits++)
            {
                giant.Self!.Receiver.ApplyDamage(new(30, canEvade: false));
                guest.Pass(3);
            }
            guest.Until(() => !giant.IsWindingUp);
        });
        using Valley valley = new();
        using FarHost host = new();
        int announced = 0, bare = 0;
        host.Tell(tape, () =>
        {
            if (Find.First<UlmarGiant>() is not { IsWindingUp: true }) return;
            if (Find.First<DangerMarkerPulse>() != null) announced++;
            else bare++;
        }, pace: 2);
        Assert.True(announced > 30 && bare < 6, $"announced for {announced} frames, and for {bare} not");
    }

    [Fact]
    public void A_guest_no_longer_sees_the_warning_of_a_cancelled_blow()
    {
        var tape = Record(during: static guest =>
        {
            using var sign = JuiceKit.PlayEverywhere(Danger.Ring(guest.Hero.Transform.Position, 3, seconds: 5));
            guest.Pass(20);
        });
        using Valley valley = new();
        using FarHost host = new();
        var shown = 0;
        host.Tell(tape, () => shown += Find.All<DangerMarkerPulse>().Length);
        Game.Step();
        Assert.True(shown > 10);
        Assert.Null(Find.First<DangerMarkerPulse>());
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(1000, false)]
    public void A_guest_sees_a_thrown_hook_but_nothing_of_it_once_its_thrower_is_slain(float blow, bool flies)
    {
        var tape = Record(during: guest =>
        {
            foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.Destroy();
            var at = guest.Hero.Transform.Position;
            var giant = FighterTemplates.Giant.Spawn(at + 40 * Vector3.UnitZ, Quaternion.Identity);
            RoguelikeNetworkManager.Share(giant, FighterTemplates.Giant);
            giant.Get<UlmarGiant>()!.Configure(5000, 1, .01f);
            // A thrall is chained to a giant who has existed for at least a frame.
            guest.Pass(1);
            var thrall = FighterTemplates.Thrall.Spawn(at + 8 * Vector3.UnitZ, Rotations.Look(-Vector3.UnitZ)).Get<ThrallWarrior>()!;
            RoguelikeNetworkManager.Share(thrall.Owner, FighterTemplates.Thrall);
            thrall.Configure(500, 1, .01f);
            thrall.SetKind(FoeKind.ChainBound);
            guest.Until(() => thrall.IsWindingUp);
            for (var hits = 0; hits < 2; hits++)
            {
                guest.Pass(6);
                thrall.Self!.Receiver.ApplyDamage(new(blow, canEvade: false));
            }
            guest.Pass(60);
        });
        using Valley valley = new();
        using FarHost host = new();
        int flown = 0, left = 0;
        host.Tell(tape, () =>
        {
            if (Find.All<LineRenderer>().Any(static line => line.Name == "ChainHook" && line.Enabled)) flown++;
            if (Find.First<ThrallWarrior>() is { IsDead: true } && Find.First<DangerMarkerPulse>() != null) left++;
        });
        // A guest on a late line sees it sooner, so for some frames even if its thrower is slain before he throws.
        Assert.Equal(flies, flown > 25);
        Assert.InRange(left, 0, 5);
    }

    /// <summary>Otherwise the guest is shown a friend as a foe, and his hero strikes at him.</summary>
    [Fact]
    public void A_guest_learns_which_thrall_has_changed_sides()
    {
        var tape = Record(during: static guest =>
        {
            ThrallWarrior[] thralls = [.. new[] { 8, 10 }.Select(away =>
            {
                var thrall = FighterTemplates.Thrall.Spawn(guest.Hero.Transform.Position + away * Vector3.UnitZ, Quaternion.Identity);
                RoguelikeNetworkManager.Share(thrall, FighterTemplates.Thrall);
                return thrall.Get<ThrallWarrior>()!;
            })];
            guest.Pass(10);
            thralls[1].ChangeSides(guest.Hero.Get<PlayerController>()!.Targetable!.Team);
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        var hero = Valley.Run.Hero!.Targetable!;
        Assert.Equal([false, true], Find.All<ThrallWarrior>().Select(thrall => !hero.IsHostileTo(thrall.Self!.Team)).Order());
    }

    /// <summary>
    /// He saw no chain if he was told of a thrall before his giant, and a freed one was chained to the next giant on his screen.
    /// </summary>
    [Fact]
    public void A_late_guest_sees_which_thralls_are_chained_to_a_giant()
    {
        var tape = Record(static () =>
        {
            Valley.Run.Waves!.Hero = null;
            // The next one to come takes the place of the first in the list of all objects, so he stands there before the giants.
            var first = Raise(FighterTemplates.Thrall, 8);
            UlmarGiant fallen = Raise(FighterTemplates.Giant, 14).Get<UlmarGiant>()!, other = Raise(FighterTemplates.Giant, 24).Get<UlmarGiant>()!;
            first.DestroyNow();
            Valley.Pass(1);
            var (driven, freed) = (Raise(FighterTemplates.Thrall, 22).Get<ThrallWarrior>()!, Raise(FighterTemplates.Thrall, 12).Get<ThrallWarrior>()!);
            driven.SetKind(FoeKind.ChainBound);
            freed.SetKind(FoeKind.ChainBound);
            fallen.Self!.Receiver.ForceKillAdministrative();
            Valley.Pass(60);
            Assert.Equal((false, true), (driven.HasChangedSides, freed.HasChangedSides));
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        Assert.Equal(
            [(false, true), (true, false)],
            Find.All<ThrallWarrior>().Select(static thrall => (thrall.HasChangedSides, thrall.Get<GiantChain>() != null)).Order());
        RoguelikeNetworkManager.StopSession();

        static SceneObject Raise(Template kind, float ahead)
        {
            var made = kind.Spawn(ahead * Vector3.UnitZ, Quaternion.Identity);
            RoguelikeNetworkManager.Share(made, kind);
            made.Get<Foe>()!.Enabled = false;
            return made;
        }
    }

    [Fact]
    public void A_late_guest_sees_the_circle_of_a_hearth_chain_until_the_oath_is_over()
    {
        var tape = Record(static () =>
        {
            Valley.Run.Waves!.Hero = null;
            var hero = Valley.Run.Hero!;
            hero.Run(((BoonContext)hero).Skill<HearthChainAbility>().Execute());
            Valley.Pass(5 * 60);
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        Assert.Equal(11, Find.Named("HearthChainGround")!.Transform.LocalScale.X);
        Valley.Pass(4 * 60);
        Assert.Null(Find.Named("HearthChainGround"));
        RoguelikeNetworkManager.StopSession();
    }

    /// <summary>A foe who is freed from between rocks is set down only a few metres away.</summary>
    [Fact]
    public void A_guest_never_sees_a_body_between_its_old_place_and_where_it_is_set_down()
    {
        var tape = Record(during: static guest =>
        {
            var thrall = FighterTemplates.Thrall.Spawn(guest.Hero.Transform.Position + 8 * Vector3.UnitZ, Quaternion.Identity);
            RoguelikeNetworkManager.Share(thrall, FighterTemplates.Thrall);
            thrall.Get<ThrallWarrior>()!.Pacify(10);
            guest.Pass(60);
            ArenaMapDirector.MoveBody(thrall.Transform, thrall.Transform.Position + 3 * Vector3.UnitX, Quaternion.Identity);
            guest.Pass(60);
        });
        using Valley valley = new();
        using FarHost host = new();
        List<float> places = [];
        host.Tell(tape, () =>
        {
            if (Find.First<ThrallWarrior>() is { } thrall) places.Add(thrall.Transform.Position.X);
        });
        Assert.Equal(3, places[^1] - places[0], .01f);
        Assert.All(places, place => Assert.True(place - places[0] < .01f || places[^1] - place < .01f, $"{place - places[0]} m aside"));
    }

    [Fact]
    public void A_guest_sees_a_hook_once_and_in_time_even_if_the_message_is_late()
    {
        using Valley valley = new();
        using FarHost host = new();
        var thrall = FighterTemplates.Thrall.Spawn(default, Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.SetKind(FoeKind.ChainBound);
        Valley.Pass(1);
        thrall.SetClientWindup(true, .5f, Windup.Throw, 9);
        var flies = new[] { 25, 10, 25 }.Select(Flies).ToList();
        thrall.SetClientWindup(false, -1, Windup.Throw, 0);
        flies.Add(Flies(20));
        Assert.Equal([false, true, true, false], flies);

        static bool Flies(int frames)
        {
            Valley.Pass(frames);
            return Find.All<LineRenderer>().Any(static line => line.Name == "ChainHook" && line.Enabled);
        }
    }

    /// <summary>He learns of the death before the arrow lands on his screen.</summary>
    [Fact]
    public void A_guest_sees_a_deadly_arrow_end_in_its_victim()
    {
        var tape = Record(during: static guest =>
        {
            var at = guest.Hero.Transform.Position;
            var thrall = FighterTemplates.Thrall.Spawn(at + 16 * Vector3.UnitZ, Quaternion.Identity);
            RoguelikeNetworkManager.Share(thrall, FighterTemplates.Thrall);
            for (var frame = 0; frame < 100; frame++)
            {
                if (frame == 60)
                    Arrow.Loose(
                        at + 1.3f * Vector3.UnitY, Vector3.UnitZ, thrall.Get<CombatTargetComponent>(), default,
                        static (victim, _) => victim.Receiver.ForceKillAdministrative());
                // He runs towards the archer.
                thrall.Transform.Position = at + (16 - frame * .08f) * Vector3.UnitZ;
                guest.Pass(1);
            }
        });
        using Valley valley = new();
        using FarHost host = new();
        var metresBeyond = float.NegativeInfinity;
        host.Tell(tape, () =>
        {
            foreach (var arrow in Find.All<Arrow>())
                metresBeyond = MathF.Max(metresBeyond, arrow.Transform.Position.Z - Find.First<ThrallWarrior>()!.Transform.Position.Z);
        });
        Assert.InRange(metresBeyond, -2, 1);
    }

    [Fact]
    public void A_guest_sees_who_burns_on_the_hosts_machine()
    {
        var tape = Record(null, static guest =>
        {
            guest.Pass(10);
            Burning.Ignite(Valley.Run.Hero!.Targetable!, 1, 2);
            guest.Pass(60);
        });
        using Valley valley = new();
        using FarHost host = new();
        var most = 0;
        host.Tell(tape, () => most = Math.Max(most, Find.All<HeroNetwork>().Count(static hero => hero.Get<Burning>() is { IsBurning: true })));
        Assert.Equal(1, most);
    }

    /// <summary>A heartbeat tells a player that he himself is nearly dead.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_hears_his_own_heart_and_not_a_friends(bool isOwn)
    {
        const string heart = "heartbeatClip";
        var usual = JuiceKit.Clips[heart];
        var tape = Record(null, guest =>
        {
            guest.Pass(10);
            var hurt = isOwn ? guest.Hero.Get<PlayerController>()! : Valley.Run.Hero!;
            hurt.Targetable!.Receiver.ApplyDamage(new(.8f * hurt.Health!.MaxHealth));
            guest.Pass(10);
        });
        using Valley valley = new();
        JuiceKit.Clips[heart] = [new(heart, new float[SoundClip.Rate])];
        using FarHost host = new();
        var beats = false;
        host.Tell(tape, () => beats |= Find.All<AudioSource>().Any(static voice => voice.IsPlaying && voice.Clip?.Name == heart));
        JuiceKit.Clips[heart] = usual;
        Assert.Equal(isOwn, beats);
    }

    /// <summary>Each body appears with full health, so its first news of less was taken for a wound.</summary>
    [Fact]
    public void A_late_guest_hears_no_cry_of_a_partner_who_was_wounded_before()
    {
        const string cry = "heroPainClips";
        var usual = JuiceKit.Clips[cry];
        var tape = Record(static () =>
        {
            Valley.Run.Waves!.Hero = null;
            Valley.Run.Hero!.Health!.SetCurrentAndMaxHealth(60, 100);
        });
        using Valley valley = new();
        JuiceKit.Clips[cry] = [new(cry, new float[SoundClip.Rate])];
        using FarHost host = new();
        var cries = false;
        host.Tell(tape, () => cries |= Find.All<AudioSource>().Any(static voice => voice.IsPlaying && voice.Clip?.Name == cry));
        JuiceKit.Clips[cry] = usual;
        Assert.Equal((false, 60), (cries, Find.All<HeroNetwork>().Min(static hero => hero.Get<HealthComponent>()!.CurrentHealth)));
    }

    [Fact]
    public void Fires_walls_and_circles_stand_on_a_guests_ground_for_as_long_as_on_the_hosts()
    {
        using Valley valley = new();
        using FarHost host = new();
        // Effects that an earlier test has shown in the last second count towards the limit.
        Valley.Pass(90);
        host.Tell(
            [
                Effect(CoopFx.Kind.FirePool, new(6, 0, 0), 2, flags: 3), Effect(CoopFx.Kind.Embers, new(-6, 0, 0), 1.5f, flags: 50),
                Effect(CoopFx.Kind.OathCircle, new(0, 0, 6), 3, flags: 55), Effect(CoopFx.Kind.StoneWall, new(0, 4, -6), 9, flags: 45),
            ], static () => { });
        Valley.Pass(120);
        var circle = Find.Named("HearthChainGround")!.Transform;
        Assert.Equal((11, new(0, 6)), (circle.LocalScale.X, new Vector2(circle.Position.X, MathF.Round(circle.Position.Z))));
        var wall = Find.Named("FieldStones")!.Transform;
        Assert.Equal((new(0, 0, -6), 4), (wall.Position, wall.Owner.Get<Engine.Physics.BoxCollider>()!.Size.X));
        Assert.Equal([-6, 6], Fires());
        Valley.Pass(90);
        Assert.Equal([-6], Fires());
        Assert.Null(Find.Named("HearthChainGround"));
        host.Tell([Effect(CoopFx.Kind.StoneWall, new(0, 0, -6), 0, flags: 0)], static () => { });
        Valley.Pass(2);
        Assert.Null(Find.Named("FieldStones"));

        static FarMachine.Heard Effect(CoopFx.Kind kind, Vector3 at, float value, byte flags) =>
            FarMachine.Heard.Of(new CoopFx.FxMessage(kind, at, value, flags));

        static float[] Fires() => [.. HazardPatch.Active.Select(static fire => MathF.Round(fire.Transform.Position.X)).Order()];
    }

    [Fact]
    public void A_guest_sees_an_ambusher_appear_and_hold_a_hero_down_until_a_friend_strikes_him_off()
    {
        var tape = Record(null, static guest =>
        {
            var (waves, hero) = (Valley.Run.Waves!, Valley.Run.Hero!.Transform);
            var thrall = FighterTemplates.Thrall.Spawn(hero.Position + 25 * Vector3.UnitX, Quaternion.Identity).Get<ThrallWarrior>()!;
            thrall.Enabled = false;
            waves.Enlist(thrall);
            // They would strike him before he leaps.
            foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.Destroy();
            AbrekAmbusher.Spawn(waves, hero.Position - 9 * Vector3.UnitZ, health: 200, damageScale: .1f);
            guest.Until(static () => AbrekAmbusher.Pinning != null);
            guest.Pass(60);
            AbrekAmbusher.Pinning!.Receiver.ApplyDamage(new(1));
            guest.Pass(40);
        });
        using Valley valley = new();
        using FarHost host = new();
        List<string> seen = [];
        host.Tell(tape, () =>
        {
            var he = Find.First<AbrekAmbusher>();
            if (he == null) return;
            var hidden = he.Owner.GetAllInChildren<SkinnedMeshRenderer>().All(static part => part.Shadows == ShadowMode.Only);
            var lies = Find.All<PlayerController>().Any(static hero => hero.Transform.Child("Visual")!.Up.Y < .5f);
            var now = hidden ? "hidden" : lies ? "holds a hero down" : "stands there";
            if (seen.Count == 0 || seen[^1] != now) seen.Add(now);
        });
        Assert.Equal(["hidden", "stands there", "holds a hero down", "stands there"], seen);
    }

    /// <summary>Whoever raises a fallen friend is a lonely prey, but guests saw the friend lie under the ambusher.</summary>
    [Fact]
    public void A_guest_sees_an_ambusher_hold_down_his_prey_and_not_the_fallen_friend_beside_it()
    {
        var tape = Record(null, guest =>
        {
            var (waves, prey, friend) = (Valley.Run.Waves!, guest.Hero.Transform, Valley.Run.Hero!);
            var thrall = FighterTemplates.Thrall.Spawn(prey.Position + 25 * Vector3.UnitX, Quaternion.Identity).Get<ThrallWarrior>()!;
            thrall.Enabled = false;
            waves.Enlist(thrall);
            foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.Destroy();
            AbrekAmbusher.Spawn(waves, prey.Position - 9 * Vector3.UnitZ, health: 200, damageScale: .1f);
            guest.Until(() =>
            {
                ArenaMapDirector.MoveBody(friend, prey.Position - .6f * Vector3.UnitZ, Quaternion.Identity);
                friend.Health!.SetCurrentAndMaxHealth(0, 100);
                return AbrekAmbusher.Pinning != null;
            });
            guest.Pass(60);
        });
        using Valley valley = new();
        using FarHost host = new();
        HashSet<bool> lying = [];
        host.Tell(tape, () => lying.UnionWith(
            Find.All<HeroNetwork>().Where(static hero => hero.Transform.Child("Visual")!.Up.Y < .5f).Select(static hero => hero.Identity.IsMine)));
        Assert.Equal([true], lying);
    }

    /// <summary>
    /// On a bad line calls wait for lost ones, but places and sounds don't. A friend then rolled after his dodge was over, and struck after his
    /// blow had been heard.
    /// </summary>
    /// <param name="frames">Frames that the action takes if it comes in time.</param>
    [Theory]
    [InlineData(RigAnimator.Action.Dodge, 28)]
    [InlineData(RigAnimator.Action.Light1, 23)]
    public void A_friends_action_that_comes_late_is_shown_shorter(RigAnimator.Action action, int frames)
    {
        var tape = Record(during: guest =>
        {
            Buttons buttons = new();
            Valley.Run.Hero!.CommandSource = buttons;
            guest.Pass(30);
            buttons.Press(new() { Dodge = action == RigAnimator.Action.Dodge, LightAttack = action == RigAnimator.Action.Light1 });
            guest.Pass(60);
        });
        using Valley valley = new();
        using FarHost host = new();
        var shown = 0;
        host.Tell(HoldUp<CallMessage>(tape), () =>
        {
            if (Find.All<HeroNetwork>().Any(hero => !hero.Identity.IsMine && hero.Get<RigAnimator>()!.Current == action)) shown++;
        });
        Assert.InRange(shown, 1, frames - HeldUpFrames / 2);
    }

    /// <summary>After a standstill, the ground burnt on for as long as if the fire had just begun, but hurt nobody.</summary>
    [Theory]
    [InlineData(HeldUpFrames, true)]
    [InlineData(90, false)]
    public void A_fire_of_which_a_guest_hears_late_burns_no_longer_than_on_the_hosts_machine(int late, bool isSeen)
    {
        var tape = Record(during: static guest =>
        {
            guest.Pass(30);
            FireWard.Pool(default, radius: 2, damagePerTick: 0, lifetime: 1);
            guest.Pass(120);
        });
        using Valley valley = new();
        using FarHost host = new();
        var wasSeen = false;
        host.Tell(HoldUp<CoopFx.FxMessage>(tape, late), () => wasSeen |= HazardPatch.Active.Count > 0);
        RoguelikeNetworkManager.StopSession();
        Assert.Equal(isSeen, wasSeen);
    }

    /// <summary>Of a fight's many hits, he isn't shown all that arrive in one frame then.</summary>
    [Fact]
    public void A_guest_who_stood_still_sees_that_his_hero_burns()
    {
        var tape = Record(during: static guest =>
        {
            for (var hits = 0; hits < 100; hits++) CoopFx.Send(CoopFx.Kind.Hit, default, 5);
            Burning.Ignite(guest.Hero.Get<PlayerController>()!.Targetable!, perSecond: 0, seconds: 3);
        });
        using Valley valley = new();
        using FarHost host = new();
        host.Tell(tape, static () => { });
        Assert.True(Valley.Run.Hero!.Get<Burning>() is { IsBurning: true });
        RoguelikeNetworkManager.StopSession();
    }

    [Fact]
    public void A_warning_that_comes_late_still_closes_when_its_blow_lands()
    {
        var tape = Record(during: static guest =>
        {
            guest.Pass(30);
            JuiceKit.PlayEverywhere(Danger.Ring(default, 3, seconds: 1));
            guest.Pass(90);
        });
        using Valley valley = new();
        using FarHost host = new();
        var shown = 0;
        host.Tell(HoldUp<CoopFx.DangerMessage>(tape), () => shown += Find.All<DangerMarkerPulse>().Length);
        Assert.InRange(shown, 1, 66 - HeldUpFrames / 2);
    }

    /// <summary>After an outage, all the arrows that had flown meanwhile flew in the same moment.</summary>
    [Theory]
    [InlineData(HeldUpFrames, true)]
    [InlineData(90, false)]
    public void An_arrow_may_be_seen_late_but_not_after_an_outage(int late, bool isSeen)
    {
        var tape = Record(during: static guest =>
        {
            guest.Pass(30);
            Arrow.Loose(Vector3.UnitY, Vector3.UnitZ, null, default, static (_, _) => { });
            guest.Pass(120);
        });
        using Valley valley = new();
        using FarHost host = new();
        var wasSeen = false;
        host.Tell(HoldUp<CoopFx.FxMessage>(tape, late), () => wasSeen |= Find.First<Arrow>() != null);
        Assert.Equal(isSeen, wasSeen);
    }

    /// <summary>Here a host hears what a guest's machine says as it joins.</summary>
    [Fact]
    public void A_guest_brings_along_his_class_and_the_strength_that_his_village_gives()
    {
        var tape = Record();
        CallMessage? joining = null;
        MetaSave.Borrow(MetaSave.Maxed());
        Connection.MessagePassed += Note;
        using (Valley valley = new())
        {
            HeroClasses.Selected = HeroClass.Axeman;
            using FarHost host = new();
            host.Tell(tape, static () => { });
        }
        Connection.MessagePassed -= Note;
        MetaSave.Restore();

        using Valley hosted = new();
        Valley.Host();
        using FarMachine guest = new();
        guest.Say(joining!.Value with { Id = guest.Hero.Identity.NetId });
        guest.Until(() => guest.Hero.IsSeated);
        var hero = guest.Hero.Get<PlayerController>()!;
        Assert.Equal((HeroClass.Axeman, 2), (hero.Class, hero.Stats.DamageMultiplier / Valley.Run.Hero!.Stats.DamageMultiplier));

        void Note(PassingMessage message)
        {
            if (!message.IsIncoming && message.Is(out CallMessage call)) joining ??= call;
        }
    }

    /// <summary>Lets all messages of a type come late, as on a line that has lost an earlier one.</summary>
    private static FarMachine.Heard[] HoldUp<T>(IEnumerable<FarMachine.Heard> tape, int frames = HeldUpFrames) =>
    [
        .. tape.Select(heard => BitConverter.ToUInt16(heard.Packed) == Codecs.Mark<T>.Value
            ? heard with { Frame = heard.Frame + frames }
            : heard).OrderBy(static heard => heard.Frame),
    ];

    private static void HearUntilHostLeaves(IReadOnlyList<FarMachine.Heard> tape)
    {
        using (FarHost host = new()) host.Tell(tape, static () => { });
        for (var i = 0; i < 2000 && RoguelikeNetworkManager.IsNetworkActive; i++)
        {
            Thread.Sleep(1);
            Game.Step();
        }
        Assert.False(RoguelikeNetworkManager.IsNetworkActive);
        Valley.Pass(5);
    }

    private static string OnLastPage(string name) =>
        Find.First<RoguelikeHUD>()!.PanelFor(RunState.GameOver).Transform.Descendant(name)!.Owner.Get<Label>()!.Text;

    /// <summary>Returns everything that a guest is told of a run that is hosted here.</summary>
    private static List<FarMachine.Heard> Record(Action? before = null, Action<FarMachine>? during = null)
    {
        List<FarMachine.Heard> tape = [];
        using Valley valley = new();
        Valley.Host();
        Valley.Run.Hero!.CommandSource = null;
        if (before is null) Valley.Run.Waves!.Hero = null;
        else before();
        using (FarMachine guest = new(tape))
        {
            guest.Hero.PlayerId = "Borz";
            CoopSeats.Seat(guest.Hero);
            during?.Invoke(guest);
            guest.Pass(10);
        }
        return tape;
    }
}
