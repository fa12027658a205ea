using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>
/// Movements of a tower's weapons during a shot. They depend only on the time since it began, so every machine shows the same.
/// </summary>
public static class ArtilleryMotion
{
    /// <summary>Seconds from the beginning of a shot until the missile leaves. The sounds of the weapons keep to all these times.</summary>
    internal const float BallistaRelease = .12f, TrebuchetRelease = .7f;

    /// <summary>Seconds from the beginning of a shot until the winding back of the ballista begins.</summary>
    internal const float WindingFrom = .32f;

    /// <summary>Number of clicks in which the ballista is wound back.</summary>
    internal const int Clicks = 12;

    /// <summary>Seconds that a trebuchet's arm swings on after the release.</summary>
    private const float FollowThrough = .2f;

    /// <summary>Degrees that the arm covers in that time.</summary>
    private const float Overshoot = 14;

    /// <summary>Returns the seconds from the beginning of a shot until the missile leaves.</summary>
    public static float ReleaseTime(ArtilleryMechanism kind) => kind == ArtilleryMechanism.Ballista ? BallistaRelease : TrebuchetRelease;

    /// <summary>Returns the seconds that a shot with its reloading is shown, for the period between two shots.</summary>
    public static float CycleTime(ArtilleryMechanism kind, float period) =>
        kind == ArtilleryMechanism.Ballista ? Math.Clamp(period, .72f, 2.4f) : Math.Clamp(period, 1.3f, 3.2f);

    /// <summary>Returns how far reloading has got, from 0 to 1.</summary>
    public static float Reload(float elapsed, float release, float cycle) => Smooth.Share(release + .2f, cycle, elapsed);

    /// <summary>Returns how far a ballista's bow is drawn, from 0 to 1. It snaps forward, and is wound back click by click.</summary>
    public static float Draw(float elapsed, float cycle)
    {
        if (elapsed < BallistaRelease) return 1 - MathF.Pow(elapsed / BallistaRelease, 3);
        var clicks = Clicks * Smooth.Share(WindingFrom, cycle, elapsed);
        var fullClicks = MathF.Floor(clicks);
        // The winch moves for 65 % of the time between two clicks, and rests for the remainder.
        return (fullClicks + Smooth.Ease((clicks - fullClicks) / .65f)) / Clicks;
    }

    /// <summary>Returns the degrees that a trebuchet's arm has swung.</summary>
    /// <param name="release">Degrees at which the stone is thrown.</param>
    public static float ArmAngle(float elapsed, float cycle, float release)
    {
        if (elapsed <= TrebuchetRelease) return elapsed / TrebuchetRelease * (elapsed / TrebuchetRelease) * release;
        var end = TrebuchetRelease + FollowThrough;
        if (elapsed <= end) return release + Overshoot * MathF.Sin((elapsed - TrebuchetRelease) / FollowThrough * MathF.PI / 2);
        return (release + Overshoot) * (1 - Smooth.Step(end, cycle, elapsed));
    }
}
