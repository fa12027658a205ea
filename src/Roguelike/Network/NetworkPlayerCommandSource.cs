namespace Roguelike.Network;

/// <summary>
/// Collects a guest's input until the host reads it. Several records may arrive in between: no press is lost, and none counts twice.
/// </summary>
public sealed class NetworkPlayerCommandSource : IPlayerCommandSource
{
    private PlayerCommands pending;
    private bool guardSince;

    public void Push(in PlayerCommands record)
    {
        guardSince |= record.Guard;
        var next = record;
        next.CameraYawDelta += pending.CameraYawDelta;
        next.CameraPitchDelta += pending.CameraPitchDelta;
        next.LightAttack |= pending.LightAttack;
        next.HeavyAttack |= pending.HeavyAttack;
        next.Dodge |= pending.Dodge;
        next.ToggleLockOn |= pending.ToggleLockOn;
        next.CycleTarget |= pending.CycleTarget;
        next.AbilityPresses |= pending.AbilityPresses;
        pending = next;
    }

    public PlayerCommands ReadCommands()
    {
        var read = pending;
        read.Guard |= guardSince;
        guardSince = false;
        pending = new() { Move = pending.Move, HeavyHeld = pending.HeavyHeld, Guard = pending.Guard };
        return read;
    }

    /// <summary>
    /// Forgets the pressed keys, but not how far the player has turned his view. He has turned it on his own screen, and his stick must
    /// still point where he looks.
    /// </summary>
    public void Clear() => (pending, guardSince) = (OnlyView(pending), false);

    /// <summary>Forgets how far the player has turned his view, since it has been turned elsewhere.</summary>
    public void ForgetTurns() => pending.CameraYawDelta = 0;

    /// <summary>Returns the part of a record that counts while the hero can't act.</summary>
    public static PlayerCommands OnlyView(in PlayerCommands record) =>
        new() { CameraYawDelta = record.CameraYawDelta, CameraPitchDelta = record.CameraPitchDelta };
}
