using System.Net;
using System.Net.Sockets;
using Engine.Networking;

namespace Engine.Tests.Networking;

public sealed class LanDiscoveryTests
{
    [Fact]
    public void Hosts_with_the_same_handshake_are_found_also_several_on_one_machine_and_others_are_not()
    {
        var port = FreePort.Next();
        var hosts = new[] { 4321, 4322 }.Select(number => Open(port, number)).ToArray();
        var seeker = new SceneObject("seeker").Add<Neighbour>();
        (seeker.Port, seeker.Handshake) = (port, 78);
        List<IPEndPoint> found = [];
        seeker.ServerFound += found.Add;
        using UdpClient stranger = new();
        stranger.Send([], new IPEndPoint(IPAddress.Loopback, port));
        seeker.Search();
        Session.Wait();
        Assert.Empty(found);
        seeker.Handshake = 77;
        seeker.Search();
        Session.Until(() => found.Count == 2);
        Assert.Equal([new(IPAddress.Loopback, 4321), new(IPAddress.Loopback, 4322)], found.OrderBy(static one => one.Port));
        foreach (var host in hosts) host.Destroy();
        seeker.Owner.Destroy();
        Game.Step();
    }

    /// <summary>A player who searches joins the first host that answers.</summary>
    [Fact]
    public void A_full_host_answers_a_search_later_than_hosts_with_room()
    {
        var port = FreePort.Next();
        var (full, free) = (Open(port, FreePort.Next()), Open(port, 4322));
        var party = full.Get<NetworkManager>()!;
        party.MostConnections = 1;
        party.StartHost();
        var seeker = new SceneObject("seeker").Add<Neighbour>();
        (seeker.Port, seeker.Handshake) = (port, 77);
        List<int> found = [];
        seeker.ServerFound += host => found.Add(host.Port);
        seeker.Search();
        Session.Until(() => found.Count == 2);
        Assert.Equal([4322, party.Port], found);
        foreach (var made in (SceneObject[])[full, free, seeker.Owner]) made.DestroyNow();
        Game.Step();
    }

    [Fact]
    public void A_search_during_a_finished_game_finds_the_following_one()
    {
        var port = FreePort.Next();
        var host = Open<Rounds>(port, FreePort.Next()).Get<Rounds>()!;
        host.IsOver = true;
        host.StartHost();
        var seeker = new SceneObject("seeker").Add<Neighbour>();
        (seeker.Port, seeker.Handshake) = (port, 77);
        List<int> found = [];
        seeker.ServerFound += host => found.Add(host.Port);
        seeker.Search();
        var soon = Clock.RealNow + 1;
        Session.Until(() => Clock.RealNow > soon);
        Assert.Empty(found);
        host.IsOver = false;
        Session.Until(() => found.Count > 0);
        Assert.Equal([host.Port], found);
        foreach (var made in (SceneObject[])[host.Owner, seeker.Owner]) made.DestroyNow();
        Game.Step();
    }

    private static SceneObject Open(ushort port, int number) => Open<NetworkManager>(port, number);

    private static SceneObject Open<T>(ushort port, int number)
        where T : NetworkManager, new()
    {
        var host = new SceneObject("host").Add<T>();
        host.Port = (ushort)number;
        var inn = host.Add<LanDiscovery>();
        (inn.Port, inn.Handshake) = (port, 77);
        inn.Advertise();
        return host.Owner;
    }

    private sealed class Rounds : NetworkManager
    {
        public bool IsOver { get; set; }

        protected internal override bool IsOpen => !IsOver;
    }

    /// <summary>Searches only this machine.</summary>
    private sealed class Neighbour : LanDiscovery
    {
        protected override void BroadcastRequest() => SendRequest(ThisMachine);
    }
}
