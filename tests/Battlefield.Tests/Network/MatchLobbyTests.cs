using Application.Game.Lobby;
using Application.Match.Remote;
using Application.Match.Worker;
using Battlefield.Campaign;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Scenes;
using Domain.Match.Session;
using Engine;
using Engine.Canvas;
using SharedKernel.Identifiers;
using Varrow.Accounts;
using Varrow.EngineRuntime;
using static Battlefield.Tests.Frames;

namespace Battlefield.Tests.Network;

/// <summary>The player of this process finds a host, whose arena is loaded beside his own.</summary>
public sealed class MatchLobbyTests : IDisposable
{
    private readonly Undrawn platform = new();
    private readonly ushort port = FreePort.Next();
    private readonly Scene host;

    public MatchLobbyTests()
    {
        _ = new Field();
        BattleScenes.Register();
        // A lobby from an earlier test would search at another port.
        Lobby.Owner.Destroy();
        Game.Step();
        host = OpenBeside(new(null, port) { Title = "Face me" });
        Lobby.Refresh("");
        Until(() => Lobby.Read().Challenges.Count == 1);
    }

    private static MatchLobby Lobby => MatchLobby.Instance;

    private ArenaMatch There => host.First<ArenaMatch>()!;

    private static Button? Back => Button.All.FirstOrDefault(static button => button.Name == "BACK TO THE MATCH");

    private static ArenaMatch Here => Game.Scene.First<ArenaMatch>()!;

    public void Dispose()
    {
        Lobby.Leave();
        Lobby.Owner.Destroy();
        Game.Unload(host);
        Game.Load("Field");
        Game.Step();
        platform.Dispose();
    }

    [Fact]
    public void A_challenge_can_be_found_and_joined_and_latecomers_are_told_that_it_is_taken()
    {
        var found = Lobby.Read().Challenges[0];
        Assert.Equal(("Face me", $"127.0.0.1:{port}"), (found.Title, found.Address));
        Assert.True(Lobby.Join(found.Id).IsSuccess);
        Until(() => Lobby.Read().Status == "Connected." && Here.IsRunning);
        Assert.True(There.IsRunning);

        var late = OpenBeside(new("127.0.0.1", port)).First<MatchGuest>()!;
        Until(() => late.Standing == JoinState.Free);
        Assert.Equal(MatchRunner.Taken, late.RefusalReason);
        Game.Unload(late.Owner.Scene);

        Lobby.Withdraw();
        Until(() => Here.HasEnded && There.HasEnded);
        Assert.Equal((0, 0), (Here.WinnerIndex, There.WinnerIndex));
    }

    [Fact]
    public void A_player_who_was_turned_away_can_open_a_challenge_at_once()
    {
        var first = OpenBeside(new("127.0.0.1", port));
        Until(() => There.IsRunning);
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => Lobby.Read().Status == MatchRunner.Taken);

