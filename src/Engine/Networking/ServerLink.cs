using System.Net;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>
/// A line to a far server: it knocks, says back what it is asked, and hears what it is told. What is made of that is up to whoever listens.
/// </summary>
public sealed class ServerLink
{
    private readonly LiteNetManager link;
    private Task<IPEndPoint>? search;
    private string word = "";

    public ServerLink(Handlers handlers)
    {
        EventBasedLiteNetListener events = new();
        link = new(events)
        {
            AutoRecycle = true,
            MaxFragmentsCount = NetworkManager.MostFragments,
            DisconnectTimeout = NetworkManager.LongestSilence,
            UpdateTime = NetworkManager.Gathering,
            PingInterval = NetworkManager.Measuring,
        };
        events.PeerConnectedEvent += peer => Connection = new(0, peer);
        events.PeerDisconnectedEvent += (_, end) =>
        {
            Connection = null;
            Ended?.Invoke(end.AdditionalData is { AvailableBytes: 1 } why ? (Refusal)why.GetByte() : Refusal.None);
        };
        events.NetworkReceiveEvent += (_, data, _) =>
        {
            if (Connection is { IsLeaving: false } server) NetworkManager.Hear(handlers, server, data);
        };
        handlers.Register<ChallengeMessage>(static (server, asked) => server.Send(new HelloMessage(asked.Word)));
    }

    /// <summary>The server is gone, has sent this machine away, or never answered.</summary>
    public event Action<Refusal>? Ended;

    /// <summary>The way to the server, as long as there is one.</summary>
    public Connection? Connection { get; private set; }

    /// <summary>Begins to knock; false when this machine has no network.</summary>
    /// <param name="key">The word that lets somebody in there.</param>
    public bool Start(string address, int port, string key)
    {
        if (!link.Start()) return false;
        word = key;
        if (IPAddress.TryParse(address, out var known)) link.Connect(new IPEndPoint(known, port), key);
        // Whoever asks for a name may wait for seconds, and a game can't stand still for so long.
        else search = Task.Run(() => NetUtils.MakeEndPoint(address, port));
        return true;
    }

    /// <summary>Everything that has come is heard in here.</summary>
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
            link.Connect(found.Result, word);
        }
        link.PollEvents();
    }

    /// <summary>Ends it from this side, without a word to whoever listens.</summary>
    public void Stop()
    {
        if (Connection is not null) NetworkServer.SendLastWords(link);
        link.Stop();
        (Connection, search) = (null, null);
    }
}
