using Engine;
using Engine.Networking;
using LiteNetLib;
using Roguelike.Network;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

/// <summary>The host's end of a connection, without a game behind it. It repeats to a guest here what another guest was told.</summary>
internal sealed class FarHost : IDisposable
{
    private readonly LiteNetManager link;
    private readonly BadLine? way;
    private LiteNetPeer? guest;
    private int arrived;

    /// <param name="away">Seconds that a packet and its answer take together.</param>
    public FarHost(float away = 0)
    {
        EventBasedLiteNetListener events = new();
        link = new(events) { AutoRecycle = true, UpdateTime = 1 };
        events.ConnectionRequestEvent += static asking => asking.Accept();
        events.PeerConnectedEvent += peer => guest = peer;
        Connection.MessagePassed += Count;
        var port = FreePort.Next();
        link.Start(port);
        if (away > 0) way = new() { RoundTrip = away };
        RoguelikeNetworkManager.Ready.Port = way?.LeadTo(port) ?? port;
        Valley.Run.StartCoop(host: false, "127.0.0.1");
        for (var i = 0; i < 2000 && (guest is null || RoguelikeNetworkManager.Ready.Client?.Connection is null); i++) Pass();
    }

    /// <summary>Sends the messages of each frame at once, and looks at what the guest shows when they have arrived.</summary>
    /// <param name="pace">Frames that pass here for each of the host's; above 1 the host's machine is a slow one.</param>
    public void Tell(IReadOnlyList<FarMachine.Heard> tape, Action look, int pace = 1)
    {
        var told = arrived = 0;
        for (var frame = tape[0].Frame; told < tape.Count; frame++)
        {
            for (; told < tape.Count && tape[told].Frame <= frame; told++) guest!.Send(tape[told].Packed, DeliveryMethod.ReliableOrdered);
            if (way is null) AwaitArrival(told);
            for (var passed = 0; passed < pace || arrived < told && passed < 1000; passed++)
            {
                Pass();
                look();
            }
        }
    }

    /// <summary>Whether nothing gets through for now.</summary>
    public bool IsCutOff
    {
        set => way!.Loss = value ? 1 : 0;
    }

    /// <summary>Breaks the connection without telling either side why.</summary>
    public void Hush() => way!.Dispose();

    public void Dispose()
    {
        Connection.MessagePassed -= Count;
        link.Stop();
        way?.Dispose();
    }

    /// <summary>Waits for packets that need longer on a busy machine. Hardly any time passes for the guest meanwhile.</summary>
    private void AwaitArrival(int told)
    {
        var usual = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = .0001f;
        for (var waited = 0; arrived < told && waited < 1000; waited++)
        {
            Thread.Sleep(Math.Min(waited, 20));
            Pass();
        }
        Clock.FixedFrameSeconds = usual;
        Assert.True(arrived >= told, "The guest no longer hears his host.");
    }

    private void Count(PassingMessage message)
    {
        if (message.IsIncoming) arrived++;
    }

    private void Pass()
    {
        link.PollEvents();
        Thread.Sleep(1);
        Game.Step();
    }
}
