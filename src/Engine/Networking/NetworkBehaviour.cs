namespace Engine.Networking;

/// <summary>
/// A component that shares values and calls with the other machines. Its constructor lists them; that order is the order on the wire.
/// </summary>
[Requires(typeof(NetworkIdentity))]
public abstract class NetworkBehaviour : Component
{
    private readonly List<ISynced> values = [];
    private readonly List<ICall> calls = [];
    private NetworkIdentity? net;

    /// <summary>A bit for each shared value that has changed since it was last sent, in the order of <see cref="values"/>.</summary>
    private ulong changed;

    public NetworkIdentity Identity => net ??= Get<NetworkIdentity>()!;

    /// <summary>Whether the object is simulated here.</summary>
    public bool IsServer => Identity.IsServer;

    /// <summary>Whether the object is a copy of one that the server simulates.</summary>
    public bool IsReplica => Identity.IsReplica;

    /// <summary>Index of this behaviour on its object.</summary>
    internal byte Place { get; set; }

    /// <summary>Called on the machine that simulates the object, once the session knows it.</summary>
    protected internal virtual void OnServerStart() { }

    protected internal virtual void OnServerStop() { }

    /// <summary>Called on a client, which a host is, too, once it has the object with all its values.</summary>
    protected internal virtual void OnClientStart() { }

    /// <summary>Called when the object turns out to be the one that this machine's player moves.</summary>
    protected internal virtual void OnLocalPlayerStart() { }

    /// <param name="changed">Called on clients when a value arrives, with the one before and the new one.</param>
    /// <param name="within">Limits a value that arrives to what the game can handle.</param>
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

    /// <summary>Writes the values that have changed since the last time. False when none has.</summary>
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
        if (mask >> values.Count != 0) throw new WireException($"{GetType().Name} doesn't have the values that were sent");
        for (var i = 0; i < values.Count; i++)
            if ((mask >> i & 1) != 0) values[i].Read(from);
    }

    internal void Take(CallMessage asked, CallWay from)
    {
        if (asked.Call >= calls.Count || (calls[asked.Call].Way == CallWay.ToServer) != (from == CallWay.ToServer))
            throw new WireException($"{GetType().Name} doesn't have the call that was sent");
        calls[asked.Call].Read(new(asked.Argument));
    }

    /// <summary>Returns the action with which the value that is added next notes that it has changed.</summary>
    private Action Marker()
    {
        // Masks that arrive are checked by a shift by the number of values, and a shift by 64 does nothing.
        if (values.Count >= 63) throw new InvalidOperationException($"{GetType().Name} shares too many values.");
        var bit = 1ul << values.Count;
        return () => changed |= bit;
    }
}
