using Engine;
using Engine.Networking;
using LiteNetLib;
using Roguelike.Network;

namespace Roguelike.Tests.Network;

/// <summary>The guest's end of a connection, without a game behind it.</summary>
internal sealed class FarMachine : IDisposable
{
    private readonly LiteNetManager link;
    private readonly List<Heard>? tape;

    /// <param name="tape">Records every message that the guest is sent, with the frame in which the host sends it.</param>
    public FarMachine(List<Heard>? tape = null)
    {
        this.tape = tape;
        Connection.MessagePassed += Keep;
        EventBasedLiteNetListener events = new();
        link = new(events) { AutoRecycle = true };
        events.NetworkReceiveEvent += static (host, data, _) => Answer(host, new(data.GetRemainingBytes()));
        link.Start();
        var before = Heroes().ToHashSet();
        link.Connect("127.0.0.1", RoguelikeNetworkManager.Ready.Port, RoguelikeNetworkManager.Ready.Key);
        Until(() => Heroes().Any(hero => !before.Contains(hero)));
        Hero = Heroes().Single(hero => !before.Contains(hero));
    }

    public HeroNetwork Hero { get; }

    /// <summary>Breaks the connection without a word, as when a cable is pulled.</summary>
    public void Vanish() => link.Stop(false);

    /// <summary>Leaves, and waits until the host has noticed.</summary>
    public void Dispose()
    {
        Connection.MessagePassed -= Keep;
        link.Stop();
        Until(() => Hero == null);
    }

    public void Until(Func<bool> done)
    {
        for (var i = 0; i < 20_000 && !done(); i++)
        {
            link.PollEvents();
            Game.Step();
            Thread.Sleep(1);
        }
        Assert.True(done());
    }

    public void Poll() => link.PollEvents();

    public void Say<T>(T message) => link.FirstPeer.Send(Heard.Of(message).Packed, DeliveryMethod.ReliableOrdered);

    public void Pass(int frames)
    {
        for (; frames > 0; frames--)
        {
            Poll();
            Game.Step();
            Thread.Sleep(1);
        }
    }

    private static HeroNetwork[] Heroes() => Find.All<HeroNetwork>();

    /// <summary>Answers the host's question on joining. All other messages are meant for a real game.</summary>
    private static void Answer(LiteNetPeer host, WireReader from)
    {
        if ((ushort)(from.Byte() | from.Byte() << 8) != Codecs.Mark<ChallengeMessage>.Value) return;
        WireWriter to = new();
        Connection.Pack(to, new HelloMessage(from.Long()));
        host.Send(to.Written, DeliveryMethod.ReliableOrdered);
    }

    private void Keep(PassingMessage said)
    {
        if (!said.IsIncoming) tape?.Add(new(Clock.Frame, said.Packed.ToArray()));
    }

    public readonly record struct Heard(int Frame, byte[] Packed)
    {
        public static Heard Of<T>(T message)
        {
            WireWriter to = new();
            Connection.Pack(to, message);
            return new(0, to.Written.ToArray());
        }
    }
}
