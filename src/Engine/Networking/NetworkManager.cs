using System.Net.Sockets;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>
/// A session over the network: a server, a client of a remote server, or both in one, which is a host. Games derive from it and decide
/// what happens when players come and go.
/// </summary>
[OnlyOne]
[Order(-1000)]   // so that other components see in their updates what has arrived
public class NetworkManager : Component
{
    /// <summary>Most packets that a message may have, whatever a stranger announces.</summary>
    internal const ushort MostFragments = 64;

    /// <summary>
    /// Milliseconds of silence after which a link is given up: long enough for a cable that is put back, or a machine that was busy.
    /// </summary>
    internal const int LongestSilence = 15_000;

    /// <summary>
    /// Milliseconds that the transport gathers messages before it sends them. Left to itself it takes as long as a frame, each way, and
    /// every guest fights that much later than the host.
    /// </summary>
    internal const int SendInterval = 3;

    /// <summary>
    /// Milliseconds that a server without clients gathers messages. With <see cref="SendInterval"/> it would rest at twice the cost.
    /// </summary>
    internal const int IdleSendInterval = 15;

    /// <summary>
    /// Milliseconds between the transport's measurements of the round trip. It takes a lost answer for a late one, and from then on
    /// waits longer before it repeats anything: the rarer the measurements, the longer all that follows is held up.
    /// </summary>
    internal const int PingInterval = 400;

    /// <summary>Silences the transport, which logs a line about every damaged datagram: any stranger can send thousands.</summary>
    static NetworkManager() => NetDebug.Logger = new Silence();

    /// <summary>The address at which a client looks for its server.</summary>
    public string Address { get; set; } = "127.0.0.1";

    public ushort Port { get; set; }

    /// <summary>Most players who may take part, the host's own included.</summary>
    public int MostConnections { get; set; } = 4;

    /// <summary>The word that clients must give to be let in.</summary>
    public string Key { get; set; } = "";

    public NetworkServer? Server { get; private set; }

    public NetworkClient? Client { get; private set; }

    /// <summary>On a client: the reason why the server didn't let it in.</summary>
    public Refusal Refusal { get; internal set; }

    /// <summary>On a client: the key that the server wants, if it has refused another one; empty if it didn't say so.</summary>
    public string ServerKey { get; internal set; } = "";

    /// <summary>On a client: whether the last connection broke, though the server hadn't ended it.</summary>
    public bool LostServer { get; internal set; }

    /// <summary>Whether players may still join.</summary>
    protected internal virtual bool IsOpen => true;

    /// <summary>Whether a player whose address changes keeps the connection. Otherwise it ends, and the player has to join anew.</summary>
    protected internal virtual bool AllowsRoaming => false;

    public bool IsOnline => Server is not null || Client is not null;

    /// <summary>Seconds on a clock that all machines of the session share.</summary>
    public double Time => Clock.RealNow + (Server is null ? Client?.ClockOffset ?? 0 : 0);

    /// <summary>The kinds of objects that can be shared over the network, by number. Every machine has the same.</summary>
    public Dictionary<byte, NetworkTemplate> Templates { get; } = [];

    public void StartServer()
    {
        RequireOffline();
        NetworkServer server = new(this);
        if (!server.Start()) throw new SocketException((int)SocketError.AddressAlreadyInUse);
        Server = server;
        OnServerStarted();
    }

    /// <summary>Begins to connect to the server at the address. It answers later, or the session ends.</summary>
    public void StartClient()
    {
        RequireOffline();
        (Refusal, LostServer) = (Refusal.None, false);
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

    /// <summary>Ends the session. A client is told of it as if it had lost its server.</summary>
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

    internal static void Receive(Handlers handlers, Connection sender, NetPacketReader data)
    {
        ReadOnlyMemory<byte> packed = new(data.RawData, data.Position, data.AvailableBytes);
        sender.RaisePassed(packed.Span);
        try
        {
            handlers.Deliver(sender, packed);
        }
        catch (Exception error)
        {
            // Whatever went wrong while the message was read, its sender caused it.
            sender.CutOff(error.Message);
        }
    }

    internal void RequestPlayer(Connection connection) => Guard.Call(this, session => session.OnPlayerRequested(connection));

    internal void HandleDisconnect(Connection connection) => Guard.Call(this, session => session.OnServerDisconnected(connection));

    internal void HandleServerLoss(NetworkClient client)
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

    /// <summary>On the server: the scene whose objects a new player is shown; null for those of all scenes.</summary>
    protected internal virtual Scene? SceneFor(Connection connection) => null;

    /// <summary>On a client: the object that has stood here all along under the server's name for it.</summary>
    protected internal virtual SceneObject? FindPreplaced(string name) => null;

    protected virtual void OnServerStarted() { }

    protected virtual void OnServerStopped() { }

    protected virtual void OnClientStarted() { }

    /// <summary>Called when a player has connected, maybe the host's own, and needs an object to move.</summary>
    protected virtual void OnPlayerRequested(Connection connection) { }

    /// <summary>Called when a player has left; the player's object still exists.</summary>
    protected virtual void OnServerDisconnected(Connection connection) { }

    /// <summary>Called when this machine's client has ended, from whatever side.</summary>
    protected virtual void OnClientDisconnected() { }

    private void RequireOffline()
    {
        if (IsOnline) throw new InvalidOperationException("A session runs already.");
    }

    private sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] details) { }
    }
}
