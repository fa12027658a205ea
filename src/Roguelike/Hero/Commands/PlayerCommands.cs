namespace Roguelike.Hero;

/// <summary>Commands to a hero for one frame, from whatever source.</summary>
public record struct PlayerCommands
{
    public Vector2 Move;
    public bool LightAttack;
    public bool HeavyAttack;
    public bool HeavyHeld;
    public bool Dodge;
    public bool Guard;
    public byte AbilityPresses;
    public float CameraYawDelta;
    public float CameraPitchDelta;
    public bool ToggleLockOn;
    public bool CycleTarget;

    public void PressAbility(int slot) => AbilityPresses |= (byte)(1 << slot);

    public readonly bool AbilityPressed(int slot) => (AbilityPresses & 1 << slot) != 0;
}