        Assert.True(Lobby.Issue("Me then", "Ida", GameChallengeFormat.OneVsOne).IsSuccess);
        Step();
        Assert.True(Lobby.IsActive);
        Assert.True(Here.AwaitsPlayers);
        Game.Unload(first);
    }

    [Theory]
    [InlineData("10.0.0.2", "10.0.0.2", 7000)]
    [InlineData("10.0.0.2:7801", "10.0.0.2", 7801)]
    [InlineData("fd00::2", "[fd00::2]", 7000)]
    [InlineData("udp://valley:7802/", "valley", 7802)]
    public void A_port_within_the_given_address_is_used(string address, string machine, int expected)
    {
        MatchRole.Take(new(["varrow", "PvPArena", "-join", address, "-port", "7000"]));
        Assert.Equal((machine, expected), (MatchRole.Current!.Address, (int)MatchRole.Current.Port));
        // No host can answer at such a port, so the player would wait for ever.
        Assert.Throws<ArgumentException>(static () => MatchRole.Take(new(["-join", "10.0.0.2:78010"])));
        Assert.Null(MatchRole.At("http://valley"));
    }

    /// <summary>A friend's machine may be too far away for its challenge to be found.</summary>
    [Fact]
    public void A_player_can_join_an_address_at_which_no_challenge_was_found()
    {
        var other = FreePort.Next();
        Assert.True(Lobby.JoinDirect($"127.0.0.1:{other}").IsSuccess);
        Assert.Equal(("127.0.0.1", other), (MatchRole.Current!.Address, MatchRole.Current.Port));
    }

    [Fact]
    public void A_player_with_a_remote_broker_cannot_host_on_his_own_machine()
    {
        Assert.True(Lobby.Read().WorkerAvailable);
        ChallengeDiscovery.Broker = "127.0.0.1";
        try
        {
            Assert.False(Lobby.Read().WorkerAvailable);
        }
        finally
        {
            ChallengeDiscovery.Broker = "";
        }
    }

    [Fact]
    public void Leaving_the_lobby_ends_the_request_for_a_server()
    {
        var discovery = Lobby.Get<ChallengeDiscovery>()!;
        var watching = Lobby.Subscribe(static _ => { });
        Lobby.RequestHostCapacity("");
        Assert.Equal((true, true), (discovery.IsSearching, discovery.WantsToHost));
        watching.Dispose();
        Step();
        Assert.Equal((false, false), (discovery.IsSearching, discovery.WantsToHost));
    }

    [Fact]
    public void A_disconnected_player_is_offered_his_match_again_until_he_gives_up()
    {
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => ReconnectInfo.IsSaved && There.IsRunning);
        // As if the game had crashed.
        Here.Owner.Scene.First<MatchGuest>()!.Stop();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.MainMenu);
        Until(() => SceneSimulation.IsPaused(There) && Back != null);
        var lost = Lobby.Read();
        Assert.Equal((false, true, $"127.0.0.1:{port}"), (lost.SessionActive, lost.CanReconnect, lost.ReconnectAddress));

        Back!.Click();
        Until(() => Lobby.Read().Status == "Connected." && !SceneSimulation.IsPaused(There));
        Lobby.Leave();
        Assert.Equal((false, false), (Lobby.IsActive, Lobby.Read().CanReconnect));
    }

    [Fact]
    public void A_player_whose_connection_breaks_decides_whether_he_returns()
    {
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => ReconnectInfo.IsSaved && There.IsRunning);
        Here.Owner.Scene.First<MatchGuest>()!.Stop();
        for (var i = 0; i < 200; i++) Step();
        Assert.True(SceneSimulation.IsPaused(There));
        Assert.True(Lobby.Read() is { SessionActive: false, CanReconnect: true, Status: "Disconnected from match. Reconnect to resume." });
        Assert.True(Lobby.Reconnect("").IsSuccess);
        Until(() => Lobby.Read().Status == "Connected." && !SceneSimulation.IsPaused(There));
    }

    /// <summary>His laptop slept, for example.</summary>
    [Fact]
    public void A_player_who_was_away_for_too_long_learns_that_the_match_is_over()
    {
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => ReconnectInfo.IsSaved && There.IsRunning);
        LetWayBackRunOut();
        Here.Owner.Scene.First<MatchGuest>()!.Stop();
        Until(() => Here.HasEnded);
        Assert.Equal(MatchRunner.Over, Here.Interruption);
    }

    [Fact]
    public void A_way_back_that_has_run_out_is_offered_no_more()
    {
        new ReconnectInfo("PvPArena", "127.0.0.1", port, new(new(7), PlayerId.Parse("ida"), MatchSessionId.New(), "ticket")).Save();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.MainMenu);
        Until(static () => Back != null);
        LetWayBackRunOut();
        Back!.Click();
        Until(static () => Back == null);
        Assert.False(Lobby.Reconnect("").IsSuccess);
        Assert.False(ReconnectInfo.IsSaved);
    }

    /// <summary>The host may only be out of reach for a while, so the way back stays.</summary>
    [Fact]
    public void A_player_who_does_not_reach_his_match_can_try_again()
    {
        new ReconnectInfo("PvPArena", "no..host", port, new(new(7), PlayerId.Parse("ida"), MatchSessionId.New(), "ticket")).Save();
        Assert.True(Lobby.Reconnect("").IsSuccess);
        Until(() => Lobby.Read().Status == "Connecting to match...");
        Until(() => Lobby.Read() is { CanReconnect: true, Status: "Disconnected from match. Reconnect to resume." });
    }

    [Fact]
    public void A_player_who_has_updated_his_game_is_told_why_he_cannot_return()
    {
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => ReconnectInfo.IsSaved && There.IsRunning);
        There.Owner.Scene.First<MatchHost>()!.Key = "varrow-match-of-yesterday";
        Here.Owner.Scene.First<MatchGuest>()!.Stop();
        Until(() => Lobby.Read().CanReconnect);
        Assert.True(Lobby.Reconnect("").IsSuccess);
        Until(() => Lobby.Read() is { CanReconnect: false, Status: "Incompatible game version." });
    }

    [Fact]
    public void A_player_refused_by_a_host_can_open_another_arena()
    {
        var first = OpenBeside(new("127.0.0.1", port));
        Until(() => There.IsRunning);
        Lobby.JoinDirect($"127.0.0.1:{port}");
        Until(() => Lobby.Read().Status == MatchRunner.Taken);
        Game.Load("PvPCrossroads");
        Until(() => Game.Scene.Name == "PvPCrossroads");
        Assert.Null(Game.Scene.First<MatchGuest>());
        Game.Unload(first);
    }

    [Fact]
    public void A_player_who_finds_no_rival_can_play_against_a_bot()
    {
        Assert.True(Lobby.Issue("Me too", "Ida", GameChallengeFormat.AuthoredSlots).IsSuccess);
        Until(() => Lobby.Read().BotLobby.IsActive);
        // Another game on this machine waits as well, and a player who searches finds both challenges.
        HashSet<string> titles = [];
        var seeker = Game.Lasting.Add("Seeker").Add<ChallengeDiscovery>();
        seeker.Found += (match, _) => titles.Add(match.Match.Title);
        seeker.Search();
        Until(() => titles.SetEquals(["Face me", "Me too"]));
        seeker.Owner.Destroy();
        Assert.False(Lobby.ReadBotLobby().CanStart);
        Lobby.ReserveBotSlot(1);
        Assert.True(Lobby.ReadBotLobby() is { CanStart: true, Slots: [{ IsBot: false, IsConnected: true }, { IsBot: true }] });
        Lobby.StartBotMatch();
        Until(() => Here.IsRunning && Here.Villages[1].OwnedWarriors.Any());
        Assert.Equal(Here.Villages[0], Here.Get<Commander>()!.LocalVillage);
    }

    /// <summary>His router may let other players through at that port only.</summary>
    [Fact]
    public void A_challenge_is_opened_at_the_port_that_the_player_has_named()
    {
        Lobby.Issue("Me too", "Ida", GameChallengeFormat.OneVsOne);
        Until(static () => Game.Scene.First<MatchHost>().OrNull()?.Report is not null);
        Assert.Equal(MatchLobby.HostPort, Game.Scene.First<MatchHost>()!.Role.Port);
    }

    /// <summary>The server's firewall lets searches through, but no players.</summary>
    [Fact]
    public void A_player_who_cannot_reach_a_server_hosts_his_challenge_himself()
    {
        var closed = FreePort.Next();
        var server = Game.Lasting.Add("Server").Add<ChallengeDiscovery>();
        server.Matches = _ => [new(
            new(new(9), "", "", MatchWorkerState.Idle, MatchSessionPhase.WaitingForPlayers, 0, 0, 2, -1), "PvPArena",
            new(new(9), PlayerId.Parse("ida"), MatchSessionId.New(), "ticket"), closed, server.Port, "", 0, 1, MatchWorkerState.Idle)];
        server.Advertise();
        var isFound = false;
        Lobby.Get<ChallengeDiscovery>()!.Found += (match, _) => isFound |= match.GamePort == closed;
        Lobby.Refresh("");
        Until(() => isFound);
        Lobby.Issue("Me too", "Ida", GameChallengeFormat.OneVsOne);
        Assert.Equal(closed, MatchRole.Current!.Port);
        Until(static () => Game.Scene.First<MatchHost>().OrNull()?.Report is { State: MatchWorkerState.OpenChallenge, Title: "Me too" });
        server.Owner.Destroy();
    }

    /// <summary>A bot has the second place, so a friend who types the address finds none.</summary>
    [Fact]
    public void A_latecomer_does_not_begin_the_practice_of_another_player()
    {
        Lobby.Issue("Me too", "Ida", GameChallengeFormat.AuthoredSlots);
        Until(() => Lobby.Read().BotLobby.IsActive);
        Lobby.ReserveBotSlot(1);
        Until(() => Lobby.Read().BotLobby.CanStart);
        var late = OpenBeside(new("127.0.0.1", Game.Scene.First<MatchHost>()!.Role.Port)).First<MatchGuest>()!;
        Until(() => late.Standing == JoinState.Free);
        Assert.Equal((MatchRunner.Taken, false), (late.RefusalReason, Here.IsRunning));
        Game.Unload(late.Owner.Scene);
    }

    [Fact]
    public void The_later_of_two_waiting_players_is_told_of_the_other_and_can_join_him()
    {
        using var watching = Lobby.Subscribe(static _ => { });
        Assert.True(Lobby.Issue("Me too", "Ida", GameChallengeFormat.OneVsOne).IsSuccess);
        Until(() => Lobby.Read().ShouldJoinRival);
        Lobby.Leave();
        Until(() => Lobby.Read().Challenges.Count > 0);
        // The player isn't offered the challenge that he has just taken back.
        var other = Assert.Single(Lobby.Read().Challenges);
        Assert.True(Lobby.Join(other.Id).IsSuccess);
        Until(() => Here.IsRunning && There.IsRunning);
        Assert.False(Lobby.Read().ShouldJoinRival);
    }

    /// <summary>Stores the way back as one from 1970.</summary>
    private static void LetWayBackRunOut()
    {
        const string key = "match.wayBack";
        Assert.True(SessionTokenStore.TryRead(key, out var stored));
        SessionTokenStore.Write(key, $"{stored[..stored.LastIndexOf(' ')]} 0");
    }

    /// <summary>Loads an arena that can't be told from one on another machine.</summary>
    private static Scene OpenBeside(MatchRole role)
    {
        var own = MatchRole.Current;
        MatchRole.Current = role;
        var opened = Game.LoadBeside("PvPArena")!;
        MatchRole.Current = own;
        return opened;
    }
}
