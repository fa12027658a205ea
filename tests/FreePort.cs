using System.Net;
using System.Net.Sockets;

/// <summary>Finds ports for sessions between tests. Several test projects run at once, so fixed ports would collide.</summary>
internal static class FreePort
{
    /// <summary>Returns a port that no program on this machine uses.</summary>
    public static ushort Next()
    {
        using Socket probe = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        probe.Bind(new IPEndPoint(IPAddress.Any, 0));
        return (ushort)((IPEndPoint)probe.LocalEndPoint!).Port;
    }
}
