using System.Net.Sockets;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>
/// A session over the network: a server, a client of a far server, or both in one, which is a host. Games derive from it
/// and say what happens when someone comes or goes.
/// </summary>
[OnlyOne]
[Order(-1000)]
public class NetworkManager : Component
{
    /// <summary>No message is longer than so many packets, whatever a stranger announces.</summary>
    internal const ushort MostFragments = 64;

    /// <summary>A cable that is put back, or a machine that was busy, ends no game. In milliseconds.</summary>
    internal const int LongestSilence = 15_000;

    /// <summary>
    /// For how long the transport keeps what it is to send. Left to itself it takes as long as a frame, each way, and whoever isn't the host
    /// fights that much later. In milliseconds.
    /// </summary>
    internal const int Gathering = 3;

    /// <summary>The same while a server has nobody to tell anything. It would rest at twice the cost.</summary>
    internal const int GatheringAlone = 15;

    /// <summary>
    /// How often the transport measures the way there and back. It takes an answer that got lost for one that came only now, and waits
    /// longer from then on before it repeats anything: the less often it asks, the longer all that follows is held up. In milliseconds.
    /// </summary>
    internal const int Measuring = 400;

    /// <summary>The transport says a line about every spoilt datagram, and any stranger can send thousands.</summary>
    static NetworkManager() => NetDebug.Logger = new Silence();

    /// <summary>Where a client looks for its server.</summary>
    public string Address { get; set; } = "127.0.0.1";

    public ushort Port { get; set; }

    /// <summary>How many may take part, the host's own player included.</summary>
    public int MostConnections { get; set; } = 4;

    /// <summary>Only who says the same word gets in.</summary>
    public string Key { get; set; } = "";

    public NetworkServer? Server { get; private set; }

    public NetworkClient? Client { get; private set; }

    /// <summary>On a client: what the server answered instead of letting it in.</summary>
    public Refusal Refusal { get; internal set; }

    /// <summary>Whether somebody may still join.</summary>
    protected internal virtual bool IsOpen => true;

    public bool IsOnline => Server is not null || Client is not null;

    /// <summary>Seconds on a clock that all machines of the session share.</summary>
    public double Time => Clock.RealNowPrecise + (Server is null ? Client?.Ahead ?? 0 : 0);

    /// <summary>What can be shared over the network, by number. Every machine has the same.</summary>
    public Dictionary<byte, NetworkTemplate> Templates { get; } = [];

    public void StartServer()
    {
        Refuse();
        NetworkServer server = new(this);
        if (!server.Start()) throw new SocketException((int)SocketError.AddressAlreadyInUse);
        Server = server;
        OnServerStarted();
    }

    /// <summary>Begins to look for the server at the address; it answers later, or the session ends.</summary>
    public void StartClient()
    {
        Refuse();
        Refusal = Refusal.None;
        Client = new(this);
        if (!Client.Start())
        {
            Client = null;
            throw new SocketException((int)SocketError.NetworkDown);
        }
        OnClientStarted();
    }

    public void StartHost()
    {
        StartServer();
        Client = new(this);
        OnClientStarted();
        Server!.Welcome(new(0, null));
    }

    /// <summary>Ends whatever runs. A client is told of it as if it had lost its server.</summary>
    public void Stop()
    {
        var (server, client) = (Server, Client);
        if (client is not null)
        {
            client.Stop();
            Client = null;
            OnClientDisconnected();
        }
        if (server is null) return;
        server.Stop();
        Server = null;
        OnServerStopped();
    }

    internal static void Hear(Handlers handlers, Connection sender, NetPacketReader data)
    {
        ReadOnlyMemory<byte> packed = new(data.RawData, data.Position, data.AvailableBytes);
        sender.ShowArrival(packed.Span);
        try
        {
            handlers.Deliver(sender, packed);
        }
        catch (Exception error)
        {
            // Whatever went wrong while it was read, the sender caused it.
            sender.CutOff(error.Message);
        }
    }

    internal void RequestPlayer(Connection connection) => Guard.Call(this, session => session.OnPlayerRequested(connection));

    internal void LetGo(Connection connection) => Guard.Call(this, session => session.OnServerDisconnected(connection));

    internal void LoseServer(NetworkClient client)
    {
        if (Client == client) Stop();
    }

    protected override void OnUpdate()
    {
        Server?.Poll();
        Client?.Poll();
    }

    protected override void OnLateUpdate() => Server?.Flush();

    protected override void OnDestroy() => Stop();

    /// <summary>On the server: the scene whose objects somebody is shown from his first moment on; null for those of all scenes.</summary>
    protected internal virtual Scene? SceneFor(Connection connection) => null;

    /// <summary>On a client: what has stood here all along under the name that the server has for it.</summary>
    protected internal virtual SceneObject? FindStanding(string name) => null;

    protected virtual void OnServerStarted() { }

    protected virtual void OnServerStopped() { }

    protected virtual void OnClientStarted() { }

    /// <summary>Someone has connected, maybe the host himself, and wants an object to move.</summary>
    protected virtual void OnPlayerRequested(Connection connection) { }

    /// <summary>Someone has left; his object is still there.</summary>
    protected virtual void OnServerDisconnected(Connection connection) { }

    /// <summary>This machine's client has ended, from whatever side.</summary>
    protected virtual void OnClientDisconnected() { }

    private void Refuse()
    {
        if (IsOnline) throw new InvalidOperationException("A session runs already.");
    }

    private sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] details) { }
    }
}
