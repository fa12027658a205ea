using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Engine.Networking;

/// <summary>
/// Finds hosts on the local network. Every datagram begins with the handshake; whoever has another one isn't meant. A
/// request holds nothing more, an answer the port that the host listens on. Games that have more to say derive from it.
/// </summary>
[OnlyOne]
public class LanDiscovery : Component
{
    private const float AskInterval = 3;
    private const int HandshakeSize = 8, LargestDatagram = 1500, MostPerFrame = 64;

    private readonly byte[] buffer = new byte[LargestDatagram];
    private readonly WireWriter written = new();
    private Socket? server, client;
    private float nextAsk;

    /// <summary>A host has answered; it may answer more than once.</summary>
    public event Action<IPEndPoint>? ServerFound;

    public long Handshake { get; set; }

    /// <summary>Where hosts listen for requests.</summary>
    public ushort Port { get; set; } = 47777;

    public bool IsSearching => client is not null;

    public bool IsAdvertising => server is not null;

    /// <summary>Whether several programs of this machine may listen at the same port. Then only one of them hears who asks this machine alone.</summary>
    protected virtual bool SharesPort => true;

    /// <summary>Answers requests from now on.</summary>
    /// <exception cref="SocketException">The port can't be opened.</exception>
    public void Advertise()
    {
        Stop();
        server = Open(Port, SharesPort);
    }

    public void Search()
    {
        Stop();
        client = Open(0, shares: false);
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

    protected void Ask(IPAddress address) => Send(new(address, Port), WriteQuestion);

    protected void Send(IPEndPoint to, Action<WireWriter> write)
    {
        written.Clear();
        written.Long(Handshake);
        write(written);
        (server ?? client)?.SendTo(written.Written, SocketFlags.None, to);
    }

    /// <summary>What a request says after the handshake.</summary>
    protected virtual void WriteQuestion(WireWriter to) { }

    /// <summary>Somebody asks; he gets as many answers as are sent to him here.</summary>
    protected virtual void Answer(WireReader question, IPEndPoint asker)
    {
        question.End();
        if (Get<NetworkManager>() is not { } session) return;
        Send(asker, to =>
        {
            to.Byte((byte)session.Port);
            to.Byte((byte)(session.Port >> 8));
        });
    }

    /// <summary>A host has answered.</summary>
    protected virtual void Hear(WireReader answer, IPEndPoint host)
    {
        var port = answer.Byte() | answer.Byte() << 8;
        answer.End();
        ServerFound?.Invoke(new(host.Address, port));
    }

    protected override void OnUpdate()
    {
        if (server is not null) Listen(server, Answer);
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
        Listen(client, Hear);
    }

    protected override void OnDestroy() => Stop();

    private static Socket Open(int port, bool shares)
    {
        Socket opened = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true, Blocking = false };
        try
        {
            if (shares) opened.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            opened.Bind(new IPEndPoint(IPAddress.Any, port));
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>Hands on every datagram with our handshake.</summary>
    private void Listen(Socket socket, Action<WireReader, IPEndPoint> hear)
    {
        // An empty datagram has nothing available, but has to be taken out as well.
        for (var i = 0; i < MostPerFrame && socket.Poll(0, SelectMode.SelectRead); i++)
        {
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            try
            {
                var size = socket.ReceiveFrom(buffer, ref sender);
                if (size >= HandshakeSize && BinaryPrimitives.ReadInt64LittleEndian(buffer) == Handshake)
                    hear(new(buffer.AsMemory(HandshakeSize, size - HandshakeSize)), (IPEndPoint)sender);
            }
            catch (Exception error) when (error is SocketException or WireException)
            {
                // Too long for any of ours, spoilt, or the echo of a word to an address where nobody listens.
            }
            // A listener may have stopped the search.
            if (socket != (server ?? client)) return;
        }
    }
}
