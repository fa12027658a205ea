using Engine;
using Engine.Networking;
using Roguelike.Feel;
using Roguelike.Network;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

public sealed class CrowdedSightTests
{
    /// <summary>A host can say anything, as often as the line carries it.</summary>
    [Fact]
    public void What_stays_on_the_ground_never_fills_a_guests_machine()
    {
        using Valley valley = new();
        using FarHost host = new();
        foreach (var (kind, value) in new[]
                 {
                     (CoopFx.Kind.FireRing, 14), (CoopFx.Kind.FirePool, 2), (CoopFx.Kind.Embers, 2), (CoopFx.Kind.OathCircle, 12f),
                     (CoopFx.Kind.StoneWall, 13),
                 })
            Flood($"{kind}", new CoopFx.FxMessage(kind, new(3, 0, 3), value, 200));
        Flood("Danger", new CoopFx.DangerMessage(Danger.Ring(new(3, 0, 3), 4, 60), 0));
        RoguelikeNetworkManager.StopSession();

        void Flood<T>(string what, T message)
        {
            // What was shown in the last second counts as well.
            Valley.Pass(90);
            var before = Game.Scene.Roots.Length;
            WireWriter to = new();
            Connection.Pack(to, message);
            var packed = to.Written.ToArray();
            host.Tell([.. Enumerable.Range(0, 360).Select(i => new FarMachine.Heard(i / 18, packed))], static () => { });
            var shown = Game.Scene.Roots.Length - before;
            Assert.True(shown is > 0 and < 150, $"{shown} things of {what}");
        }
    }
}
