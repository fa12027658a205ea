using System.Numerics;

namespace Engine.Numerics;

/// <summary>Moves values gradually towards others. The caller passes the seconds, so that game time and real time stay apart.</summary>
public static class Smooth
{
    /// <summary>Returns the value at a share of the way, which is kept between 0 and 1.</summary>
    public static float Mix(float from, float to, float share) => from + (to - from) * Math.Clamp(share, 0, 1);

    /// <summary>Returns how far a value is on the way between two others, kept between 0 and 1.</summary>
    public static float Share(float from, float to, float value) =>
        from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    /// <summary>Turns a share of the way into one that sets off and arrives gently.</summary>
    public static float Ease(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>Returns 0 at one value, 1 at another, and changes gently between them; works downhill too.</summary>
    public static float Step(float from, float to, float value) => Ease(Share(from, to, value));

    /// <summary>Moves to the goal by no more than the step, and lands on it exactly.</summary>
    public static float Toward(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    /// <summary>Whether two numbers are the same but for rounding.</summary>
    public static bool Near(float a, float b) =>
        a == b || MathF.Abs(a - b) < 1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b));

    /// <summary>
    /// Follows a goal as a critically damped spring does: quickly, without swinging past it. Stays about the smoothing time behind a
    /// moving goal, and is never faster than the top speed.
    /// </summary>
    /// <param name="velocity">State of the follower, kept from call to call.</param>
    public static Vector3 Follow(
        Vector3 from, Vector3 to, ref Vector3 velocity, float smoothingTime, float seconds,
        float topSpeed = float.PositiveInfinity)
    {
        if (seconds <= 0) return from;
        var stiffness = 2 / MathF.Max(smoothingTime, 1e-4f);
        var behind = (from - to).ClampLength(topSpeed * MathF.Max(smoothingTime, 1e-4f));
        var goal = from - behind;
        var push = velocity + behind * stiffness;
        var fading = MathF.Exp(-stiffness * seconds);
        var place = goal + (behind + push * seconds) * fading;
        velocity = (velocity - push * (stiffness * seconds)) * fading;
        if (Vector3.Dot(to - from, place - to) <= 0) return place;
        velocity = Vector3.Zero;
        return to;
    }

    public static float Follow(
        float from, float to, ref float velocity, float smoothingTime, float seconds, float topSpeed = float.PositiveInfinity)
    {
        Vector3 speed = new(velocity, 0, 0);
        var place = Follow(new Vector3(from, 0, 0), new(to, 0, 0), ref speed, smoothingTime, seconds, topSpeed);
        velocity = speed.X;
        return place.X;
    }

    /// <summary>Follows an angle in degrees, the shortest way round.</summary>
    public static float FollowAngle(
        float from, float to, ref float velocity, float smoothingTime, float seconds, float topSpeed = float.PositiveInfinity) =>
        Follow(from, from + Angles.Shortest(from, to), ref velocity, smoothingTime, seconds, topSpeed);
}
