using System.Security.Cryptography;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>Simulates the world and sends it to all clients.</summary>
public sealed partial class NetworkServer
{
    /// <summary>Milliseconds that the last messages get to leave before a link is closed.</summary>
    private const int LastWordsMilliseconds = 40;

    private readonly NetworkManager session;
    private readonly LiteNetManager transport;
    private readonly List<Connection> connections = [];
    private readonly Dictionary<uint, NetworkIdentity> objects = [];
    private readonly WireWriter changes = new(), packet = new();
    private double nextBeat;
    private uint lastObject;

    internal NetworkServer(NetworkManager session)
    {
        this.session = session;
        // The system loads its cryptography for the first random number, and would hold up the frame in which the first client connects.
        Task.Run(static () => RandomNumberGenerator.GetBytes(1));
        EventBasedLiteNetListener events = new();
        transport = new(events)
        {
            AutoRecycle = true,
            MaxFragmentsCount = NetworkManager.MostFragments,
            DisconnectTimeout = NetworkManager.LongestSilence,
            PingInterval = NetworkManager.PingInterval,
            AllowPeerAddressChange = session.AllowsRoaming,
        };
        events.ConnectionRequestEvent += AnswerRequest;
        events.PeerConnectedEvent += MeetStranger;
        // The transport only checks when the player connected, which a stranger could guess.
        events.PeerAddressChangedEvent += (peer, _) =>
        {
            if (peer.Tag is Connection { IsLeaving: false } moved) Challenge(moved);
        };
        events.PeerDisconnectedEvent += (peer, _) =>
        {
            if (peer.Tag is not Connection connection) return;
            pendingClients.RemoveAll(one => one.Who == connection);
            RemovePlayer(connection);
        };
        events.NetworkReceiveEvent += (peer, data, _) =>
        {
            if (peer.Tag is not Connection { IsLeaving: false } sender) return;
            if (sender.CountMessage()) NetworkManager.Receive(connections.Contains(sender) ? Handlers : strangerHandlers, sender, data);
            else sender.CutOff("it sends too many messages");
        };
        Handlers.Register<CallMessage>(TakeCall);
        // A client that was asked twice answers twice, the second time as a player.
        Handlers.Register<HelloMessage>((player, hello) => HasAnswered(player, hello));
        strangerHandlers.Register<HelloMessage>(Admit);
    }

    public Handlers Handlers { get; } = new();

    /// <summary>All players, the host's own included.</summary>
    public IReadOnlyList<Connection> Connections => connections;

    /// <summary>Returns the networked object with that number; null when there is none.</summary>
    public NetworkIdentity? Find(uint id) => objects.GetValueOrDefault(id);

    /// <summary>Sends a message to all clients.</summary>
    /// <param name="about">The scene that the message is about: players who are shown another one don't get it.</param>
    public void Send<T>(T message, bool reliable = true, Scene? about = null)
    {
        if (connections.Count == 0) return;
        packet.Clear();
        Connection.Pack(packet, message);
        foreach (var connection in connections)
            if (connection.Sees(about)) connection.SendPacked(packet.Written, reliable);
    }

    /// <summary>Makes an object that stands here appear on every machine. It leaves them when it is destroyed.</summary>
    /// <param name="template">Number of the session's template that the clients build it from.</param>
    /// <param name="holder">The player who controls it.</param>
    public NetworkIdentity Spawn(SceneObject made, byte template, Connection? holder = null)
    {
        var identity = Share(made, template, holder, null);
        if (holder is not null) holder.Player = identity;
        return identity;
    }

    /// <summary>Shares an object that stands on every machine already. It stays there when the session ends.</summary>
    /// <param name="name">The name by which all machines know it.</param>
    public NetworkIdentity Adopt(SceneObject standing, byte template, string name) => Share(standing, template, null, name);

    /// <summary>Shows a player another scene from now on.</summary>
    public void Show(Connection connection, Scene scene)
    {
        if (ReferenceEquals(connection.Scene, scene)) return;
        foreach (var identity in objects.Values)
            if (connection.Sees(identity.Owner.Scene)) connection.Send(new DespawnMessage(identity.NetId));
        connection.Scene = scene;
        ShowAll(connection);
    }

