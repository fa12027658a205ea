namespace Engine.Networking;

/// <summary>An action that one side of a session carries out when the other asks for it.</summary>
public sealed class RemoteCall<T> : ICall
{
    private static readonly WireWriter Scratch = new();

    private readonly Codec<T> codec = Codecs.Of<T>();
    private readonly NetworkBehaviour home;
    private readonly Action<T> body;
    private readonly string name;
    private readonly byte index;
    private readonly bool reliable;

    internal RemoteCall(NetworkBehaviour home, byte index, CallWay way, string name, Action<T> body, bool reliable) =>
        (this.home, this.index, Way, this.name, this.body, this.reliable) = (home, index, way, name, body, reliable);

    public CallWay Way { get; }

    /// <summary>Asks the other side. On a side that may not ask, it only logs a warning.</summary>
    public void Invoke(T argument)
    {
        var net = home.Identity;
        var (server, client) = (net.Session?.Server, net.Session?.Client);
        if (Way == CallWay.ToServer)
        {
            if (!net.IsMine) WarnOf("only its own player may ask the server for it");
            else if (server is not null) body(argument);
            else client!.Connection?.Send(Pack(argument), reliable);
        }
        else if (server is null || !net.IsServer) WarnOf("only the server may ask for it");
        else if (Way == CallWay.ToAll)
        {
            server.Send(Pack(argument), reliable, home.Owner.Scene);
            if (net.IsClient) body(argument);
        }
        else if (net.IsMine) body(argument);
        else net.OwnerConnection?.Send(Pack(argument), reliable);
    }

    void ICall.Read(WireReader from)
    {
        var argument = codec.Read(from);
        from.End();
        try
        {
            body(argument);
        }
        catch (Exception error) when (error is not WireException)
        {
            Log.Exception(error, home);
        }
    }

    private CallMessage Pack(T argument)
    {
        Scratch.Clear();
        codec.Write(Scratch, argument);
        return new(home.Identity.NetId, home.Place, index, Scratch.Written.ToArray());
    }

    private void WarnOf(string why) => Log.Warning($"[Network] {home.GetType().Name}.{name} on {home.Name}: {why}", home);
}
