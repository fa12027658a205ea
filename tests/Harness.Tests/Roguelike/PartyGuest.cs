using Engine;
using Engine.Numerics;
using Harness.Roguelike;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.World;
using Varrow.EngineRuntime;

namespace Harness.Tests.Roguelike;

/// <summary>The second player of <see cref="PartyTests"/>: a whole game in its own process, which joins and plays.</summary>
public sealed class PartyGuest
{
    /// <summary>Prefix of the lines that the host's test reads.</summary>
    public const string Says = "[guest] ";

    /// <summary>Environment variable that tells the guest whether to join a run and fight, or to stand still in a match.</summary>
    public const string Invitation = "PARTY_GUEST";

    /// <summary>Most seconds that a frame counts when a test waits, since a busy machine takes longer for the same game.</summary>
    public const float LongestFrame = .1f;

    private float lived;
    private double nextReport;

    [Fact(Explicit = true)]
    public void Plays_as_a_guest_and_reports_what_he_sees()
    {
        Clock.FixedFrameSeconds = 0;
        WorldImpacts.RegisterRelays();
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Game.Step();
        RewardChest.OnChoicesOffered += static (cards, choose) =>
        {
            Console.WriteLine($"{Says}cards {cards.Count}");
            choose(0);
        };
        Wait();
        var stands = Environment.GetEnvironmentVariable(Invitation) == "match";
        Join(stands ? JoinMatch : static game => game.StartCoop(host: false, "127.0.0.1"));
        if (stands) PartySeat.Own!.LocalSampler = null;
        Pass(() =>
        {
            Report();
            return !RoguelikeNetworkManager.IsNetworkActive;
        });
        Pass(static () => Find.First<RoguelikeGameController>() is { State: RunState.Title, CoopStatus: "The host has left the game" });
        Console.WriteLine($"{Says}home");
        Join(JoinMatch);
        Pass(static () => PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Over });
        Console.WriteLine($"{Says}winner {PvpMatch.Mark(PvpMatch.Current!.WinnerSeat)}");
    }

    /// <summary>Describes the arena in one word, so that both sides can be compared: its name, place, gates and stops.</summary>
    public static string Arena()
    {
        var arenas = Find.First<ArenaMapDirector>()!;
        var (at, yaw) = (arenas.ArenaFrame.Position, arenas.ArenaFrame.Rotation.Euler().Y);
        var gates = string.Concat(ArenaPassage.All.Select(static way => $"{way.Mouth:0.0}"));
        return $"{arenas.CurrentMap?.Name} {at:0.00} {yaw:0.0} {gates} {Find.All<RouteStop>().Length}".Replace(' ', '_');
    }

    private static void JoinMatch(RoguelikeGameController game)
    {
        game.JoinAddress = "127.0.0.1";
        game.StartPvp(host: false);
    }

    /// <summary>Joins as soon as there is a host, and then lets a bot play.</summary>
    private void Join(Action<RoguelikeGameController> ask)
    {
        Pass(() => PartySeat.Take(ask));
        PartySeat.LetBotPlay(seekChests: true, BotProfile.Spammer);
    }

    /// <summary>Waits for a second, as a player does on the title.</summary>
    private void Wait()
    {
        var before = lived;
        Pass(() => lived > before + 1);
    }

    private void Pass(Func<bool> done)
    {
        while (!done() && lived < 250)
        {
            Game.Step();
            var before = (int)lived;
            lived += MathF.Min(Clock.RealDelta, LongestFrame);
            if ((int)lived > before) Console.WriteLine($"{Says}lives {(int)lived}");
            Thread.Sleep(2);
        }
    }

    private void Report()
    {
        if (Clock.RealNow < nextReport || PartySeat.Own.OrNull() is not { } own) return;
        nextReport = Clock.RealNow + .1f;
        var foes = Find.All<CombatTargetComponent>().Count(static one => one.IsAlive && one.Get<Foe>() != null);
        var at = own.Transform.Position;
        Console.WriteLine($"{Says}arena {Arena()}");
        Console.WriteLine($"{Says}haul {Find.First<RoguelikeGameController>()!.StonesHaul}");
        Console.WriteLine(
            $"{Says}wave {Find.First<RoguelikeGameController>()!.CurrentWave} foes {foes} health {own.Get<HealthComponent>()!.CurrentHealth:0} "
            + $"heroes {Find.All<PlayerController>().Length} kin {Find.All<AllyFollower>().Length} at {at.X:0.0} {at.Z:0.0}");
    }
}
