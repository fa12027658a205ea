namespace Roguelike.Rig;

/// <summary>
/// Calculates steps: how fast they follow each other, how far the body leans forward, and whether the legs run backwards under an
/// aiming body.
/// </summary>
public static class Gait
{
    private const float ShotLegsHysteresis = 20;

    public static float StepsPerSecond(float rate, float cycleSeconds) => MathF.Abs(rate) * 2 / MathF.Max(cycleSeconds, .01f);

    public static float MaxRate(float stepsPerSecond, float cycleSeconds) => stepsPerSecond * cycleSeconds * .5f;

    public static float Lean(float speed) => 9 * MathF.Sqrt(Math.Clamp(speed / 6.5f, 0, 1));

    /// <summary>
    /// Returns the direction of the legs, relative to the stance, for a body that moves this way. They change between forwards and
    /// backwards only when that is clearly better.
    /// </summary>
    public static float ShotLegs(float moveAngle, float stanceYaw, ref bool back)
    {
        float forwards = Angles.Shortest(stanceYaw, moveAngle), backwards = Angles.Shortest(stanceYaw, moveAngle + 180);
        var (current, other) = back ? (backwards, forwards) : (forwards, backwards);
        if (MathF.Abs(other) + ShotLegsHysteresis >= MathF.Abs(current)) return current;
        back = !back;
        return other;
    }
}
