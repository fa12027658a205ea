using System.Net;
using System.Net.Sockets;
using Engine.Networking;

namespace Engine.Tests.Networking;

public sealed class LanDiscoveryTests
{
    [Fact]
    public void A_host_with_the_same_handshake_is_found_and_others_are_not()
    {
        var port = FreePort.Next();
        var host = new SceneObject("host").Add<NetworkManager>();
        host.Port = 4321;
        var (inn, seeker) = (host.Add<LanDiscovery>(), new SceneObject("seeker").Add<Neighbour>());
        (inn.Port, inn.Handshake, seeker.Port, seeker.Handshake) = (port, 77, port, 78);
        List<IPEndPoint> found = [];
        seeker.ServerFound += found.Add;
        inn.Advertise();
        using UdpClient stranger = new();
        stranger.Send([], new IPEndPoint(IPAddress.Loopback, port));
        seeker.Search();
        Session.Wait();
        Assert.Empty(found);
        seeker.Handshake = 77;
        seeker.Search();
        Session.Until(() => found.Count > 0);
        Assert.Equal(new(IPAddress.Loopback, 4321), found[0]);
        host.Owner.Destroy();
        seeker.Owner.Destroy();
        Game.Step();
    }

    /// <summary>Asks only this machine.</summary>
    private sealed class Neighbour : LanDiscovery
    {
        protected override void AskAround() => Ask(IPAddress.Loopback);
    }
}