    internal bool Start() => transport.Start(session.Port);

    /// <summary>Gives a player a seat, and sends the world to them.</summary>
    internal void Welcome(Connection connection)
    {
        connections.Add(connection);
        connection.Scene = session.SceneFor(connection);
        connection.Send(new TimeMessage(Clock.RealNow));
        ShowAll(connection);
        session.RequestPlayer(connection);
    }

    internal void Poll()
    {
        transport.PollEvents();
        transport.UpdateTime = transport.ConnectedPeersCount > 0 ? NetworkManager.SendInterval : NetworkManager.IdleSendInterval;
        foreach (var connection in connections) connection.CutOffIfUnresponsive();
        AskStrangers();
    }

    /// <summary>Sends the clients what this frame has changed.</summary>
    internal void Flush()
    {
        foreach (var identity in objects.Values)
        {
            if (!identity.IsActiveAndEnabled) continue;
            changes.Clear();
            if (identity.WriteChanges(changes))
                Send(new StateMessage(identity.NetId, changes.Written.ToArray()), about: identity.Owner.Scene);
        }
        if (Clock.RealNow < nextBeat) return;
        nextBeat = Clock.RealNow + 1;
        Send(new TimeMessage(Clock.RealNow), reliable: false);
    }

    internal void ShowToAll(NetworkIdentity identity)
    {
        foreach (var connection in connections) Show(identity, connection);
        // The whole object has just been sent, so its noted changes are dropped.
        identity.WriteChanges(changes);
    }

    internal static void SendLastWords(LiteNetManager link)
    {
        link.TriggerUpdate();
        Thread.Sleep(LastWordsMilliseconds);
    }

    internal void Forget(NetworkIdentity identity) => objects.Remove(identity.NetId);

    internal void Stop()
    {
        if (connections.Exists(static connection => !connection.IsLocal)) SendLastWords(transport);
        transport.Stop();
        connections.Clear();
        pendingClients.Clear();
        foreach (var identity in objects.Values) identity.End();
        objects.Clear();
    }

    private NetworkIdentity Share(SceneObject thing, byte template, Connection? holder, string? name)
    {
        session.Templates[template].PrepareForSession(thing);
        var identity = thing.Add<NetworkIdentity>();
        identity.BeginOnServer(session, ++lastObject, template, holder, name);
        objects[identity.NetId] = identity;
        ShowToAll(identity);
        if (identity.IsClient) identity.CallClientStart();
        return identity;
    }

    /// <summary>Sends a player all objects in the order in which they were made, since one may be fastened to an earlier one.</summary>
    private void ShowAll(Connection connection)
    {
        foreach (var identity in objects.Values.OrderBy(static identity => identity.NetId)) Show(identity, connection);
    }

    private void Show(NetworkIdentity identity, Connection connection)
    {
        if (connection.IsLocal || !identity.IsActiveAndEnabled || !connection.Sees(identity.Owner.Scene)) return;
        changes.Clear();
        identity.WriteAll(changes);
        var place = identity.Transform;
        connection.Send(new SpawnMessage(
            identity.NetId, identity.Template, identity.OwnerConnection == connection, identity.PreplacedName ?? identity.Name,
            place.Position, place.Rotation, place.LocalScale.X, changes.Written.ToArray()));
    }

    /// <summary>Takes a player's seat and object away; does nothing for a client without a seat.</summary>
    private void RemovePlayer(Connection connection)
    {
        if (!connections.Contains(connection)) return;
        session.HandleDisconnect(connection);
        connections.Remove(connection);
        if (connection.Player != null) connection.Player.Owner.Destroy();
    }

    private void TakeCall(Connection sender, CallMessage asked)
    {
        // The object may have been destroyed while the call was on its way.
        if (!objects.TryGetValue(asked.Id, out var identity)) return;
        if (identity.OwnerConnection != sender) throw new WireException($"{identity.Name} isn't controlled by it");
        identity.Take(asked, CallWay.ToServer);
    }
}
