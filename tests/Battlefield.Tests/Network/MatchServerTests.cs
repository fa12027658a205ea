using Application.Game.Lobby;
using Application.Match.Worker;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Scenes;
using Domain.Match.Session;
using Engine;
using Engine.Networking;
using Varrow.EngineRuntime;
using static Battlefield.Tests.Frames;

namespace Battlefield.Tests.Network;

/// <summary>A server with two matches and all their players, in one process.</summary>
public sealed class MatchServerTests : IDisposable
{
    private readonly Undrawn platform = new();
    private readonly ushort port = FreePort.Next();
    private readonly List<ArenaMatch> guests = [];
    private readonly MatchServer server;

    public MatchServerTests()
    {
        _ = new Field();
        BattleScenes.Register();
        server = Game.Lasting.Add("Matches").Add<MatchServer>();
        server.Options = new(port, FreePort.Next(), 2, null, "");
        Until(() => server.Matches.Count() == 2);
    }

    public void Dispose()
    {
        MatchRole.Current = null;
        foreach (var guest in guests) Game.Unload(guest.Owner.Scene);
        foreach (var match in server.Matches) Game.Unload(match.Owner.Scene);
        server.Owner.Destroy();
        Game.Step();
        platform.Dispose();
    }

    [Fact]
    public void Matches_on_one_server_do_not_affect_each_other()
    {
        var (first, second) = (Join(), Join());
        var (third, fourth) = (Join(), Join());
        Until(() => guests.TrueForAll(static guest => guest.IsRunning));
        Assert.Equal([0, 1, 0, 1], guests.Select(static guest => guest.PlaceOf(Hand(guest).LocalVillage)));
        Recruit(second, 3);
        Recruit(third, 2);
        Until(() => guests.Select(Men).SequenceEqual([3, 3, 2, 2]));

        // One match waits for a player who has lost his connection. The other goes on, and neither takes in a stranger.
        first.Owner.Scene.First<MatchGuest>()!.Stop();
        Until(() => SceneSimulation.IsPaused(second));
        var hour = SceneSimulation.Time(third);
        var stranger = Open();
        for (var i = 0; i < 200; i++) Step();
        Assert.True(SceneSimulation.IsPaused(second) && SceneSimulation.Time(third) > hour + 3);
        Assert.Null(Hand(stranger).LocalVillage);
        first = Return(first);
        Until(() => !SceneSimulation.IsPaused(second) && !SceneSimulation.IsPaused(first));

        // The match ends, and makes room for two new players. The other match isn't affected.
        Fell(server.Matches.First(), 0);
        Until(() => first.HasEnded && second.HasEnded);
        Assert.Equal((1, 1), (first.WinnerIndex, second.WinnerIndex));
        Until(() => server.Matches.Any(static match => match.Report.State == MatchWorkerState.Idle));
        var (next, rival) = (Join(), Join());
        Until(() => next.IsRunning && rival.IsRunning);
        Recruit(third, 1);
        Until(() => Men(fourth) == 3);
        Assert.Equal(0, Men(next));
        Fell(server.Matches.Last(), 1);
        Until(() => third.HasEnded && fourth.HasEnded);
        Assert.Equal((0, true), (fourth.WinnerIndex, next.IsRunning));
    }

    [Fact]
    public void A_disconnected_player_can_return_to_his_village_while_the_match_lasts()
    {
        var (first, second) = (Join(), Join());
        Until(() => first.IsRunning && second.IsRunning);
        // The player comes from another device before his old connection is known to be dead.
        var again = Return(second);
        Until(() => again.Owner.Scene.First<MatchGuest>()!.Standing == JoinState.Playing && Hand(again).LocalVillage != null);
        Recruit(again, 2);
        Until(() => Men(first) == 2);

        foreach (var guest in new[] { first, again }) guest.Owner.Scene.First<MatchGuest>()!.Stop();
        var match = server.Matches.First();
        Until(() => match.Report.ConnectedPlayers == 0);
        first = Return(first);
        Until(() => match.Report.ConnectedPlayers == 1);
        for (var i = 0; i < 100; i++) Step();
        Assert.True(SceneSimulation.IsPaused(match));
        again = Return(again);
        Until(() => !SceneSimulation.IsPaused(first) && !SceneSimulation.IsPaused(again) && Men(again) == 2);
    }

