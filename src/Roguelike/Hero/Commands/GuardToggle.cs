namespace Roguelike.Hero;

/// <summary>A guard that stays up after a tap. Decides what a tap on attack does meanwhile.</summary>
public sealed class GuardToggle
{
    /// <summary>Seconds after a shove in which a tap strikes.</summary>
    private const float FollowUpWindow = .35f;

    /// <summary>Seconds after a shove from which a tap shoves again. Between the two, taps do nothing.</summary>
    private const float RepeatPushSeconds = .5f;

    private double pushedAt = double.NegativeInfinity;

    public enum Attack
    {
        Light, Push, FollowUpLight, Swallowed,
    }

    public bool On { get; set; }

    public void Tap()
    {
        On = !On;
        pushedAt = float.NegativeInfinity;
    }

    public void Clear() => On = false;

    /// <summary>
    /// Returns what a tap on attack does. With the guard up, the first one shoves; another right after it drops the guard and strikes.
    /// </summary>
    public Attack AttackTap(double now)
    {
        if (!On) return Attack.Light;
        var since = now - pushedAt;
        if (since <= FollowUpWindow)
        {
            On = false;
            return Attack.FollowUpLight;
        }
        if (since < RepeatPushSeconds) return Attack.Swallowed;
        pushedAt = now;
        return Attack.Push;
    }
}
