namespace Engine.Networking;

/// <summary>
/// A part of a networked object that has something to say to the other machines. Its constructor lists what it shares; that
/// order is the order on the wire.
/// </summary>
[Requires(typeof(NetworkIdentity))]
public abstract class NetworkBehaviour : Component
{
    private readonly List<ISynced> values = [];
    private readonly List<ICall> calls = [];
    private NetworkIdentity? net;
    private ulong changed;

    public NetworkIdentity Net => net ??= Get<NetworkIdentity>()!;

    /// <summary>The object is simulated here.</summary>
    public bool IsServer => Net.IsServer;

    /// <summary>The object is a likeness of one that the server simulates.</summary>
    public bool IsReplica => Net.IsReplica;

    /// <summary>Which of its object's behaviours this is.</summary>
    internal byte Place { get; set; }

    /// <summary>It is known to the session, on the machine that simulates it.</summary>
    protected internal virtual void OnServerStart() { }

    protected internal virtual void OnServerStop() { }

    /// <summary>A client has it with all its values; a host is one, too.</summary>
    protected internal virtual void OnClientStart() { }

    /// <summary>It turns out to be the object that this machine's own player moves.</summary>
    protected internal virtual void OnLocalPlayerStart() { }

    /// <param name="changed">Told on clients when a value arrives: the one before and the new one.</param>
    /// <param name="within">Brings what arrives to what the game can do.</param>
    protected Synced<T> Share<T>(T start, Action<T, T>? changed = null, Func<T, T>? within = null)
    {
        Synced<T> made = new(start, changed, within, Marker());
        values.Add(made);
        return made;
    }

    protected SyncedList<T> ShareList<T>()
    {
        SyncedList<T> made = new(Marker());
        values.Add(made);
        return made;
    }

    protected RemoteCall<T> Call<T>(CallWay way, string name, Action<T> body, bool reliable = true)
    {
        RemoteCall<T> made = new(this, (byte)calls.Count, way, name, body, reliable);
        calls.Add(made);
        return made;
    }

    internal void WriteAll(WireWriter to)
    {
        foreach (var value in values) value.Write(to);
    }

    internal void ReadAll(WireReader from)
    {
        foreach (var value in values) value.Read(from);
    }

    /// <summary>Writes what has changed since the last time. False when nothing has.</summary>
    internal bool WriteChanges(WireWriter to)
    {
        if (changed == 0) return false;
        to.Byte(Place);
        to.Unsigned(changed);
        for (var i = 0; i < values.Count; i++)
            if ((changed >> i & 1) != 0) values[i].Write(to);
        changed = 0;
        return true;
    }

    internal void ReadChanges(WireReader from)
    {
        var mask = from.Unsigned();
        if (mask >> values.Count != 0) throw new WireException($"{GetType().Name} has no such values");
        for (var i = 0; i < values.Count; i++)
            if ((mask >> i & 1) != 0) values[i].Read(from);
    }

    internal void Take(CallMessage asked, CallWay from)
    {
        if (asked.Call >= calls.Count || (calls[asked.Call].Way == CallWay.ToServer) != (from == CallWay.ToServer))
            throw new WireException($"{GetType().Name} takes no such call");
        calls[asked.Call].Read(new(asked.Argument));
    }

    private Action Marker()
    {
        // The mask's last bit would be shifted out of its own test.
        if (values.Count >= 63) throw new InvalidOperationException($"{GetType().Name} shares too many values.");
        var bit = 1ul << values.Count;
        return () => changed |= bit;
    }
}
