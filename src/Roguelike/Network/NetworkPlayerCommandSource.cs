namespace Roguelike.Network;

/// <summary>
/// What a far player has pressed since the host last looked. Records come in when the network brings them; no press is lost
/// when several come at once, and none counts twice.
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

    public void Clear() => pending = default;
}
