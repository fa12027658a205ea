using System.Net;
using System.Net.Sockets;

namespace Engine.Networking;

public static class Ports
{
    /// <summary>Whether no program on this machine listens there.</summary>
    public static bool IsFree(int port)
    {
        using Socket probe = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ExclusiveAddressUse = true };
        try
        {
            probe.Bind(new IPEndPoint(IPAddress.Any, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
