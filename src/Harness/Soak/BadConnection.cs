using System.Net;
using System.Net.Sockets;
using Application;

namespace Harness.Soak;

/// <summary>
/// Imitates a bad connection: carries packets from the port that a guest joins, "-port NUMBER", to the host's on the same machine,
/// "-badLine NUMBER". Some can be late or get lost on the way.
/// </summary>
internal sealed class BadConnection
{
    private readonly UdpClient guestSide, hostSide = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly IPEndPoint host;
    private IPEndPoint? guest;

    private BadConnection(int port, int hostPort)
    {
        (guestSide, host) = (new(new IPEndPoint(IPAddress.Loopback, port)), new(IPAddress.Loopback, hostPort));
        _ = Carry(guestSide, packet =>
        {
            guest = packet.RemoteEndPoint;
            hostSide.Send(packet.Buffer, host);
        });
        _ = Carry(hostSide, packet => guestSide.Send(packet.Buffer, guest));
    }

    /// <summary>The connection that this program imitates, or null.</summary>
    public static BadConnection? Current { get; private set; }

    /// <summary>Share of all packets that is lost.</summary>
    public float Loss { get; set; }

    /// <summary>Seconds by which each packet is late.</summary>
    public float Delay { get; set; }

    public static void TryOpen()
    {
        LaunchOptions told = new(Platform.Current.Arguments);
        if (told.Has("-badLine")) Open(told.Port("-port", 0), told.Port("-badLine", 0));
    }

    public static BadConnection Open(int port, int hostPort) => Current = new(port, hostPort);

    private async Task Carry(UdpClient from, Action<UdpReceiveResult> forward)
    {
        while (true)
            try
            {
                var packet = await from.ReceiveAsync();
                if (Random.Shared.NextSingle() < Loss) continue;
                if (Delay > 0) _ = Task.Delay(TimeSpan.FromSeconds(Delay)).ContinueWith(_ => forward(packet));
                else forward(packet);
            }
            catch (SocketException)
            {
                // The other end has closed its port.
            }
    }
}
