using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using Harness.Roguelike;
using Roguelike.Abilities;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Varrow.EngineRuntime;

namespace Harness.Tests.Roguelike;

/// <summary>Two games on one machine: this one hosts a run, another process joins it.</summary>
public sealed class PartyTests : IDisposable
{
    private readonly ConcurrentQueue<string> lines = new();
    private readonly RoguelikeGameController run;
    private Process? guest;
    private Sight seen;
    private readonly ushort port = FreePort.Next();
    private string arena = "", winner = "";
    private bool home;
    private int guestLives, haul;

    public PartyTests()
    {
        (Clock.FixedFrameSeconds, ArenaMapDirector.ForcedRunSeed) = (0, 7);
        GameTime.Reset();
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Game.Step();
        Game.Step();
        run = Find.First<RoguelikeGameController>()!;
        RoguelikeNetworkManager.Ready.Port = port;
    }

    public void Dispose()
    {
        guest?.Kill();
        guest?.Dispose();
        WaveManager.Tune.Remove("pvpKills");
        RoguelikeNetworkManager.StopSession();
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        GameTime.Reset();
        (Clock.FixedFrameSeconds, ArenaMapDirector.ForcedRunSeed) = (0, int.MinValue);
    }

    [Fact]
    public void A_second_player_walks_fights_bleeds_chooses_and_sees_the_same_wave()
    {
        run.StartCoop(host: true, "");
        Assert.Equal(RunState.Playing, run.State);
        Assert.Equal("Hero [conn=0]", run.Hero!.Name);
        Assert.Equal(3, Find.All<AllyFollower>().Length);
        Harden(run.Hero);
        Invite();
        run.Hero.CommandSource = null;

        var other = Guest();
        Assert.Equal(1, other.Colour);
        var hero = other.Get<PlayerController>()!;
        Harden(hero);
        run.Hero.CommandSource = new BotCommandSource(run.Hero, seekChests: true, BotProfile.Spammer);
        var start = hero.Transform.Position;
        Until(() => seen is { Heroes: 2, Kin: 2 }, "both heroes and two kinsmen on the other side");

        Until(() => run.Waves!.AliveCount > 0 && seen.Wave == run.Waves.WaveNumber && seen.Foes == Foes(), "the same wave on both sides");
        // The wave must last until the guest's hero has fallen, since a hoard offers nothing to fallen heroes.
        foreach (var foe in Find.All<CombatTargetComponent>().Where(foe => foe.IsHostileTo(run.Hero.Targetable!.Team)))
            foe.Get<HealthComponent>()!.SetCurrentAndMaxHealth(10000, 10000);
        Until(() => (hero.Transform.Position - start).Length() > 3, "a walk");
        Until(() => other.Get<CoopRunStats>()!.Damage > 0, "a blow of the second hero");
        Until(() => Math.Abs(seen.X - hero.Transform.Position.X) < 1 && Math.Abs(seen.Z - hero.Transform.Position.Z) < 1, "the same place");

        hero.Targetable!.Receiver.ApplyDamage(new(hero.Health!.CurrentHealth / 2, canEvade: false));
        Until(() => seen.Health < hero.Health.MaxHealth * .8f && Math.Abs(seen.Health - hero.Health.CurrentHealth) < 1, "the same wound");

        // From further away, the host's bot would first fight the foes in front of it, which can't fall here, and never raise its
        // partner.
        ArenaMapDirector.MoveBody(run.Hero, hero.Transform.Position, Quaternion.Identity);
        hero.Targetable.Receiver.ApplyDamage(new(99999, canEvade: false));
        Until(() => seen.Health == 0, "a fall");
        Until(() => seen.Health > 0, "a partner who raises him");
        Assert.Equal(1, run.Hero.Get<CoopRunStats>()!.Revives);

        ClearWave();
        var boons = hero.Stats.Acquired.Count;
        RewardChest.OnChoicesOffered += Pick;
        Until(() => Find.First<RewardChest>() is { Claimed: true }, "a pick of each");
        RewardChest.OnChoicesOffered -= Pick;
        Assert.Equal(boons + 1, hero.Stats.Acquired.Count);
        Until(() => haul > 0 && haul == run.StonesHaul, "the wave's stones on the other side");

        RoguelikeNetworkManager.StopSession();
        Until(() => home, "the guest at home");
    }

