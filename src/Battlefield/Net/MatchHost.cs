using System.Net.Sockets;
using Engine.Networking;

namespace Battlefield.Net;

/// <summary>The door of a machine that simulates an arena: it lets in whoever finds a free village.</summary>
[Requires(typeof(HostedMatch))]
public sealed class MatchHost : NetworkManager
{
    private HostedMatch Match => Get<HostedMatch>()!;

    protected override bool IsOpen => Match.HasFreeSeat;

    protected override Scene? SceneFor(Connection connection) => Owner.Scene;

    protected override void OnCreate()
    {
        Key = MatchMessages.Protocol;
        MatchMessages.Register();
        SharedKinds.List(Templates);
    }

    protected override void OnStart()
    {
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
        Match.Open(Server!);
        Server!.Handlers.Register<OrderMessage>(Match.Obey);
    }

    protected override void OnPlayerRequested(Connection connection) => Match.Seat(connection);

    protected override void OnServerDisconnected(Connection connection) => Match.Leave(connection);
}
