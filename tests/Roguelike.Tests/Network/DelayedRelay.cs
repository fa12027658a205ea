using System.Net;
using System.Net.Sockets;

namespace Roguelike.Tests.Network;

/// <summary>Relay to a port of this machine that delays every answer.</summary>
internal sealed class DelayedRelay : IDisposable
{
    private readonly UdpClient door = new(new IPEndPoint(IPAddress.Loopback, 0)), beyond = new();
    private IPEndPoint? guest;

    public DelayedRelay(ushort port, float seconds)
    {
        beyond.Connect(IPAddress.Loopback, port);
        _ = Carry(door, there =>
        {
            guest = there.RemoteEndPoint;
            beyond.Send(there.Buffer);
        });
        _ = Carry(beyond, back => Task.Delay(TimeSpan.FromSeconds(seconds)).ContinueWith(_ => door.Send(back.Buffer, guest)));
    }

    public ushort Port => (ushort)((IPEndPoint)door.Client.LocalEndPoint!).Port;

    public void Dispose()
    {
        door.Dispose();
        beyond.Dispose();
    }

    private static async Task Carry(UdpClient from, Action<UdpReceiveResult> on)
    {
        while (true) on(await from.ReceiveAsync());
    }
}
