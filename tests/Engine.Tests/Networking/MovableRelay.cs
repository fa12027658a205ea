using System.Net;
using System.Net.Sockets;

namespace Engine.Tests.Networking;

/// <summary>
/// Relay between a guest and a host on this machine, which can change its address. To the host, the guest then seems to have moved.
/// </summary>
internal sealed class MovableRelay : IDisposable
{
    private readonly Socket door = Open();
    private readonly IPEndPoint host;
    private readonly Task work;
    private Socket way = Open();
    private volatile bool ends;

    public MovableRelay(ushort port)
    {
        host = new(IPAddress.Loopback, port);
        work = Task.Run(Carry);
    }

    public ushort Port => (ushort)((IPEndPoint)door.LocalEndPoint!).Port;

    /// <summary>Changes the address. Packets on their way to the old one are lost.</summary>
    public void Move() => Interlocked.Exchange(ref way, Open()).Dispose();

    public void Dispose()
    {
        ends = true;
        work.Wait();
        door.Dispose();
        way.Dispose();
    }

    private static Socket Open()
    {
        Socket made = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        made.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return made;
    }

    private void Carry()
    {
        var packet = new byte[2048];
        EndPoint guest = new IPEndPoint(IPAddress.Any, 0);
        while (!ends)
        {
            var now = way;
            try
            {
                if (door.Poll(500, SelectMode.SelectRead)) now.SendTo(packet.AsSpan(0, door.ReceiveFrom(packet, ref guest)), host);
                while (now.Poll(0, SelectMode.SelectRead)) door.SendTo(packet.AsSpan(0, now.Receive(packet)), guest);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // The address is just being changed.
            }
        }
    }
}
