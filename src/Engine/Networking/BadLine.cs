using System.Net;
using System.Net.Sockets;

namespace Engine.Networking;

/// <summary>
/// Relay between a client on this machine and its server, which makes their connection as bad as a test needs it. Packets never overtake
/// each other.
/// </summary>
public sealed class BadLine : IDisposable
{
    /// <summary>Seconds from one standstill to the next.</summary>
    private const double StopEvery = 8;

    private readonly UdpClient door = new(new IPEndPoint(IPAddress.Loopback, 0));
    private UdpClient way = new();
    private IPEndPoint? client, server;

    public BadLine() => _ = Carry(door, packet =>
    {
        client = packet.RemoteEndPoint;
        way.Send(packet.Buffer, server);
    });

    /// <summary>The relay that this program's client uses; null if it reaches its servers directly, as a player's does.</summary>
    public static BadLine? Current { get; set; }

    /// <summary>Share of all packets that is lost.</summary>
    public float Loss { get; set; }

    /// <summary>Seconds that a packet and its answer take together.</summary>
    public float RoundTrip { get; set; }

    /// <summary>Most seconds by which a packet and its answer can take longer.</summary>
    public float Jitter { get; set; }

    /// <summary>Seconds for which nothing gets through now and then; what was sent in them arrives afterwards.</summary>
    public float Stop { get; set; }

    /// <summary>Leads to a server from now on, and returns the address at which the client finds it.</summary>
    public IPEndPoint LeadTo(IPEndPoint host)
    {
        server = host;
        Move();
        return (IPEndPoint)door.Client.LocalEndPoint!;
    }

    /// <summary>Leads to a server on this machine, and returns the port at which the client finds it.</summary>
    public ushort LeadTo(ushort port) => (ushort)LeadTo(new IPEndPoint(IPAddress.Loopback, port)).Port;

    /// <summary>Gives the client another address in the eyes of its server. Packets on their way to the old one are lost.</summary>
    public void Move()
    {
        UdpClient made = new(new IPEndPoint(IPAddress.Any, 0));
        _ = Carry(made, packet => door.Send(packet.Buffer, client));
        Interlocked.Exchange(ref way, made).Dispose();
    }

    public void Dispose()
    {
        door.Dispose();
        way.Dispose();
    }

    private async Task Carry(UdpClient from, Action<UdpReceiveResult> send)
    {
        var before = Task.CompletedTask;
        while (true)
            try
            {
                var packet = await from.ReceiveAsync();
                if (Random.Shared.NextSingle() >= Loss) before = Forward(packet, send, before);
            }
            catch (SocketException)
            {
                // The other end has closed its port.
            }
            catch (ObjectDisposedException)
            {
                return;
            }
    }

    private async Task Forward(UdpReceiveResult packet, Action<UdpReceiveResult> send, Task before)
    {
        var untilGo = StopEvery - Environment.TickCount64 / 1000.0 % StopEvery;
        await Task.Delay(TimeSpan.FromSeconds((RoundTrip + Random.Shared.NextSingle() * Jitter) / 2 + (untilGo < Stop ? untilGo : 0)));
        await before;
        try
        {
            send(packet);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // One of the ends has closed its port.
        }
    }
}
