namespace Battlefield.Hud;

/// <summary>The cross of a pad, which leads from button to button as arrows and sticks do.</summary>
public struct PadCross
{
    private const float Pushed = .5f;

    private bool wasPushed;

    /// <summary>To be asked every frame: where it was pushed just now, and nowhere while it stays so.</summary>
    public Vector2 Step()
    {
        var cross = GamepadMap.DPad;
        var isNew = !wasPushed;
        wasPushed = cross.Length() > Pushed;
        return !wasPushed || !isNew ? default
            : MathF.Abs(cross.X) > MathF.Abs(cross.Y) ? new(MathF.Sign(cross.X), 0) : new(0, MathF.Sign(cross.Y));
    }
}
