using System.Net.Sockets;
using Application.Match.Remote;
using Engine.Networking;

namespace Battlefield.Net;

/// <summary>The door of a machine that simulates an arena: it lets in whoever has a village here or finds a free one.</summary>
[Requires(typeof(HostedMatch))]
public sealed class MatchHost : NetworkManager
{
    private HostedMatch Match => Get<HostedMatch>()!;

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
        Server!.Handlers.Register<MatchPass>(Match.Enter);
        Server.Handlers.Register<CommandEnvelope>(Match.Obey);
    }

    protected override void OnPlayerRequested(Connection connection)
    {
        if (connection.IsLocal) Match.EnterHost(connection);
        else connection.Send(new WhoMessage());
    }

    protected override void OnServerDisconnected(Connection connection) => Match.Leave(connection);
}