    [Fact]
    public void A_player_who_loses_his_connection_while_he_waits_for_a_rival_is_told_so()
    {
        var waiting = Join().Owner.Scene.First<MatchGuest>()!;
        waiting.Stop();
        Assert.Equal(
            (JoinState.Free, "Unable to connect. Check your connection and try again."), (waiting.Standing, waiting.RefusalReason));
    }

    /// <summary>Players of a server that was stopped once waited for it, and were then asked to return to it.</summary>
    [Fact]
    public void A_server_that_is_stopped_ends_its_matches()
    {
        var (first, second) = (Join(), Join());
        Until(() => first.IsRunning && second.IsRunning);
        server.Owner.Destroy();
        Until(() => first.HasEnded && second.HasEnded);
        Assert.Equal("The host has left, so the match is over.", first.Owner.Scene.First<MatchGuest>()!.RefusalReason);
    }

    [Fact]
    public void A_challenge_is_opened_on_a_server_that_has_room()
    {
        MatchRole.Current = null;
        var lobby = MatchLobby.Instance;
        lobby.Get<ChallengeDiscovery>()!.Port = (ushort)server.Options.DiscoveryPort;
        lobby.Refresh("");
        for (var i = 0; i < 200; i++) Step();
        Assert.Empty(lobby.Read().Challenges);
        lobby.Issue("Face me", "Ida", GameChallengeFormat.OneVsOne);
        Until(() => server.Matches.Any(static match => match.Report is { State: MatchWorkerState.OpenChallenge, Title: "Face me", HostName: "Ida" }));
        var rival = Join();
        Until(() => rival.IsRunning && Game.Scene.First<ArenaMatch>() is { IsRunning: true });
        lobby.Leave();
        lobby.Owner.Destroy();
        Game.Load("Field");
    }

    [Fact]
    public void A_player_without_a_ticket_joins_the_challenge_he_has_chosen()
    {
        foreach (var (match, title) in server.Matches.Zip(["Here", "There"]))
        {
            Preferences.Delete("match.wayBack");
            MatchRole.Current = new("127.0.0.1", port) { Ticket = match.MakeOffer()!.Ticket, Opens = true, Title = title };
            guests.Add(Game.LoadBeside("PvPArena")!.First<ArenaMatch>()!);
            Until(() => match.Report.Title == title);
        }
        var second = server.Matches.Last();
        Accept();
        Until(() => guests[1].IsRunning && guests[2].IsRunning);
        Assert.Equal(MatchWorkerState.OpenChallenge, server.Matches.First().Report.State);

        // A latecomer isn't led to another challenge.
        var late = Accept().Owner.Scene.First<MatchGuest>()!;
        Until(() => late.Standing == JoinState.Free);
        Assert.Equal(MatchRunner.Taken, late.RefusalReason);

        ArenaMatch Accept()
        {
            Preferences.Delete("match.wayBack");
            MatchRole.Current = new("127.0.0.1", port) { Challenge = second.Report.Challenge.Value };
            guests.Add(Game.LoadBeside("PvPArena")!.First<ArenaMatch>()!);
            return guests[^1];
        }
    }

    [Fact]
    public void A_server_runs_matches_of_four_villages_with_bots_in_free_places()
    {
        MatchRole.Current = null;
        var lobby = MatchLobby.Instance;
        lobby.Get<ChallengeDiscovery>()!.Port = (ushort)server.Options.DiscoveryPort;
        Game.Load("PvPCrossroadsTeams");
        Step();
        // The server has only duels until a player asks for a larger arena.
        Until(() =>
        {
            // The server loads the arena in this very process.
            MatchRole.Current = null;
            if (Clock.Frame % 100 == 0) lobby.RequestHostCapacity("");
            return lobby.Read().WorkerAvailable && server.Matches.Any(static match => match.Owner.Scene.Name == "PvPCrossroadsTeams");
        });
        // The server has room for the players of all its arenas, and for four more who have yet to leave.
        Assert.Equal(4 + 2 + 4, server.MostConnections);
        for (var i = 0; i < 200; i++) Step();
        MatchRole.Current = null;
        lobby.Issue("Face me", "Ida", GameChallengeFormat.AuthoredSlots);
        Until(() => lobby.ReadBotLobby().CanConfigure);
        Assert.Equal(("Ida", true, false), (lobby.ReadBotLobby().Slots[0].Name, lobby.ReadBotLobby().Slots[0].IsOwn, lobby.ReadBotLobby().CanStart));
        for (var place = 1; place < 4; place++) lobby.ReserveBotSlot(place);
        Until(() => lobby.ReadBotLobby() is { CanStart: true, Slots: [_, _, _, { IsBot: true }] });
        lobby.StartBotMatch();
        Until(() => Game.Scene.First<ArenaMatch>() is { IsRunning: true } here && here.Villages[3].OwnedWarriors.Any());
        lobby.Leave();
        lobby.Owner.Destroy();
        Game.Load("Field");
    }

