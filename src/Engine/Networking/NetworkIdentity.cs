namespace Engine.Networking;

/// <summary>
/// Makes an object the same one on every machine of a session. While the server has it switched off, the other machines don't have it.
/// </summary>
[OnlyOne]
public sealed class NetworkIdentity : Component
{
    private NetworkBehaviour[] behaviours = [];

    /// <summary>The object's number, the same on all machines and counted from 1; 0 outside a session.</summary>
    public uint NetId { get; private set; }

    public bool IsServer { get; private set; }

    public bool IsClient => Session?.Client is not null;

    public bool IsReplica => IsClient && !IsServer;

    /// <summary>Whether this machine's player owns the object.</summary>
    public bool IsMine { get; private set; }

    /// <summary>On the server: the connection of the player who owns the object.</summary>
    public Connection? OwnerConnection { get; private set; }

    public NetworkManager? Session { get; private set; }

    internal byte Template { get; private set; }

    /// <summary>The name of an object that stands on every machine, session or not; null for one that the session has brought.</summary>
    internal string? PreplacedName { get; private set; }

    internal void BeginOnServer(NetworkManager session, uint id, byte template, Connection? holder, string? preplacedName)
    {
        (Session, NetId, Template, OwnerConnection, PreplacedName) = (session, id, template, holder, preplacedName);
        (IsServer, IsMine) = (true, holder is { IsLocal: true });
        Gather();
        foreach (var behaviour in behaviours) Guard.Call(behaviour, static one => one.OnServerStart());
    }

    internal void BeginOnClient(NetworkManager session, uint id, bool mine, string? preplacedName, ReadOnlyMemory<byte> state)
    {
        (Session, NetId, IsMine, PreplacedName) = (session, id, mine, preplacedName);
        Gather();
        WireReader from = new(state);
        foreach (var behaviour in behaviours) behaviour.ReadAll(from);
        from.End();
    }

    /// <summary>Tells the behaviours that a client has the whole object, be it the host itself.</summary>
    internal void CallClientStart()
    {
        foreach (var behaviour in behaviours) Guard.Call(behaviour, static one => one.OnClientStart());
        if (!IsMine) return;
        foreach (var behaviour in behaviours) Guard.Call(behaviour, static one => one.OnLocalPlayerStart());
    }

    internal void WriteAll(WireWriter to)
    {
        foreach (var behaviour in behaviours) behaviour.WriteAll(to);
    }

    internal bool WriteChanges(WireWriter to)
    {
        var any = false;
        foreach (var behaviour in behaviours) any |= behaviour.WriteChanges(to);
        return any;
    }

    internal void ReadChanges(WireReader from)
    {
        while (from.Left > 0) At(from.Byte()).ReadChanges(from);
    }

    internal void Take(CallMessage asked, CallWay from) => At(asked.Behaviour).Take(asked, from);

    /// <summary>Takes the object out of the session; it may live on.</summary>
    internal void End()
    {
        if (IsServer)
            foreach (var behaviour in behaviours) Guard.Call(behaviour, static one => one.OnServerStop());
        (Session, NetId, OwnerConnection, IsServer, IsMine) = (null, 0, null, false, false);
    }

    protected override void OnEnable()
    {
        if (IsServer) Session!.Server?.ShowToAll(this);
    }

    protected override void OnDisable()
    {
        if (IsServer) Session!.Server?.Send(new DespawnMessage(NetId), about: Owner.Scene);
    }

    protected override void OnDestroy()
    {
        var session = Session;
        if (session is null) return;
        session.Server?.Forget(this);
        session.Client?.Forget(this);
        End();
    }

    /// <summary>Collects the behaviours of this object, but not those of its children, which have identities of their own.</summary>
    private void Gather()
    {
        List<NetworkBehaviour> own = [];
        Owner.GetAll(own);
        behaviours = [.. own];
        for (var i = 0; i < behaviours.Length; i++) behaviours[i].Place = (byte)i;
    }

    private NetworkBehaviour At(byte place) =>
        place < behaviours.Length ? behaviours[place] : throw new WireException($"{Name} has no behaviour {place}");
}
