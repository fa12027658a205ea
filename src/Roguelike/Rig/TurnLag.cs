namespace Roguelike.Rig;

/// <summary>Shows a sudden turn as a very quick one, since the body would otherwise jump from one pose to another.</summary>
internal struct TurnLag
{
    /// <summary>Degrees a second above which a turn is sudden.</summary>
    private const float SuddenRate = 1000;

    /// <summary>Seconds in which the visible body about catches up.</summary>
    private const float Ease = .03f;

    /// <summary>Most degrees by which the visible body is behind.</summary>
    private const float MaxDegrees = 40;

    private float velocity;
    private float? lastYaw;

    /// <summary>Degrees by which the visible body is still behind its real direction.</summary>
    public float Degrees { get; private set; }

    /// <param name="shown">Whether a sudden turn is shown as a quick one, which is not done for the dead.</param>
    public void Follow(float yaw, bool shown, float seconds)
    {
        if (lastYaw is { } previousYaw && seconds > 0 && shown)
        {
            var turned = Angles.Shortest(previousYaw, yaw);
            if (MathF.Abs(turned) / seconds > SuddenRate) Degrees -= turned;
        }
        lastYaw = yaw;
        Degrees = Math.Clamp(Smooth.Follow(Degrees, 0, ref velocity, Ease, seconds), -MaxDegrees, MaxDegrees);
        if (MathF.Abs(Degrees) < .01f) Degrees = velocity = 0;
    }
}
