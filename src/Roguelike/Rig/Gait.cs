namespace Roguelike.Rig;

/// <summary>
/// Calculates steps: how fast they follow each other, how far the body leans forward, and whether the legs run backwards under an
/// aiming body.
/// </summary>
public static class Gait
{
    /// <summary>Degrees by which the other way must be better before the legs change to it.</summary>
    private const float ShotLegsHysteresis = 20;

    /// <summary>Returns the steps per second of a clip whose cycle has two steps.</summary>
    /// <param name="rate">Factor for the clip's own speed. It is negative if the clip runs backwards.</param>
    public static float StepsPerSecond(float rate, float cycleSeconds) => MathF.Abs(rate) * 2 / MathF.Max(cycleSeconds, .01f);

    /// <summary>Returns the rate at which a clip's steps follow each other this fast.</summary>
    public static float MaxRate(float stepsPerSecond, float cycleSeconds) => stepsPerSecond * cycleSeconds * .5f;

    /// <summary>Returns by how many degrees a body leans forward at a speed.</summary>
    public static float Lean(float speed) => 9 * MathF.Sqrt(Math.Clamp(speed / 6.5f, 0, 1));

    /// <summary>
    /// Returns the direction of the legs, relative to the stance, for a body that moves this way. They change between forwards and
    /// backwards only when that is clearly better.
    /// </summary>
    public static float ShotLegs(float moveAngle, float stanceYaw, ref bool runsBackwards)
    {
        float forwards = Angles.Shortest(stanceYaw, moveAngle), backwards = Angles.Shortest(stanceYaw, moveAngle + 180);
        var (current, other) = runsBackwards ? (backwards, forwards) : (forwards, backwards);
        if (MathF.Abs(other) + ShotLegsHysteresis >= MathF.Abs(current)) return current;
        runsBackwards = !runsBackwards;
        return other;
    }
}
