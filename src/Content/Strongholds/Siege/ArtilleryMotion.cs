using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>
/// Movements of a tower's weapons during a shot. They depend only on the time since it began, so every machine shows the same.
/// </summary>
public static class ArtilleryMotion
{
    private const float Snap = .12f, Swing = .7f, FollowThrough = .2f, Overshoot = 14;
    private const int Clicks = 12;

    public static float ReleaseTime(ArtilleryMechanism kind) => kind == ArtilleryMechanism.Ballista ? Snap : Swing;

    public static float CycleTime(ArtilleryMechanism kind, float period) =>
        kind == ArtilleryMechanism.Ballista ? Math.Clamp(period, .72f, 2.4f) : Math.Clamp(period, 1.3f, 3.2f);

    /// <summary>Returns how far reloading has got, from 0 to 1.</summary>
    public static float Reload(float elapsed, float release, float cycle) => Smooth.Share(release + .2f, cycle, elapsed);

    /// <summary>Returns how far a ballista's bow is drawn, from 0 to 1. It snaps forward, and is wound back click by click.</summary>
    public static float Draw(float elapsed, float cycle)
    {
        if (elapsed < Snap) return 1 - MathF.Pow(elapsed / Snap, 3);
        var clicks = Clicks * Smooth.Share(.32f, cycle, elapsed);
        var fullClicks = MathF.Floor(clicks);
        return (fullClicks + Smooth.Ease((clicks - fullClicks) / .65f)) / Clicks;
    }

    /// <summary>Returns the degrees that a trebuchet's arm has swung.</summary>
    public static float ArmAngle(float elapsed, float cycle, float release)
    {
        if (elapsed <= Swing) return elapsed / Swing * (elapsed / Swing) * release;
        var end = Swing + FollowThrough;
        if (elapsed <= end) return release + Overshoot * MathF.Sin((elapsed - Swing) / FollowThrough * MathF.PI / 2);
        return (release + Overshoot) * (1 - Smooth.Step(end, cycle, elapsed));
    }
}
