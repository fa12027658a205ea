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

    /// <summary>
    /// Forgets what is pressed, but not how far the player has turned his view: he has turned it on his own screen, and his stick must go
    /// on pointing where he looks.
    /// </summary>
    public void Clear() => (pending, guardSince) = (OnlyView(pending), false);

    /// <summary>What counts of a record while the hero can't act.</summary>
    public static PlayerCommands OnlyView(in PlayerCommands record) =>
        new() { CameraYawDelta = record.CameraYawDelta, CameraPitchDelta = record.CameraPitchDelta };
}
