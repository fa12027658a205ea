using Engine;
using Engine.Networking;
using LiteNetLib;
using Roguelike.Network;

namespace Roguelike.Tests.Network;

/// <summary>A guest's end of a link without a game behind it. It says what a test lets it say.</summary>
internal sealed class FarMachine : IDisposable
{
    private readonly LiteNetManager link;
    private readonly LiteNetPeer host;

    public FarMachine()
    {
        EventBasedLiteNetListener events = new();
        link = new(events) { AutoRecycle = true };
        link.Start();
        var before = Heroes().ToHashSet();
        host = link.Connect("127.0.0.1", RoguelikeNetworkManager.Ready.Port, RoguelikeNetworkManager.Ready.Key)!;
        Until(() => host.ConnectionState == ConnectionState.Connected);
        Say(default(HelloMessage));
        Until(() => Heroes().Any(hero => !before.Contains(hero)));
        Hero = Heroes().Single(hero => !before.Contains(hero));
    }

    public HeroNetwork Hero { get; }

    public void Say<T>(T message)
    {
        WireWriter to = new();
        Connection.Pack(to, message);
        host.Send(to.Written, DeliveryMethod.ReliableOrdered);
    }

    /// <summary>Leaves, and waits until the host has noticed.</summary>
    public void Dispose()
    {
        link.Stop();
        Until(() => Hero == null);
    }

    private static HeroNetwork[] Heroes() => Find.All<HeroNetwork>();

    private void Until(Func<bool> done)
    {
        for (var i = 0; i < 2000 && !done(); i++)
        {
            link.PollEvents();
            Game.Step();
            Thread.Sleep(1);
        }
        Assert.True(done());
    }
}
