using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Application.Match.Remote;
using Application.Match.Worker;
using Battlefield.Network;
using Domain.Match.Session;
using Engine;
using SharedKernel.Identifiers;
using static Battlefield.Tests.Frames;

namespace Battlefield.Tests.Network;

public sealed class ChallengeDiscoveryTests : IDisposable
{
    private readonly ChallengeDiscovery inn;

    public ChallengeDiscoveryTests()
    {
        _ = new Field();
        inn = new SceneObject("Inn").Add<ChallengeDiscovery>();
        inn.Port = FreePort.Next();
        inn.Matches = static _ => [Match(0), Match(1)];
        inn.Advertise();
    }

    public void Dispose()
    {
        inn.Owner.Destroy();
        Game.Step();
    }

    [Fact]
    public void A_search_finds_every_match_with_its_current_state()
    {
        List<WorkerAnswer> heard = [];
        var seeker = new SceneObject("Seeker").Add<ChallengeDiscovery>();
        seeker.Port = inn.Port;
        seeker.Found += (match, at) =>
        {
            // Players connect to this address.
            Assert.NotEqual(IPAddress.Any, at.Address);
            heard.Add(match);
        };
        seeker.Search();
        Until(() => heard.Count >= 2);
        seeker.Owner.Destroy();
        Assert.Equal([Match(0), Match(1)], heard.Distinct().OrderBy(static match => match.Slot));
    }

    [Fact]
    public void A_broker_out_of_reach_of_broadcasts_is_asked_by_name()
    {
        using UdpClient broker = new(new IPEndPoint(IPAddress.Loopback, FreePort.Next()));
        var seeker = new SceneObject("Seeker").Add<ChallengeDiscovery>();
        seeker.Port = (ushort)((IPEndPoint)broker.Client.LocalEndPoint!).Port;
        ChallengeDiscovery.Broker = "localhost";
        try
        {
            seeker.Search();
            Until(() => broker.Available > 0);
        }
        finally
        {
            ChallengeDiscovery.Broker = "";
            seeker.Owner.Destroy();
        }
    }

    [Theory]
    [InlineData(MatchAdmission.Version, true)]
    [InlineData(MatchAdmission.Version - 1, false)]
    public void An_unverified_sender_gets_no_more_bytes_than_he_has_sent(int version, bool isAnswered)
    {
        byte[] question = [.. new byte[16], (byte)(version * 2), 0, 1, 0];
        BinaryPrimitives.WriteInt64LittleEndian(question, inn.Handshake);
        using UdpClient stranger = new(new IPEndPoint(IPAddress.Loopback, 0));
        for (var i = 0; i < 20; i++) stranger.Send(question, new IPEndPoint(IPAddress.Loopback, inn.Port));
        for (var i = 0; i < 50; i++) Step();
        Assert.Equal(isAnswered, stranger.Available > 0);
        while (stranger.Available > 0)
        {
            IPEndPoint? from = null;
            Assert.True(stranger.Receive(ref from).Length <= question.Length);
        }
    }

    private static WorkerAnswer Match(int slot) => new(
        new(new(7 + slot), "Schlägt mich, wer kann", "Ида", MatchWorkerState.OpenChallenge, MatchSessionPhase.WaitingForPlayers, 1, 1, 2, -1),
        "PvPArena", new(new(7 + slot), PlayerId.Parse("ida"), MatchSessionId.Parse(new string('a', 32)), "ticket"),
        7777, 47777, "", slot, 2, MatchWorkerState.Idle);
}
