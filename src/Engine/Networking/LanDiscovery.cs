using System.Buffers.Binary;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Engine.Networking;

/// <summary>
/// Finds hosts on the local network. Every datagram begins with the handshake; one with another handshake is ignored. A request holds
/// nothing more, an answer the port that the host listens on. Games that have more to say derive from this class. Several programs of a
/// machine may be hosts: a broadcast reaches each of them, and each answers from a port of its own, so that later requests reach the
/// same one.
/// </summary>
[OnlyOne]
public class LanDiscovery : Component
{
    /// <summary>Seconds between the requests of a searching player.</summary>
    private const float RequestSeconds = 3;

    /// <summary>Seconds by which a host without a free seat answers later than others.</summary>
    private const float LateAnswerSeconds = .5f;

    /// <summary>Bytes of the handshake.</summary>
    private const int HandshakeSize = 8;

    /// <summary>Bytes of the largest datagram that is read.</summary>
    private const int LargestDatagram = 1500;

    /// <summary>
    /// Bytes of datagrams that can wait in a socket. One to a neighbour that is switched off waits there for three seconds, so a search
    /// that asks every neighbour would fill the usual size and lose its next requests.
    /// </summary>
    private const int SendBufferSize = 1 << 20;

    /// <summary>Most datagrams that a frame reads from each socket.</summary>
    private const int MostPerFrame = 64;

    /// <summary>Bytes of the hardware address that every cable and wireless adapter has.</summary>
    private const int HardwareAddressSize = 6;

    /// <summary>The broadcast address within this machine.</summary>
    private static readonly IPAddress AllHere = new([127, 255, 255, 255]);

    private readonly byte[] buffer = new byte[LargestDatagram];
    private readonly WireWriter written = new();

    /// <summary>Addresses under which a request can reach several hosts; only a host needs them.</summary>
    private IPAddress[] broadcasts = [];

    /// <summary>A host's socket on <see cref="Port"/>, which all hosts of a machine share; null for a searching player.</summary>
    private Socket? requestSocket;

    /// <summary>A socket on a port that no other program has. A player searches with it; a host answers broadcasts from it.</summary>
    private Socket? ownPortSocket;

    /// <summary>The socket that a host answers the present request from; null while none is being answered.</summary>
    private Socket? answerSocket;

    private double nextRequestAt;

    /// <summary>Raised when a host has answered, which it may do more than once.</summary>
    public event Action<IPEndPoint>? ServerFound;

    public long Handshake { get; set; }

    /// <summary>The port on which hosts listen for requests.</summary>
    public ushort Port { get; set; }

    public bool IsSearching => ownPortSocket is not null && requestSocket is null;

    /// <summary>
    /// The address that reaches every program of this machine, also without a network. macOS has none, and there only one program is
    /// reached.
    /// </summary>
    protected static IPAddress ThisMachine => OperatingSystem.IsMacOS() ? IPAddress.Loopback : AllHere;

    /// <summary>Starts to answer requests.</summary>
    /// <exception cref="SocketException">The port can't be opened.</exception>
    public void Advertise()
    {
        Stop();
        (requestSocket, ownPortSocket) = (Open(Port, shares: true), Open(0, shares: false));
        broadcasts = [IPAddress.Broadcast, AllHere, .. NearAddresses().Select(BroadcastAt)];
    }

    public void Search()
    {
        Stop();
        ownPortSocket = Open(0, shares: false);
        nextRequestAt = 0;
    }

    public void Stop()
    {
        requestSocket?.Dispose();
        ownPortSocket?.Dispose();
        requestSocket = ownPortSocket = answerSocket = null;
    }

    /// <summary>Asks all machines, by broadcast.</summary>
    protected virtual void BroadcastRequest()
    {
        SendRequest(IPAddress.Broadcast);
        // That goes only where the router is, which may be behind a tunnel, so each network of this machine is asked by itself as well.
        foreach (var near in NearAddresses()) SendRequest(BroadcastAt(near));
    }

    protected void SendRequest(IPAddress address)
    {
        try
        {
            Send(new(address, Port), WriteRequest);
        }
        catch (SocketException)
        {
            // The system may refuse one address alone: macOS does when a neighbour is switched off.
        }
    }

    /// <summary>
    /// Returns this machine's addresses in cable and wireless networks, which have neighbours; a tunnel has none. Networks with a router
    /// come first.
    /// </summary>
    protected static List<UnicastIPAddressInformation> NearAddresses()
    {
        try
        {
            return
            [
                .. from adapter in NetworkInterface.GetAllNetworkInterfaces()
                   where adapter.OperationalStatus == OperationalStatus.Up && adapter.NetworkInterfaceType != NetworkInterfaceType.Loopback
                   where adapter.GetPhysicalAddress().GetAddressBytes().Length == HardwareAddressSize
                   let settings = adapter.GetIPProperties()
                   orderby settings.GatewayAddresses.Count == 0
                   from address in settings.UnicastAddresses
                   where address.Address.AddressFamily == AddressFamily.InterNetwork
                   select address,
            ];
        }
        catch (NetworkInformationException)
        {
            return [];
        }
    }