    /// <summary>The host has played alone so far. A friend joins while he rests, and both go on to the next wave.</summary>
    [Fact]
    public void A_guest_who_joins_at_a_rest_stop_goes_on_with_the_party()
    {
        Clock.FixedFrameSeconds = 1 / 30f;
        run.StartCoop(host: true, "");
        var host = run.Hero!;
        Harden(host);
        host.CommandSource = null;
        // The second stop of every road is a place to rest.
        RouteTrail.MoveTo(1, 0);
        ClearWave();
        RewardChest.OnChoicesOffered += Pick;
        GoOn(() => ArenaMapDirector.MoveBody(host, Find.First<RewardChest>()!.Transform.Position, Quaternion.Identity));
        RewardChest.OnChoicesOffered -= Pick;
        Until(() => Find.First<RouteStop>() != null && Find.First<ArenaMapDirector>() is { Travelling: false }, "a rest stop");

        Clock.FixedFrameSeconds = 0;
        Invite();
        Harden(Guest().Get<PlayerController>()!);
        Until(() => arena == PartyGuest.Arena(), $"arena like {PartyGuest.Arena()}");

        var offer = Find.All<RouteStop>().First(static stop => stop.Offer is RouteOffer.SwordPost or RouteOffer.Kinsman);
        GoOn(() => ArenaMapDirector.MoveBody(host, offer.Transform.Position, Quaternion.Identity));
        Until(() => run.Waves!.AliveCount > 0 && seen.Wave == 2 && seen.Foes == Foes(), "the same second wave on both sides");
        Assert.Equal(PartyGuest.Arena(), arena);
        Until(() => Guest().Get<CoopRunStats>()!.Damage > 0, "a blow of the friend");
    }

    [Fact]
    public void A_guest_counts_a_wave_once_its_own_hoard_is_open()
    {
        run.StartCoop(host: true, "");
        var driver = new SceneObject("Harness").Add<RunDriver>();
        RunTelemetry telemetry = new(driver, driver.Pictures);
        telemetry.Subscribe(run);
        List<int> cleared = [];
        for (var wave = 1; wave < 3; wave++)
        {
            run.SetNetworkWave(wave);
            See();
            foreach (var old in Find.All<RewardChest>()) old.Owner.DestroyNow();
            var hoard = HoardTemplates.Chest.Spawn(Vector3.Zero, Quaternion.Identity).Get<RewardChest>()!;
            See();
            hoard.Unseal();
            See();
        }
        Assert.Equal([0, 0, 1, 1, 1, 2], cleared);

        void See()
        {
            telemetry.Follow(run);
            cleared.Add(driver.Report.WavesCleared);
        }
    }

    /// <summary>The rival plays on another machine, and must see there that he is pushed, thrown, killed and raised.</summary>
    [Fact]
    public void A_rival_is_pushed_thrown_and_killed_on_his_own_machine_as_well()
    {
        run.StartPvp(host: true);
        Invite("match");
        var (host, rival) = (run.Hero!, Guest().Get<PlayerController>()!);
        host.CommandSource = null;
        Until(() => PvpMatch.Current!.Stage == PvpMatch.Phase.Live && PvpMatch.Allows(host.Targetable, rival.Targetable), "a fight");

        Face();
        var health = rival.Health!.CurrentHealth;
        host.Run(host.Add<WrestlersThrowAbility>().Execute());
        Until(() => seen.Z > 5 && Math.Abs(seen.Health - (health - 26)) < 1, "a throw");

        Face();
        var pace = rival.Stats.MoveSpeedMultiplier;
        host.Run(host.Add<KortaliAbility>().Execute());
        Assert.Equal(.5f * pace, rival.Stats.MoveSpeedMultiplier, 3);
        host.Add<TurpalChallengeAbility>();
        host.Run(host.Get<TurpalChallengeAbility>()!.Execute());
        host.Add<SplittingMaulSkill>();
        host.Events.RaiseHeavyLanded(rival.Transform.Position, 1);
        host.Add<RunItToGroundSkill>();
        health = rival.Health.CurrentHealth;
        var blow = 10 * host.Events.DamageScaleFor(rival.Targetable!);
        Assert.Equal(10 * 1.35f * 1.2f * 1.4f, blow, .01f);
        MeleeStrike.Strike(host.Targetable, rival.Targetable!, new(blow));
        Until(() => Math.Abs(seen.Health - (health - blow)) < 1, "a blow that three skills have strengthened");

        host.Add<SevenFathersSkill>();
        var most = host.Health!.MaxHealth;
        MeleeStrike.Strike(host.Targetable, rival.Targetable!, new(9999));
        host.Events.RaiseHitLanded(rival.Targetable!, 9999, crit: false);
        Assert.Equal(most + 8, host.Health.MaxHealth, .1f);
        Until(() => seen.Health == 0, "a fall");
        Until(() => seen.Health == rival.Health.MaxHealth, "a rival who has risen");
        Assert.Equal((1, 1), (host.Get<CoopRunStats>()!.Kills, rival.Get<CoopRunStats>()!.Deaths));

        // A rival who was thrown still slides, so he is moved until he stays.
        void Face() => Until(() =>
        {
            ArenaMapDirector.MoveBody(host, default, Quaternion.Identity);
            ArenaMapDirector.MoveBody(rival, new(0, 0, 1.8f), Quaternion.Identity);
            return Math.Abs(seen.Z - 1.8f) < .2f;
        }, "a rival before the host");
    }

