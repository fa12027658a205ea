namespace Roguelike.Hero;

/// <summary>Commands to a hero for one frame, from whatever source.</summary>
public record struct PlayerCommands
{
    /// <summary>Direction relative to the view: X to the right, Y ahead.</summary>
    public Vector2 Move;
    public bool LightAttack;
    public bool HeavyAttack;

    /// <summary>Whether the button for a heavy attack is still down.</summary>
    public bool HeavyHeld;

    public bool Dodge;
    public bool Guard;

    /// <summary>A bit for each slot of the ability bar.</summary>
    public byte AbilityPresses;

    /// <summary>Degrees by which the view turns; <see cref="CameraPitchDelta"/> those by which it tilts down.</summary>
    public float CameraYawDelta;
    public float CameraPitchDelta;
    public bool ToggleLockOn;
    public bool CycleTarget;

    public void PressAbility(int slot) => AbilityPresses |= (byte)(1 << slot);

    public readonly bool AbilityPressed(int slot) => (AbilityPresses & 1 << slot) != 0;
}
