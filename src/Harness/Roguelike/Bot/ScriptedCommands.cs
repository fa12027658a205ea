using System.Numerics;

namespace Harness.Roguelike;

/// <summary>A hero's input that other code writes into.</summary>
public sealed class ScriptedCommands : IPlayerCommandSource
{
    private readonly TapHoldButton attack = new();

    /// <summary>Given once, with the next frame's commands.</summary>
    public PlayerCommands Pending;

    public Vector2 Move { get; set; }

    public bool HeavyHeld { get; set; }

    public bool Guard { get; set; }

    /// <summary>The attack button is down: a short press is a light blow, a long one a heavy.</summary>
    public bool AttackDown { get; set; }

    public PlayerCommands ReadCommands()
    {
        var edge = attack.Step(AttackDown, Clock.Now);
        var once = Pending;
        Pending = default;
        return once with
        {
            Move = Move,
            LightAttack = once.LightAttack || edge == TapHoldButton.Edge.Tap,
            HeavyAttack = once.HeavyAttack || edge == TapHoldButton.Edge.HoldStart,
            HeavyHeld = HeavyHeld || attack.Holding,
            Guard = Guard,
        };
    }
}
