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
    /// <summary>Seconds between requests, and those by which a host without a free seat answers later.</summary>
    private const float AskSeconds = 3, LateAnswerSeconds = .5f;

    /// <summary>Bytes of the handshake and of the largest datagram, and the most datagrams that a frame takes.</summary>
    private const int HandshakeSize = 8, LargestDatagram = 1500, MostPerFrame = 64;

    /// <summary>The size of the hardware address that every cable and wireless adapter has.</summary>
    private const int HardwareAddressSize = 6;

    private static readonly IPAddress AllHere = new([127, 255, 255, 255]);

    private readonly byte[] buffer = new byte[LargestDatagram];
    private readonly WireWriter written = new();
    private IPAddress[] broadcasts = [];

    /// <summary>
    /// A host's socket on the port that all hosts share; one on a port of its own, which a searching player has as well; and the one that
    /// answers the request in hand.
    /// </summary>
    private Socket? requestSocket, ownPortSocket, answerSocket;

    private double nextAsk;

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
        nextAsk = 0;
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
                .. from way in NetworkInterface.GetAllNetworkInterfaces()
                   where way.OperationalStatus == OperationalStatus.Up && way.NetworkInterfaceType != NetworkInterfaceType.Loopback
                   where way.GetPhysicalAddress().GetAddressBytes().Length == HardwareAddressSize
                   let known = way.GetIPProperties()
                   orderby known.GatewayAddresses.Count == 0
                   from own in known.UnicastAddresses
                   where own.Address.AddressFamily == AddressFamily.InterNetwork
                   select own,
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
        var objection = session.Server?.RefusalFor(asker.Address) ?? Refusal.None;
        if (objection == Refusal.None) SendPort(session, asker);
        // A player who asks when a game is over keeps searching, and so finds the next one.
        else if (objection != Refusal.Closed) Run(SendPortLate(session, asker, answerSocket));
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

    /// <summary>Returns the address that reaches all machines of a network.</summary>
    private static IPAddress BroadcastAt(UnicastIPAddressInformation own) =>
        new([.. own.Address.GetAddressBytes().Zip(own.IPv4Mask.GetAddressBytes(), static (part, mask) => (byte)(part | ~mask))]);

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

    private void SendPort(NetworkManager session, IPEndPoint asker) => Send(asker, to =>
    {
        to.Byte((byte)session.Port);
        to.Byte((byte)(session.Port >> 8));
    });

    /// <summary>
    /// Answers later than others do. A player who looks for a game joins the first host that answers, so a host without a free seat
    /// leaves that to the others.
    /// </summary>
    private IEnumerator<Wait> SendPortLate(NetworkManager session, IPEndPoint asker, Socket? asked)
    {
        yield return Wait.RealSeconds(LateAnswerSeconds);
        if (requestSocket is null || asked != requestSocket && asked != ownPortSocket) yield break;
        answerSocket = asked;
        try
        {
            SendPort(session, asker);
        }
        catch (SocketException)
        {
            // The player asks again in three seconds.
        }
        answerSocket = null;
    }

    private void BroadcastRegularly()
    {
        if (Clock.RealNow < nextAsk) return;
        nextAsk = Clock.RealNow + AskSeconds;
        BroadcastRequest();
    }

    /// <summary>Passes on every datagram that begins with our handshake.</summary>
    private void Receive(Socket? socket, Action<WireReader, IPEndPoint> hear)
    {
        // An empty datagram has nothing available, but has to be taken out as well. A handler may close the sockets.
        for (var i = 0; i < MostPerFrame && socket is not null && (socket == requestSocket || socket == ownPortSocket)
            && socket.Poll(0, SelectMode.SelectRead); i++)
        {
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            var flags = SocketFlags.None;
            try
            {
                var size = socket.ReceiveMessageFrom(buffer, ref flags, ref sender, out var way);
                // A request to one machine alone is answered from the socket that it reached.
                answerSocket = broadcasts.Contains(way.Address) ? ownPortSocket : socket;
                if (size >= HandshakeSize && BinaryPrimitives.ReadInt64LittleEndian(buffer) == Handshake)
                    hear(new(buffer.AsMemory(HandshakeSize, size - HandshakeSize)), (IPEndPoint)sender);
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
