namespace Roguelike.Rig;

/// <summary>Shows a sudden turn as a very quick one, since the body would otherwise jump from one pose to another.</summary>
internal struct TurnLag
{
    /// <summary>Degrees a second above which a turn is sudden, seconds in which the body catches up, and degrees that it may be behind.</summary>
    private const float SuddenRate = 1000, Ease = .03f, MaxDegrees = 40;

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