    [Fact]
    public void A_player_who_joins_from_the_wrong_arena_is_led_to_the_right_one()
    {
        MatchRole.Current = new("127.0.0.1", port);
        Game.Load("PvPCrossroads");
        Until(() => Game.Scene.Name == "PvPArena" && Game.Scene.First<Commander>().OrNull()?.LocalVillage != null);
        var rival = Join();
        Until(() => rival.IsRunning && Game.Scene.First<ArenaMatch>() is { IsRunning: true });
        Game.Load("Field");
        Step();
    }

    [Fact]
    public void A_server_disconnects_a_client_that_shows_no_pass()
    {
        ServerLink mute = new(new() { IgnoresUnknown = true });
        mute.Start("127.0.0.1", port, MatchMessages.Protocol);
        foreach (var places in new[] { 1, 0 })
            Until(() =>
            {
                mute.Poll();
                return server.Server!.Connections.Count == places;
            });
        mute.Stop();
    }

    [Fact]
    public void A_server_without_a_port_or_a_land_and_an_idle_one_shut_down()
    {
        List<string> said = [];
        Log.Written += Listen;
        Fails(port, $"{port}");
        Game.Register("PvPArena", static _ => throw new IOException("no land"));
        Fails(FreePort.Next(), "retiring this process");
        Assert.Contains("no land", Assert.Single(NoExceptionsAttribute.Take()));
        BattleScenes.Register();
        Log.Written -= Listen;

        using Undrawn idle = new();
        var third = Game.Lasting.Add("Third").Add<MatchServer>();
        third.Options = new(FreePort.Next(), FreePort.Next(), 1, TimeSpan.FromSeconds(3), "");
        Until(() => third.Matches.Any());
        var hour = Clock.RealNow;
        Until(() => idle.ExitCode is not null);
        Assert.Equal((0, true), (idle.ExitCode, Clock.RealNow - hour > 2.5f));
        Game.Unload(third.MatchAt(0)!.Owner.Scene);
        third.Owner.Destroy();

        void Listen(LogLine line) => said.Add(line.Message);

        void Fails(ushort at, string why)
        {
            using Undrawn doomed = new();
            var made = Game.Lasting.Add("Doomed").Add<MatchServer>();
            made.Options = new(at, FreePort.Next(), 1, null, "");
            Until(() => doomed.ExitCode is not null);
            Assert.Equal(1, doomed.ExitCode);
            Assert.Contains(said, words => words.Contains(why));
            made.Owner.Destroy();
        }
    }

    private static Commander Hand(ArenaMatch guest) => guest.Get<Commander>()!;

    private static void Recruit(ArenaMatch guest, int amount)
    {
        Hand(guest).SelectDestination(guest.Villages.First(village => village != Hand(guest).LocalVillage).Get<WarriorDestination>());
        Hand(guest).SpawnWarriors(WarriorType.Builder, amount);
    }

    private static int Men(ArenaMatch match)
    {
        List<Warrior> men = [];
        match.Owner.Scene.Find(men);
        return men.Count;
    }

    private static void Fell(HostedMatch match, int place) =>
        match.Owner.Scene.First<ArenaMatch>()!.Villages[place].Get<DamageReceiverComponent>()!.ForceKillAdministrative();

    /// <summary>Lets a player look for a match, and waits until he has a village.</summary>
    private ArenaMatch Join()
    {
        var guest = Open();
        Until(() => Hand(guest).LocalVillage != null);
        return guest;
    }

    /// <summary>Lets a player return to his match.</summary>
    private ArenaMatch Return(ArenaMatch lost) => Open(lost.Owner.Scene.First<MatchGuest>()!.WayBack!.Role);

    private ArenaMatch Open(MatchRole? role = null)
    {
        MatchRole.Current = role ?? new("127.0.0.1", port) { IsPatient = true };
        guests.Add(Game.LoadBeside("PvPArena")!.First<ArenaMatch>()!);
        return guests[^1];
    }
}
