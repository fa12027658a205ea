using System.Net;
using System.Text;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>A link to a remote server: it connects, repeats the server's word, and passes every message to its handler.</summary>
public sealed class ServerLink
{
    /// <summary>Most bytes of a key that a server may name.</summary>
    private const int LongestKey = 100;

    private readonly LiteNetManager transport;
    private Task<IPEndPoint>? search;
    private string pendingKey = "";

    public ServerLink(Handlers handlers)
    {
        EventBasedLiteNetListener events = new();
        transport = new(events)
        {
            AutoRecycle = true,
            MaxFragmentsCount = NetworkManager.MostFragments,
            DisconnectTimeout = NetworkManager.LongestSilence,
            UpdateTime = NetworkManager.SendInterval,
            PingInterval = NetworkManager.PingInterval,
        };
        events.PeerConnectedEvent += peer => Connection = new(0, peer);
        events.PeerDisconnectedEvent += (peer, end) =>
        {
            Connection = null;
            HasFarewell = end.Reason == DisconnectReason.RemoteConnectionClose;
            var answer = end.AdditionalData is { } data ? data.GetRemainingBytesSpan() : [];
            if (answer is [(byte)Refusal.OtherKey] && pendingKey.Length > 0)
            {
                // A server only says which key it wants to a client that gives none. Older ones never do.
                pendingKey = "";
                transport.Connect(new IPEndPoint(peer.Address, peer.Port), pendingKey);
            }
            else if (answer is [(byte)Refusal.OtherKey, .. var key])
            {
                ServerKey = key.Length <= LongestKey ? Encoding.UTF8.GetString(key) : "";
                Ended?.Invoke(Refusal.OtherKey);
            }
            else Ended?.Invoke(answer is [var why] ? (Refusal)why : Refusal.None);
        };
        events.NetworkReceiveEvent += (_, data, _) =>
        {
            if (Connection is { IsLeaving: false } server) NetworkManager.Receive(handlers, server, data);
        };
        handlers.Register<ChallengeMessage>(static (server, asked) => server.Send(new HelloMessage(server.Answer(asked.Word))));
    }

    /// <summary>Raised when the server is gone, has sent this machine away, or never answered.</summary>
    public event Action<Refusal>? Ended;

    /// <summary>The connection to the server, as long as there is one.</summary>
    public Connection? Connection { get; private set; }

    /// <summary>Whether the server ended the last connection itself. Otherwise the network did, or one of the machines stood still.</summary>
    public bool HasFarewell { get; private set; }

    /// <summary>The key that the server wants, if it has refused this client's; empty if it didn't say so.</summary>
    public string ServerKey { get; private set; } = "";

    /// <summary>Begins to connect; false when this machine has no network.</summary>
    /// <param name="key">The word that the server lets clients in for.</param>
    public bool Start(string address, int port, string key)
    {
        if (!transport.Start()) return false;
        pendingKey = key;
        if (IPAddress.TryParse(address, out var known)) Connect(new(known, port));
        // Looking up a name may take seconds, and a game can't stand still for so long.
        else search = Task.Run(() => NetUtils.MakeEndPoint(address, port));
        return true;
    }

    /// <summary>Handles everything that has arrived; all handlers are called in here.</summary>
    public void Poll()
    {
        if (search is { IsCompleted: true } found)
        {
            search = null;
            if (!found.IsCompletedSuccessfully)
            {
                Ended?.Invoke(Refusal.None);
                return;
            }
            Connect(found.Result);
        }
        transport.PollEvents();
    }

    /// <summary>Ends the link from this side, without raising <see cref="Ended"/>.</summary>
    public void Stop()
    {
        if (Connection is not null) NetworkServer.SendLastWords(transport);
        transport.Stop();
        (Connection, search) = (null, null);
    }

    private void Connect(IPEndPoint server) => transport.Connect(BadLine.Current?.LeadTo(server) ?? server, pendingKey);
}
