using System.Net;
using System.Net.Sockets;

/// <summary>Ports for sessions between tests, of which several projects run at once.</summary>
internal static class FreePort
{
    /// <summary>One that nobody on this machine uses.</summary>
    public static ushort Next()
    {
        using Socket probe = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        probe.Bind(new IPEndPoint(IPAddress.Any, 0));
        return (ushort)((IPEndPoint)probe.LocalEndPoint!).Port;
    }
}
