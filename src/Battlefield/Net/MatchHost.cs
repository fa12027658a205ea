using System.Net.Sockets;
using Application.Match.Remote;
using Application.Match.Worker;
using Engine.Networking;

namespace Battlefield.Net;

/// <summary>
/// The door of a player's machine that simulates an arena: it lets in whoever has a village here or finds a free one, and tells of the match
/// to whoever looks for one. When it is over the player stays there as long as he likes.
/// </summary>
[Requires(typeof(HostedMatch), typeof(ChallengeDiscovery))]
public sealed class MatchHost : NetworkManager
{
    /// <summary>More than there are villages, so that whoever comes too late can be told why.</summary>
    private const int Guests = 16;

    private bool isOver;

    /// <summary>Set by whoever opens the arena.</summary>
    public MatchRole Role { get; set; } = null!;

    public Standing Standing => isOver ? Standing.Free : Server is null ? Standing.Asking : Standing.Playing;

    /// <summary>How the match stands; null before it is open.</summary>
    public MatchReport? Report => Server is null ? null : Match.Report;

    internal HostedMatch Match => Get<HostedMatch>()!;

    /// <summary>The player at this machine gives up.</summary>
    public void Withdraw()
    {
        if (Server is not null) Match.Withdraw(Server.Connections[0]);
    }

    protected override Scene? SceneFor(Connection connection) => Owner.Scene;

    protected override void OnCreate()
    {
        (Key, MostConnections) = (MatchMessages.Protocol, Guests);
        MatchMessages.Register();
        SharedKinds.List(Templates);
    }

    protected override void OnStart()
    {
        // Whoever comes by the lobby has named no port, and whoever looks for his match is told which it is.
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
        Match.Open(Server!, new(tickets), tickets);
        Match.Emptied += Stop;
        Server!.Handlers.Register<MatchPass>(Match.Enter);
        Server.Handlers.Register<CommandEnvelope>(Match.Obey);
        Server.Handlers.Register<WithdrawMessage>((who, _) => Match.Withdraw(who));
        Server.Handlers.Register<BotMessage>(Match.SetBot);
        Server.Handlers.Register<BeginMessage>((who, _) => Match.Begin(who));
        Answer();
    }

    protected override void OnPlayerRequested(Connection connection)
    {
        if (connection.IsLocal) Match.EnterHost(connection, Role);
        else connection.Send(new WhoMessage());
    }

    protected override void OnServerDisconnected(Connection connection) => Match.Leave(connection);

    protected override void OnServerStopped()
    {
        isOver = true;
        Get<ChallengeDiscovery>().OrNull()?.Stop();
    }

    private void Answer()
    {
        var discovery = Get<ChallengeDiscovery>()!;
        discovery.Matches = _ => [new(Match.Report, Owner.Scene.Name, null, Port, discovery.Port, "", 0, 0, Match.Report.State)];
        try
        {
            discovery.Advertise();
        }
        catch (SocketException)
        {
            Log.Warning("Another program of this machine answers whoever looks for matches. This one is found by its address alone.", this);
        }
    }
}
