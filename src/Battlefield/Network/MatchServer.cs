using System.Net.Sockets;
using Application.Game.Lobby;
using Application.Match.Remote;
using Application.Match.Worker;
using Battlefield.Scenes;
using Domain.Match.Session;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>
/// Hosts several matches side by side, without a player of its own. They share one port, and no player learns of a match that isn't
/// his. When a match is over its arena is loaded anew, and the players of the others notice nothing.
/// </summary>
public sealed class MatchServer : NetworkManager
{
    /// <summary>Seconds in which the land of another arena is prepared.</summary>
    private const float Preparation = 2;

    private const int SpareConnections = 4;

    private readonly RealClock clock = new();
    private SessionTickets tickets = null!;
    private MatchAdmission admission = null!;
    private PendingConnections newcomers = null!;
    private WorkerRetirement retirement = null!;
    private HostedMatch?[] matches = [];
    private string[] arenas = [];
    private double opensAt;
    private bool isReady;

    /// <summary>Settings of the server. Set by the code that adds this component.</summary>
    public WorkerOptions Options { get; set; } = null!;

    /// <summary>The matches in the order of their places, without those whose arena is being loaded.</summary>
    public IEnumerable<HostedMatch> Matches => matches.OfType<HostedMatch>();

    /// <summary>Returns the match at a place, or null while its arena is being loaded.</summary>
    public HostedMatch? MatchAt(int place) => matches[place].OrNull();

    /// <summary>Returns the scene that a new player is shown. Before he has a village he sees nothing of any arena.</summary>
    protected override Scene? SceneFor(Connection connection) => Owner.Scene;

    protected override void OnCreate()
    {
        Key = MatchMessages.Protocol;
        MatchMessages.Register();
        SharedKinds.List(Templates);
        tickets = new(clock);
        admission = new(tickets);
        newcomers = new(admission);
        Game.Quitting += ShutDown;
    }

    protected override void OnStart()
    {
        (Port, matches) = ((ushort)Options.GamePort, new HostedMatch?[Options.Matches]);
        arenas = [.. matches.Select(static _ => PvPArenaCatalog.Duel)];
        CountSeats();
        var responder = Add<ChallengeDiscovery>();
        (responder.Port, responder.Matches) = ((ushort)Options.DiscoveryPort, Describe);
        try
        {
            StartServer();
            responder.Advertise();
        }
        catch (SocketException)
        {
            Fail($"Another program uses port {Options.GamePort} or {Options.DiscoveryPort}.");
        }
    }

    protected override void OnServerStarted()
    {
        Server!.Handlers.Register<MatchPass>(Enter);
        Server.Handlers.Register<WithdrawMessage>((who, _) => MatchOf(who).OrNull()?.Withdraw(who));
        Server.Handlers.Register<EnrolMessage>((who, shown) => MatchOf(who).OrNull()?.Enrol(who, shown));
        Server.Handlers.Register<BotMessage>((who, wish) => MatchOf(who).OrNull()?.SetBot(who, wish));
        Server.Handlers.Register<BeginMessage>((who, _) => MatchOf(who).OrNull()?.Begin(who));
        Server.Handlers.Register<CommandEnvelope>((who, order) =>
        {
            if (MatchOf(who).OrNull() is { } match) match.ExecuteCommand(who, order);
            else SendAway(who, MatchRunner.Over);
        });
    }

    protected override void OnPlayerRequested(Connection connection) => newcomers.Ask(connection);

