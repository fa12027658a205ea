using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Networking;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Rig;

namespace Roguelike.Tests.Network;

public sealed class MessageTests
{
    /// <summary>No two parts of a message here are equal, so one that is read in the place of another is noticed.</summary>
    [Fact]
    public void Messages_between_machines_are_read_as_they_were_written()
    {
        PlayerCommands pressed = new()
        {
            Move = new(.25f, -.5f), HeavyAttack = true, Dodge = true, AbilityPresses = 5, CameraYawDelta = 12, CameraPitchDelta = -3,
            CycleTarget = true,
        };
        Travels(typeof(HeroNetwork), pressed);
        Travels(typeof(HeroNetwork), new PlayerCommands { LightAttack = true, HeavyHeld = true, Guard = true, ToggleLockOn = true });
        Travels(typeof(HeroNetwork), new HeroNetwork.AbilitySlotState("Whirlwind", 3, 8, 100));
        Travels(typeof(HeroNetwork), new HeroNetwork.DeedNews("three_ulmars", 2, 1));
        Travels(typeof(CoopFx), new CoopFx.FxMessage(CoopFx.Kind.Hit, new(1, 2, 3), 4.5f, 6, 7));
        Travels(typeof(CoopFx), new CoopFx.DangerMessage(Danger.Sweep(new(1, 2, 3), new(0, 0, 1), 4, 50, 6), 7, 8));
        Travels(typeof(CoopFx), new CoopFx.ShoutMessage(new(1, 2, 3), "Parry!", new(.1f, .2f, .3f)));
        Travels(typeof(CoopFx), new CoopFx.RunMessage(7, 2, new(5, 6, new(3, 1), RouteNode.Boss, new(1, 2, 3), 90), [1, 2]));
        Travels(typeof(CoopBoons), new CoopBoons.OfferMessage(7, ["A", "B"], ["what A does", "what B does"], [1, 2]));
        Travels(typeof(NetworkRigWire), new RigAnimator.Cue(RigAnimator.CueKind.Windup, RigAnimator.Action.Throw, 1, 2, true, new(1, 2, 3)));
        Travels(typeof(NetworkRigWire), new RigAnimator.Cue(RigAnimator.CueKind.Windup));
        Travels(typeof(NetworkSerpentWire), new SarmakMoves.Cue("bite", true, 120, 7, 8));
    }

    /// <summary>A guest with an older version would see other roads than his host, and plain thralls in place of new foes.</summary>
    [Fact]
    public void A_new_class_foe_or_place_needs_a_new_protocol() => Assert.True(
        (Enum.GetValues<HeroClass>().Length, FoeKind.All.Count, Enum.GetValues<RouteNode>().Length) == (4, 11, 5),
        "Machines with other versions don't know what is new, so raise RoguelikeNetworkManager.Protocol, and then the numbers here.");

    /// <param name="wire">The class that registers how the message is written and read.</param>
    private static void Travels<T>(Type wire, T message)
    {
        RuntimeHelpers.RunClassConstructor(wire.TypeHandle);
        WireWriter to = new();
        Codecs.Of<T>().Write(to, message);
        WireReader from = new(to.Written.ToArray());
        Assert.Equivalent(message, Codecs.Of<T>().Read(from), strict: true);
        from.End();
    }
}