    protected void Send(IPEndPoint to, Action<WireWriter> write)
    {
        written.Clear();
        written.Long(Handshake);
        write(written);
        (answerSocket ?? ownPortSocket)?.SendTo(written.Written, SocketFlags.None, to);
    }

    /// <summary>Writes what a request says after the handshake.</summary>
    protected virtual void WriteRequest(WireWriter to) { }

    /// <summary>Answers a request. The asker gets as many answers as are sent in here.</summary>
    protected virtual void HandleRequest(WireReader question, IPEndPoint asker)
    {
        question.End();
        if (Get<NetworkManager>() is not { } session) return;
        var refusal = session.Server?.RefusalFor(asker.Address) ?? Refusal.None;
        if (refusal == Refusal.None) SendPort(session, asker);
        // A host whose game can't be joined any more stays silent, so that the player keeps searching and finds the next game.
        else if (refusal != Refusal.Closed) Run(SendPortLate(session, asker, answerSocket));
    }

    /// <summary>Handles the answer of a host.</summary>
    protected virtual void HandleAnswer(WireReader answer, IPEndPoint host)
    {
        var port = answer.Byte() | answer.Byte() << 8;
        answer.End();
        ServerFound?.Invoke(new(host.Address, port));
    }

    protected override void OnUpdate()
    {
        if (requestSocket is not null)
        {
            Receive(requestSocket, HandleRequest);
            Receive(ownPortSocket, HandleRequest);
        }
        else if (ownPortSocket is not null)
        {
            BroadcastRegularly();
            Receive(ownPortSocket, HandleAnswer);
        }
    }

    protected override void OnDestroy() => Stop();

    /// <summary>Returns the address that reaches all machines in the network of one of this machine's addresses.</summary>
    private static IPAddress BroadcastAt(UnicastIPAddressInformation near) =>
        new([.. near.Address.GetAddressBytes().Zip(near.IPv4Mask.GetAddressBytes(), static (part, mask) => (byte)(part | ~mask))]);

    /// <param name="port">0 takes any free port.</param>
    /// <param name="shares">Whether other programs may open the same port.</param>
    private static Socket Open(int port, bool shares)
    {
        Socket opened = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp)
        {
            EnableBroadcast = true, Blocking = false, SendBufferSize = SendBufferSize,
        };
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

    private void SendPort(NetworkManager session, IPEndPoint asker) => Send(asker, to =>
    {
        to.Byte((byte)session.Port);
        to.Byte((byte)(session.Port >> 8));
    });

    /// <summary>
    /// Answers later than others do. A player who looks for a game joins the first host that answers, so a host without a free seat
    /// leaves that to the others.
    /// </summary>
    private IEnumerator<Wait> SendPortLate(NetworkManager session, IPEndPoint asker, Socket? socket)
    {
        yield return Wait.RealSeconds(LateAnswerSeconds);
        // The host may have stopped, or begun anew with other sockets.
        if (requestSocket is null || socket != requestSocket && socket != ownPortSocket) yield break;
        answerSocket = socket;
        try
        {
            SendPort(session, asker);
        }
        catch (SocketException)
        {
            // The player will ask again.
        }
        answerSocket = null;
    }

    private void BroadcastRegularly()
    {
        if (Clock.RealNow < nextRequestAt) return;
        nextRequestAt = Clock.RealNow + RequestSeconds;
        BroadcastRequest();
    }

    /// <summary>Passes on every datagram that begins with our handshake.</summary>
    private void Receive(Socket? socket, Action<WireReader, IPEndPoint> handle)
    {
        // An empty datagram has nothing available, but has to be taken out as well. A handler may close the sockets.
        for (var i = 0; i < MostPerFrame && socket is not null && (socket == requestSocket || socket == ownPortSocket)
            && socket.Poll(0, SelectMode.SelectRead); i++)
        {
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            var flags = SocketFlags.None;
            try
            {
                var size = socket.ReceiveMessageFrom(buffer, ref flags, ref sender, out var packet);
                // A broadcast is answered from the host's own port, so that the player's later requests reach this host and not another on
                // the same machine. Any other request is answered from the socket that it reached.
                answerSocket = broadcasts.Contains(packet.Address) ? ownPortSocket : socket;
                if (size >= HandshakeSize && BinaryPrimitives.ReadInt64LittleEndian(buffer) == Handshake)
                    handle(new(buffer.AsMemory(HandshakeSize, size - HandshakeSize)), (IPEndPoint)sender);
            }
            catch (Exception error) when (error is SocketException or WireException)
            {
                // The datagram was too long for any of ours, or damaged, or it reports that no program listens at an address we wrote
                // to.
            }
            answerSocket = null;
        }
    }
}
