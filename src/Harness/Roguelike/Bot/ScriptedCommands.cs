using System.Numerics;

namespace Harness.Roguelike;

/// <summary>A hero's input that other code sets.</summary>
public sealed class ScriptedCommands : IPlayerCommandSource
{
    private readonly TapHoldButton attack = new();

    /// <summary>Commands that are given once, in the next frame.</summary>
    public PlayerCommands Pending;

    public Vector2 Move { get; set; }

    public bool HeavyHeld { get; set; }

    public bool Guard { get; set; }

    /// <summary>Whether the attack button is down. A short press is a light blow, a long one a heavy blow.</summary>
    public bool AttackDown { get; set; }

    public PlayerCommands ReadCommands()
    {
        var edge = attack.Step(AttackDown, Clock.Now);
        var pendingNow = Pending;
        Pending = default;
        return pendingNow with
        {
            Move = Move,
            LightAttack = pendingNow.LightAttack || edge == TapHoldButton.Edge.Tap,
            HeavyAttack = pendingNow.HeavyAttack || edge == TapHoldButton.Edge.HoldStart,
            HeavyHeld = HeavyHeld || attack.Holding,
            Guard = Guard,
        };
    }
}
