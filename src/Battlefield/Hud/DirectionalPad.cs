namespace Battlefield.Hud;

/// <summary>The cross (D-pad) of a gamepad, which moves the focus from button to button.</summary>
public struct DirectionalPad
{
    private const float Pushed = .5f;

    private bool wasPushed;

    /// <summary>
    /// Returns the direction in which the cross was just pushed, and zero while it is held or released. Must be called every frame.
    /// </summary>
    public Vector2 Step()
    {
        var cross = GamepadMap.DPad;
        var isNew = !wasPushed;
        wasPushed = cross.Length() > Pushed;
        return !wasPushed || !isNew ? default
            : MathF.Abs(cross.X) > MathF.Abs(cross.Y) ? new(MathF.Sign(cross.X), 0) : new(0, MathF.Sign(cross.Y));
    }
}
