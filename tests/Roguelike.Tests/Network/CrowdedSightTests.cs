using Engine;
using Engine.Audio;
using Engine.Networking;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

public sealed class CrowdedSightTests
{
    /// <summary>A host may send anything, as often as the connection allows.</summary>
    [Fact]
    public void Lasting_ground_effects_from_a_host_are_limited()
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

        void Flood<T>(string what, T message)
        {
            // Effects shown in the last second count towards the limit as well.
            Valley.Pass(90);
            var before = Game.Scene.Roots.Length;
            host.Tell(Often(message, 360, inAFrame: 18), static () => { });
            var shown = Game.Scene.Roots.Length - before;
            Assert.True(shown is > 0 and < 150, $"{shown} things of {what}");
        }
    }

    /// <summary>The most that a run can have are four bowmen who shoot at a whole crowd at once.</summary>
    [Theory]
    [InlineData(80, 2, 80, 80)]
    [InlineData(2000, 100, 1, 400)]
    public void Each_arrow_of_a_fight_is_seen_but_not_each_of_a_flood(int told, int inAFrame, int least, int most)
    {
        const byte untargeted = 4;
        using Valley valley = new();
        using FarHost host = new();
        Valley.Pass(90);
        HashSet<Arrow> seen = [];
        host.Tell(
            Often(new CoopFx.FxMessage(CoopFx.Kind.Arrow, new(3, 1.4f, 3), 90, untargeted), told, inAFrame),
            () => seen.UnionWith(Find.All<Arrow>()));
        Assert.InRange(seen.Count, least, most);
    }

    /// <summary>All that the host has told meanwhile arrives at once after a standstill.</summary>
    [Fact]
    public void A_guest_who_stood_still_learns_of_fires_warnings_and_the_end_of_a_boss_wave()
    {
        const string drums = "warDrumsLoop";
        using Valley valley = new();
        using FarHost host = new();
        JuiceKit.Clips[drums] = [new(drums, new float[1000])];
        JuiceKit.StartWarBed();
        Valley.Pass(90);
        host.Tell(
            [
                .. Often(new CoopFx.FxMessage(CoopFx.Kind.Hit, new(3, 1, 3), 5, 0), 100, inAFrame: 100),
                FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.FirePool, new(6, 0, 0), 2, 10)),
                FarMachine.Heard.Of(new CoopFx.DangerMessage(Danger.Ring(new(3, 0, 3), 4, 5), 0)),
                FarMachine.Heard.Of(new CoopFx.FxMessage(CoopFx.Kind.WaveCleared, default, 5, 0)),
            ], static () => { });
        Valley.Pass(2);
        Assert.Single(HazardPatch.Active);
        Assert.Single(Find.All<DangerMarkerPulse>());
        Assert.DoesNotContain(Find.All<AudioSource>(), static source => source.Clip?.Name == drums);
    }

    [Fact]
    public void A_guest_who_stood_still_isnt_warned_of_blows_that_have_landed()
    {
        using Valley valley = new();
        using FarHost host = new();
        var blows = Enumerable.Range(0, 3).Select(static i => Danger.Ring(new(5 * i, 0, 3), 4, 5));
        host.Tell(
            [
                .. Often(new CoopFx.FxMessage(CoopFx.Kind.Hit, new(3, 1, 3), 5, 0), 100, inAFrame: 100),
                .. blows.SelectMany(static blow => new[] { blow, blow.Over() }).Select(static told => FarMachine.Heard.Of(new CoopFx.DangerMessage(told, 0))),
            ], static () => { });
        Valley.Pass(2);
        Assert.Empty(Find.All<DangerMarkerPulse>());
    }

    private static FarMachine.Heard[] Often<T>(T message, int times, int inAFrame)
    {
        var heard = FarMachine.Heard.Of(message);
        return [.. Enumerable.Range(0, times).Select(i => heard with { Frame = i / inAFrame })];
    }
}