    protected override void OnServerDisconnected(Connection connection) => MatchOf(connection).OrNull()?.Leave(connection);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Server is null) return;
        newcomers.Update();
        // Only one arena is loaded in a frame, so that players in other matches notice little of it.
        if (FindFreeSlot() is >= 0 and var place)
        {
            if (Clock.RealNow >= opensAt) Open(place);
        }
        else if (retirement.IsDue(Matches.Select(static match => match.Report), Server.Connections.Count)) Platform.Current.Quit();
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= ShutDown;
        ShutDown();
    }

    /// <summary>Ends all matches. Otherwise their players would wait for the server, and then try to return to it.</summary>
    private void ShutDown()
    {
        foreach (var match in Matches) match.Close();
        Stop();
    }

    /// <summary>Loads the arena of a place. If that fails the program ends, since it is of no more use to players.</summary>
    private void Open(int place)
    {
        try
        {
            Make(place);
        }
        catch (Exception error)
        {
            Fail($"PvP arena lifecycle failed; retiring this process: {error}");
        }
    }

    private void Make(int place)
    {
        var previousRole = MatchRole.Current;
        MatchRole.Current = MatchRole.Server;
        var arena = Game.LoadBeside(arenas[place]);
        MatchRole.Current = previousRole;
        var match = arena?.First<HostedMatch>().OrNull()
            ?? throw new InvalidOperationException("The loaded PvP arena did not create its match scope.");
        match.Open(Server!, admission, tickets);
        match.Emptied += () =>
        {
            Game.Unload(match.Owner.Scene);
            matches[place] = null;
        };
        matches[place] = match;
        if (isReady || FindFreeSlot() >= 0) return;
        (isReady, retirement) = (true, new(Options.IdleLimit, clock));
        Log.Info($"PvP process ready: {matches.Length} matches at udp://{Environment.MachineName}:{Port}/.", this);
    }

    /// <summary>Describes each match to a player who searches for challenges, with a ticket just for him if there is room.</summary>
    private IEnumerable<WorkerAnswer> Describe(ChallengeQuestion asked)
    {
        if (!isReady) return [];
        if (asked.WantsToHost) MakeRoom(asked.Arena);
        var process = FirstThatIs(MatchWorkerState.Idle) != null ? MatchWorkerState.Idle
            : FirstThatIs(MatchWorkerState.OpenChallenge) != null ? MatchWorkerState.OpenChallenge : MatchWorkerState.MatchInProgress;
        return Matches.Select(match => new WorkerAnswer(
            match.Report, match.Owner.Scene.Name, match.MakeOffer(), Options.GamePort, Options.DiscoveryPort, Options.Generation,
            Array.IndexOf(matches, match), matches.Length, process));
    }

    /// <summary>
    /// Replaces an arena that isn't used by the one that a player wants. Its land is made on other threads, while the other matches go
    /// on.
    /// </summary>
    private void MakeRoom(string arena)
    {
        if (!BattleScenes.Arenas.Contains(arena) || Clock.RealNow < opensAt || FindFreeSlot() >= 0) return;
        var idle = Matches.Where(static match => match.Report.State == MatchWorkerState.Idle).ToArray();
        if (idle.Length == 0 || Array.Exists(idle, match => match.Owner.Scene.Name == arena)) return;
        var place = Array.IndexOf(matches, idle[^1]);
        BattleScenes.Prepare(arena);
        (arenas[place], matches[place], opensAt) = (arena, null, Clock.RealNow + Preparation);
        CountSeats();
        Game.Unload(idle[^1].Owner.Scene);
    }

    /// <summary>Allows a few more connections than seats, since players who leave may not be gone yet when others come.</summary>
    private void CountSeats() => MostConnections = arenas.Sum(PvPArenaCatalog.Seats) + SpareConnections;

    /// <summary>
    /// Leads a player to the match for which he has a ticket, or to the challenge that he takes up. A player with neither comes to a
    /// match that waits for one.
    /// </summary>
    private void Enter(Connection who, MatchPass pass)
    {
        var session = default(MatchSessionId);
        if (pass.Ticket.Length > 0 && !tickets.TryRead(pass.Ticket, out _, out session))
        {
            SendAway(who, MatchAdmission.InvalidTicket);
            return;
        }
        var match = pass.Ticket.Length > 0 ? Matches.FirstOrDefault(one => one.Session == session)
            : pass.Challenge != 0 ? FindOpen(pass.Challenge)
            : FindFor(pass.Arena);
        if (match != null) match.Enter(who, pass);
        else SendAway(who, pass is { Ticket: "", Challenge: not 0 } ? MatchRunner.Taken : MatchRunner.Over);
    }

    /// <summary>Returns an open match, preferably in the player's arena, and there one in which another player waits.</summary>
    private HostedMatch? FindFor(string arena) => Matches
        .Where(static match => match.Report.State is MatchWorkerState.OpenChallenge or MatchWorkerState.Idle)
        .MinBy(match => (match.Owner.Scene.Name != arena, match.Report.State == MatchWorkerState.Idle));

    private HostedMatch? FindOpen(long challenge) => Matches.FirstOrDefault(
        match => match.Report is { State: MatchWorkerState.OpenChallenge } open && open.Challenge.Value == challenge);

    private static void SendAway(Connection who, string words)
    {
        who.Send(new FarewellMessage(words));
        who.Disconnect();
    }

    /// <summary>Returns the first place without an arena, or -1 if there is none.</summary>
    private int FindFreeSlot() => Array.FindIndex(matches, static match => match == null);

    private HostedMatch? FirstThatIs(MatchWorkerState state) => Matches.FirstOrDefault(match => match.Report.State == state);

    private HostedMatch? MatchOf(Connection who) =>
        admission.TryGet(who.Id, out var admitted) ? Matches.FirstOrDefault(match => match.Session == admitted.Session) : null;

    private void Fail(string words)
    {
        Log.Error(words, this);
        ShutDown();
        Platform.Current.Quit(1);
    }
}
