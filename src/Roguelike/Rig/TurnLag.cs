namespace Roguelike.Rig;

/// <summary>Shows a sudden turn as a very quick one, since the body would otherwise jump from one pose to another.</summary>
internal struct TurnLag
{
    /// <summary>Degrees a second above which a turn is sudden.</summary>
    private const float SuddenRate = 1000;

    /// <summary>Most degrees by which the visible body is behind, for each second that it takes to catch up.</summary>
    private const float MaxDegreesPerSecond = 1340;

    private float velocity;
    private float? lastYaw;

    /// <summary>Degrees by which the visible body is still behind its real direction.</summary>
    public float Degrees { get; private set; }

    /// <param name="shown">Whether a sudden turn is shown as a quick one, which is not done for the dead.</param>
    /// <param name="ease">Seconds in which the visible body about catches up.</param>
    public void Follow(float yaw, bool shown, float seconds, float ease)
    {
        if (lastYaw is { } previousYaw && seconds > 0 && shown)
        {
            var turned = Angles.Shortest(previousYaw, yaw);
            if (MathF.Abs(turned) / seconds > SuddenRate) Degrees -= turned;
        }
        lastYaw = yaw;
        var most = MaxDegreesPerSecond * ease;
        Degrees = Math.Clamp(Smooth.Follow(Degrees, 0, ref velocity, ease, seconds), -most, most);
        if (MathF.Abs(Degrees) < .01f) Degrees = velocity = 0;
    }
}
