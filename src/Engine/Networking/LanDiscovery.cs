using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Engine.Networking;

/// <summary>
/// Finds hosts on the local network. Every datagram begins with the handshake; whoever has another one isn't meant. A
/// request holds nothing more, an answer the port that the host listens on.
/// </summary>
[OnlyOne]
public class LanDiscovery : Component
{
    private const float AskInterval = 3;
    private const int HandshakeSize = 8, AnswerSize = HandshakeSize + 2, MostPerFrame = 64;

    private readonly byte[] buffer = new byte[64];
    private Socket? server, client;
    private float nextAsk;

    /// <summary>A host has answered; it may answer more than once.</summary>
    public event Action<IPEndPoint>? ServerFound;

    public long Handshake { get; set; }

    /// <summary>Where hosts listen for requests.</summary>
    public ushort Port { get; set; } = 47777;

    public bool IsSearching => client is not null;

    public bool IsAdvertising => server is not null;

    /// <summary>Answers requests from now on.</summary>
    /// <exception cref="SocketException">The port can't be opened.</exception>
    public void Advertise()
    {
        Stop();
        server = Open(Port);
    }

    public void Search()
    {
        Stop();
        client = Open(0);
        nextAsk = 0;
    }

    public void Stop()
    {
        server?.Dispose();
        client?.Dispose();
        server = client = null;
    }

    /// <summary>Asks everyone, by broadcast.</summary>
    protected virtual void AskAround() => Ask(IPAddress.Broadcast);

    protected void Ask(IPAddress address)
    {
        BinaryPrimitives.WriteInt64LittleEndian(buffer, Handshake);
        client?.SendTo(buffer.AsSpan(0, HandshakeSize), SocketFlags.None, new IPEndPoint(address, Port));
    }

    protected override void OnUpdate()
    {
        if (server is not null) Answer(server);
        if (client is null) return;
        if (Clock.RealNow >= nextAsk)
        {
            nextAsk = Clock.RealNow + AskInterval;
            try
            {
                AskAround();
            }
            catch (SocketException)
            {
                // There is no network now; there may be one in three seconds.
            }
        }
        Listen(client);
    }

    protected override void OnDestroy() => Stop();

    private static Socket Open(int port)
    {
        Socket opened = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true, Blocking = false };
        try
        {
            opened.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            opened.Bind(new IPEndPoint(IPAddress.Any, port));
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    private void Answer(Socket socket)
    {
        for (var i = 0; i < MostPerFrame && Receive(socket, HandshakeSize) is { } asker; i++)
        {
            if (Get<NetworkManager>() is not { } session) continue;
            BinaryPrimitives.WriteUInt16LittleEndian(buffer.AsSpan(HandshakeSize), session.Port);
            try
            {
                socket.SendTo(buffer.AsSpan(0, AnswerSize), SocketFlags.None, asker);
            }
            catch (SocketException)
            {
                // Whoever asked has gone.
            }
        }
    }

    private void Listen(Socket socket)
    {
        for (var i = 0; i < MostPerFrame && Receive(socket, AnswerSize) is { } host; i++)
        {
            ServerFound?.Invoke(new(host.Address, BinaryPrimitives.ReadUInt16LittleEndian(buffer.AsSpan(HandshakeSize))));
            // A listener may have stopped the search.
            if (client != socket) return;
        }
    }

    /// <summary>The sender of the next datagram that is as long as it should be and has our handshake.</summary>
    private IPEndPoint? Receive(Socket socket, int size)
    {
        // An empty datagram has nothing available, but has to be taken out as well.
        for (var i = 0; i < MostPerFrame && socket.Poll(0, SelectMode.SelectRead); i++)
        {
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            try
            {
                if (socket.ReceiveFrom(buffer, ref sender) == size && BinaryPrimitives.ReadInt64LittleEndian(buffer) == Handshake)
                    return (IPEndPoint)sender;
            }
            catch (SocketException)
            {
                // Too long for any of ours, or the echo of a request to an address where nobody listens.
            }
        }
        return null;
    }
}
