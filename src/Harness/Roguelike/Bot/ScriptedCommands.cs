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

    /// <summary>Strikes three light blows, one after the other.</summary>
    public IEnumerator<Wait> Combo()
    {
        return StageKit.Script((0, Light), (.35f, Light), (.85f, Light));

        void Light() => Pending.LightAttack = true;
    }

    /// <summary>Strikes a heavy blow, for which the button is held for some seconds.</summary>
    public IEnumerator<Wait> Heavy(float heldSeconds) => StageKit.Script(
        (0, () => (Pending.HeavyAttack, HeavyHeld) = (true, true)), (heldSeconds, () => HeavyHeld = false));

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
