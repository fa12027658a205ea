using System.Net;
using System.Net.Sockets;

/// <summary>Finds ports for sessions between tests. Several test projects run at once, so fixed ports would collide.</summary>
internal static class FreePort
{
    /// <summary>
    /// Returns a port that no program on this machine uses. Systems give higher ones to any socket without a port of its own, so one of
    /// those could be taken before the test opens it.
    /// </summary>
    public static ushort Next()
    {
        while (true)
        {
            var port = (ushort)Random.Shared.Next(10000, 32000);
            try
            {
                using Socket probe = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
                probe.Bind(new IPEndPoint(IPAddress.Any, port));
                return port;
            }
            catch (SocketException)
            {
                // Another program uses it.
            }
        }
    }
}
