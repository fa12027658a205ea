using System.Net.Sockets;
using Application.Match.Remote;
using Application.Match.Worker;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>
/// Accepts players on a player's machine that simulates an arena: those who have a village here, and others while one is free. It also
/// answers players who search for matches. When the match is over, the player at this machine stays as long as he likes.
/// </summary>
[Requires(typeof(HostedMatch), typeof(ChallengeDiscovery))]
public sealed class MatchHost : NetworkManager
{
    /// <summary>Most guests that can connect: more than there are villages, so that latecomers can be told why they aren't let in.</summary>
    private const int Guests = 16;

    private PendingConnections? newcomers;
    private bool isOver;

    /// <summary>Set by the code that opens the arena.</summary>
    public MatchRole Role { get; set; } = null!;

    /// <summary>A player who sees how the match ended counts as playing until he leaves.</summary>
    public JoinState Standing => Server is not null || isOver && Match.HasEnded ? JoinState.Playing : isOver ? JoinState.Free : JoinState.Asking;

    /// <summary>State of the match; null before it is open.</summary>
    public MatchReport? Report => Server is null ? null : Match.Report;

    internal HostedMatch Match { get; private set; } = null!;

    /// <summary>Called when the player at this machine gives up.</summary>
    public void Withdraw()
    {
        if (Server is not null) Match.Withdraw(Server.Connections[0]);
    }

    /// <summary>Returns the scene that a new player is shown. Before he has a village he sees nothing of the arena.</summary>
    protected override Scene? SceneFor(Connection connection) => Game.Lasting;

    protected override void OnCreate()
    {
        (Key, MostConnections) = (MatchMessages.Protocol, Guests);
        MatchMessages.Register();
        SharedKinds.List(Templates);
        Match = Get<HostedMatch>()!;
        Game.Quitting += Leave;
    }

    protected override void OnStart()
    {
        // A match from the lobby has no fixed port, since players who search for it are told which one it has.
        if (!Role.IsPatient && !Ports.IsFree(Role.Port)) Role = Role with { Port = Ports.FindFree() };
        Port = Role.Port;
        try
        {
            StartHost();
        }
        catch (SocketException)
        {
            Log.Error($"Another program uses port {Port}.", this);
            Platform.Current.Quit(1);
        }
    }

    protected override void OnServerStarted()
    {
        SessionTickets tickets = new(new RealClock());
        MatchAdmission admission = new(tickets);
        newcomers = new(admission);
        Match.Open(Server!, admission, tickets);
        Match.Emptied += Stop;
        Server!.Handlers.Register<MatchPass>(Match.Enter);
        Server.Handlers.Register<CommandEnvelope>(Match.ExecuteCommand);
        Server.Handlers.Register<WithdrawMessage>((who, _) => Match.Withdraw(who));
        Server.Handlers.Register<EnrolMessage>(Match.Enrol);
        Answer();
    }

    protected override void OnPlayerRequested(Connection connection)
    {
        if (connection.IsLocal) Match.EnterHost(connection, Role);
        else newcomers!.Ask(connection);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        newcomers?.Update();
    }

    protected override void OnServerDisconnected(Connection connection) => Match.Leave(connection);

    protected override void OnServerStopped()
    {
        isOver = true;
        Get<ChallengeDiscovery>().OrNull()?.Stop();
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= Leave;
        Leave();
        base.OnDestroy();
    }

    /// <summary>Called when the player goes elsewhere or closes the game, which gives up the match.</summary>
    private void Leave()
    {
        if (Server is null) return;
        Match.Dissolve();
        Stop();
    }

    private void Answer()
    {
        var discovery = Get<ChallengeDiscovery>()!;
        discovery.Matches = _ => [new(
            Match.Report, Owner.Scene.Name, Offer: null, Port, discovery.Port, Generation: "", Slot: 0, Slots: 0, Match.Report.State)];
        try
        {
            discovery.Advertise();
        }
        catch (SocketException)
        {
            Log.Warning(
                "Another program on this machine already answers searches for matches, so players can join this match only by its address.", this);
        }
    }
}
