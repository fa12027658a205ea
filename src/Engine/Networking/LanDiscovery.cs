using System.Buffers.Binary;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Engine.Networking;

/// <summary>
/// Finds hosts on the local network. Every datagram begins with the handshake; whoever has another one isn't meant. A
/// request holds nothing more, an answer the port that the host listens on. Games that have more to say derive from it.
/// Several programs of a machine may be hosts: what is called out to all reaches each of them, and each answers from a port
/// of its own, so that whoever asks on speaks with the same one.
/// </summary>
[OnlyOne]
public class LanDiscovery : Component
{
    private const float AskInterval = 3, OthersFirst = .5f;
    private const int HandshakeSize = 8, LargestDatagram = 1500, MostPerFrame = 64;

    private static readonly IPAddress AllHere = new([127, 255, 255, 255]);

    private readonly byte[] buffer = new byte[LargestDatagram];
    private readonly WireWriter written = new();
    private Socket? door, own, speaking;
    private float nextAsk;

    /// <summary>A host has answered; it may answer more than once.</summary>
    public event Action<IPEndPoint>? ServerFound;

    public long Handshake { get; set; }

    /// <summary>Where hosts listen for requests.</summary>
    public ushort Port { get; set; }

    public bool IsSearching => own is not null && door is null;

    /// <summary>Reaches every program of this machine, also where there is no network; on macOS, which has no such call, only one.</summary>
    protected static IPAddress ThisMachine => OperatingSystem.IsMacOS() ? IPAddress.Loopback : AllHere;

    /// <summary>Answers requests from now on.</summary>
    /// <exception cref="SocketException">The port can't be opened.</exception>
    public void Advertise()
    {
        Stop();
        (door, own) = (Open(Port, shares: true), Open(0, shares: false));
    }

    public void Search()
    {
        Stop();
        own = Open(0, shares: false);
        nextAsk = 0;
    }

    public void Stop()
    {
        door?.Dispose();
        own?.Dispose();
        door = own = speaking = null;
    }

    /// <summary>Asks everyone, by broadcast.</summary>
    protected virtual void AskAround()
    {
        if (Ask(IPAddress.Broadcast)) return;
        // Without a router no way leads to all at once: each network of this machine is called by itself.
        foreach (var everybody in Networks()) Ask(everybody);
    }

    /// <summary>False when the system refuses. It may do so for one address alone: macOS does when a neighbour is switched off.</summary>
    protected bool Ask(IPAddress address)
    {
        try
        {
            Send(new(address, Port), WriteQuestion);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    protected void Send(IPEndPoint to, Action<WireWriter> write)
    {
        written.Clear();
        written.Long(Handshake);
        write(written);
        (speaking ?? own)?.SendTo(written.Written, SocketFlags.None, to);
    }

    /// <summary>What a request says after the handshake.</summary>
    protected virtual void WriteQuestion(WireWriter to) { }

    /// <summary>Somebody asks; he gets as many answers as are sent to him here.</summary>
    protected virtual void Answer(WireReader question, IPEndPoint asker)
    {
        question.End();
        if (Get<NetworkManager>() is not { } session) return;
        var objection = session.Server?.ObjectionTo(asker.Address) ?? Refusal.None;
        if (objection == Refusal.None) TellPort(session, asker);
        // Whoever comes when a game is over seeks on, and so finds the next one.
        else if (objection != Refusal.Closed) Run(TellPortLast(session, asker, speaking));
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
        if (door is not null)
        {
            Listen(door, Answer);
            Listen(own, Answer);
        }
        else if (own is not null)
        {
            AskNowAndThen();
            Listen(own, Hear);
        }
    }

    protected override void OnDestroy() => Stop();

    /// <summary>Where one reaches all of a network, for each that this machine is in.</summary>
    private static IEnumerable<IPAddress> Networks() =>
        from way in NetworkInterface.GetAllNetworkInterfaces()
        where way.OperationalStatus == OperationalStatus.Up && way.NetworkInterfaceType != NetworkInterfaceType.Loopback
        from own in way.GetIPProperties().UnicastAddresses
        where own.Address.AddressFamily == AddressFamily.InterNetwork
        select new IPAddress([.. own.Address.GetAddressBytes().Zip(own.IPv4Mask.GetAddressBytes(), static (part, mask) => (byte)(part | ~mask))]);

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

    private void TellPort(NetworkManager session, IPEndPoint asker) => Send(asker, to =>
    {
        to.Byte((byte)session.Port);
        to.Byte((byte)(session.Port >> 8));
    });

    /// <summary>Whoever seeks goes to the first who answers: a host who can't take him in leaves that to the others.</summary>
    private IEnumerator<Wait> TellPortLast(NetworkManager session, IPEndPoint asker, Socket? asked)
    {
        yield return Wait.RealSeconds(OthersFirst);
        if (door is null || asked != door && asked != own) yield break;
        speaking = asked;
        try
        {
            TellPort(session, asker);
        }
        catch (SocketException)
        {
            // He asks again in three seconds.
        }
        speaking = null;
    }

    private void AskNowAndThen()
    {
        if (Clock.RealNow < nextAsk) return;
        nextAsk = Clock.RealNow + AskInterval;
        AskAround();
    }

    /// <summary>Hands on every datagram with our handshake.</summary>
    private void Listen(Socket? socket, Action<WireReader, IPEndPoint> hear)
    {
        // An empty datagram has nothing available, but has to be taken out as well. A listener may stop everything.
        for (var i = 0; i < MostPerFrame && socket is not null && (socket == door || socket == own) && socket.Poll(0, SelectMode.SelectRead); i++)
        {
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            var flags = SocketFlags.None;
            try
            {
                var size = socket.ReceiveMessageFrom(buffer, ref flags, ref sender, out var way);
                // Whoever asked one machine alone expects the answer from where he asked.
                speaking = way.Address.Equals(IPAddress.Broadcast) || way.Address.Equals(AllHere) ? own : socket;
                if (size >= HandshakeSize && BinaryPrimitives.ReadInt64LittleEndian(buffer) == Handshake)
                    hear(new(buffer.AsMemory(HandshakeSize, size - HandshakeSize)), (IPEndPoint)sender);
            }
            catch (Exception error) when (error is SocketException or WireException)
            {
                // Too long for any of ours, spoilt, or the echo of a word to an address where nobody listens.
            }
            speaking = null;
        }
    }
}