    [Fact]
    public void A_match_between_the_same_two_follows_a_run()
    {
        run.StartCoop(host: true, "");
        Harden(run.Hero!);
        Invite();
        Until(() => seen.Heroes == 2, "a second hero");
        run.Restart();
        Until(() => home, "the guest at home");
        WaveManager.Tune["pvpKills"] = 1;
        RoguelikeNetworkManager.Ready.Port = (ushort)(port - PvpRules.PortOffset);
        Find.First<RoguelikeGameController>()!.StartPvp(host: true);
        Until(static () => PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Live }, "a fight");
        var (host, rival) = (PvpMatch.Viewer!.Targetable!, Guest().Get<PlayerController>()!.Targetable!);
        Until(() => PvpMatch.Allows(host, rival), "a rival who can be hurt");
        MeleeStrike.Strike(host, rival, new(9999));
        Until(() => winner.Length > 0, "an end on the other side");
        Assert.Equal(PvpMatch.Mark(PvpMatch.Current!.WinnerSeat), winner);
    }

    /// <summary>Runs an action that opens the way on, and goes through the first open gate into the next arena.</summary>
    private void GoOn(Action take)
    {
        take();
        Until(() => ExitGate.AnyOpen && Find.First<ArenaMapDirector>() is { Staging: false }, "an open gate");
        var gate = ExitGate.Live.First(static gate => gate.IsOpen);
        ArenaMapDirector.MoveBody(run.Hero!, gate.Threshold + gate.Out, Quaternion.Identity);
        var arenas = Find.First<ArenaMapDirector>()!;
        Until(() => arenas.Travelling, "a way on");
        Until(() => !arenas.Travelling, "an arrival");
        ArenaMapDirector.MoveBody(run.Hero!, arenas.ArenaFrame.Position, Quaternion.Identity);
    }

    private void ClearWave() => Until(() =>
    {
        foreach (var one in Find.All<PlayerController>()) one.Health!.ResetToFull();
        foreach (var foe in Find.All<CombatTargetComponent>())
            if (foe.IsAlive && foe.IsHostileTo(run.Hero!.Targetable!.Team)) foe.Receiver.ApplyDamage(new(99999, canEvade: false));
        return Find.First<RewardChest>() is { IsUnsealed: true };
    }, "an open hoard");

    /// <summary>Starts the guest's process, which joins this game.</summary>
    private void Invite(string to = "run")
    {
        ProcessStartInfo how = new(
            "dotnet", [typeof(PartyTests).Assembly.Location, "-noColor", "-explicit", "only", "-class", typeof(PartyGuest).FullName!])
        {
            RedirectStandardOutput = true,
        };
        how.Environment["ROGUELIKE_HARNESS_PORT"] = $"{RoguelikeNetworkManager.Ready.Port}";
        how.Environment["ROGUELIKE_HARNESS_PLAYERID"] = "guest";
        how.Environment[PartyGuest.Invitation] = to;
        guest = Process.Start(how)!;
        guest.OutputDataReceived += (_, line) => lines.Enqueue(line.Data ?? "");
        guest.BeginOutputReadLine();
    }

    private HeroNetwork Guest()
    {
        HeroNetwork? found = null;
        Until(() => (found = Find.All<HeroNetwork>().FirstOrDefault(static hero => hero.PlayerId == "guest")) != null, "a second hero");
        return found!;
    }

    /// <summary>Gives a hero so much health that he survives until the other player has joined.</summary>
    private static void Harden(PlayerController hero) => hero.Health!.SetCurrentAndMaxHealth(10000, 10000);

    private static void Pick(IReadOnlyList<RewardChoice> cards, Action<int> choose) => choose(0);

    private static int Foes() => Find.All<CombatTargetComponent>()
        .Count(static one => one.IsAlive && one.Get<Foe>() != null);

    /// <summary>
    /// Waits up to a minute until a condition is met. The guest's clock measures it, since his game runs slower on a busy machine. This
    /// game's clock counts only while there is no guest.
    /// </summary>
    private void Until(Func<bool> done, string what)
    {
        const float Patience = 60, Longest = 900;
        var (began, alone, whole) = (guestLives, 0f, 0f);
        while (!done())
        {
            Assert.True(
                guestLives - began < Patience && alone < Patience && whole < Longest, $"No {what} came; last seen there: {seen}");
            Game.Step();
            Thread.Sleep(2);
            var passed = MathF.Min(Clock.RealDelta, PartyGuest.LongestFrame);
            whole += passed;
            if (guest is not { HasExited: false }) alone += passed;
            while (lines.TryDequeue(out var line)) Hear(line);
        }
    }

    private void Hear(string line)
    {
        if (!line.StartsWith(PartyGuest.Says, StringComparison.Ordinal)) return;
        home |= line.EndsWith("home", StringComparison.Ordinal);
        var words = line.Split(' ');
        if (words is [_, "arena", var place]) arena = place;
        if (words is [_, "winner", var mark]) winner = mark;
        if (words is [_, "haul", var stones]) haul = Whole(stones);
        if (words is [_, "lives", var seconds]) guestLives = Whole(seconds);
        if (words is not [_, "wave", var wave, "foes", var foes, "health", var health, "heroes", var heroes, "kin", var kin, "at", var x,
            var z]) return;
        seen = new(Whole(wave), Whole(foes), Whole(health), Whole(heroes), Whole(kin), Number(x), Number(z));

        static int Whole(string word) => int.Parse(word, CultureInfo.InvariantCulture);

        static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
    }

    private readonly record struct Sight(int Wave, int Foes, int Health, int Heroes, int Kin, float X, float Z);
}
