using System.Net;
using System.Net.Sockets;

namespace Roguelike.Network;

/// <summary>Finds hosts also where the network drops broadcasts, by asking each neighbour directly.</summary>
public sealed class RoguelikeLanDiscovery : LanDiscovery
{
    /// <summary>Returns all addresses that share the first three parts of this one.</summary>
    public static IEnumerable<IPAddress> Neighbours(IPAddress address)
    {
        var parts = address.GetAddressBytes();
        for (var lastPart = 1; lastPart <= 254; lastPart++) yield return new([parts[0], parts[1], parts[2], (byte)lastPart]);
    }

    /// <summary>Also asks this machine, which a broadcast may not reach.</summary>
    protected override void BroadcastRequest()
    {
        SendRequest(ThisMachine);
        base.BroadcastRequest();
        if (OwnAddress() is not { } own) return;
        foreach (var neighbour in Neighbours(own)) SendRequest(neighbour);
    }

    /// <summary>Returns the address at which neighbours reach this machine, or null if it is in no network.</summary>
    public static IPAddress? OwnAddress()
    {
        var outbound = OutboundAddress();
        var near = NearAddresses();
        return near.Count == 0 || near.Exists(candidate => candidate.Address.Equals(outbound)) ? outbound : near[0].Address;
    }

    /// <summary>Returns the address that leads out of this machine, maybe through a tunnel. Sends nothing to find it.</summary>
    private static IPAddress? OutboundAddress()
    {
        try
        {
            using Socket probe = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            // Any address in a private network would do.
            probe.Connect("10.255.255.255", 1);
            return probe.LocalEndPoint is IPEndPoint { Address: var own } && !IPAddress.IsLoopback(own) && !own.Equals(IPAddress.Any)
                ? own
                : null;
        }
        catch (SocketException)
        {
            return null;
        }
    }
}
