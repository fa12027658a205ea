using System.Numerics;
using Engine;
using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>Movements of a cannon cart and its crew.</summary>
public static class CannonCartMotion
{
    /// <summary>Metres below which a vector counts as having no direction.</summary>
    private const float Tiny = 1e-5f;

    /// <summary>Metres by which an arm is never quite stretched or folded, since its elbow would have no direction then.</summary>
    private const float Slack = .001f;

    /// <summary>Returns how far a wheel has turned, in degrees.</summary>
    public static float WheelAngle(float distance, float radius) => distance / MathF.Max(radius, .01f) / Angles.ToRadians;

    /// <summary>Returns how far the barrel is thrown back, from 0 to 1.</summary>
    public static float Recoil(float seconds) => seconds switch
    {
        < 0 or >= .8f => 0,
        < .09f => MathF.Sin(seconds / .09f * MathF.PI / 2),
        _ => 1 - Smooth.Step(.09f, .8f, seconds),
    };

    /// <summary>Returns how far the crew reaches for the next charge, from 0 to 1.</summary>
    public static float ReloadReach(float seconds) => seconds switch
    {
        < .55f or >= 2.4f => 0,
        < 1.2f => Smooth.Step(.55f, 1.2f, seconds),
        < 1.65f => 1,
        _ => 1 - Smooth.Step(1.65f, 2.4f, seconds),
    };

    /// <summary>Bends an arm of two bones so that its hand reaches a place, with the elbow towards the pole.</summary>
    public static void Grip(Transform upper, Transform lower, Transform hand, Vector3 target, Vector3 pole)
    {
        Vector3 root = upper.Position, elbow = lower.Position, wrist = hand.Position;
        float upperLength = Vector3.Distance(root, elbow), lowerLength = Vector3.Distance(elbow, wrist);
        var reach = Math.Clamp(Vector3.Distance(target, root), MathF.Abs(upperLength - lowerLength) + Slack,
            upperLength + lowerLength - Slack);
        var direction = Unit(target - root);
        var bend = Unit(pole - root - direction * Vector3.Dot(pole - root, direction));
        // Where the elbow lies along the line from the shoulder to the hand, by the law of cosines.
        var along = (upperLength * upperLength - lowerLength * lowerLength + reach * reach) / (2 * reach);
        var elbowGoal = root + direction * along + bend * MathF.Sqrt(MathF.Max(0, upperLength * upperLength - along * along));
        upper.Rotation = Rotations.FromTo(elbow - root, elbowGoal - root) * upper.Rotation;
        lower.Rotation = Rotations.FromTo(hand.Position - lower.Position, target - lower.Position) * lower.Rotation;
    }

    /// <summary>Returns the direction of a vector, or 0 for one without.</summary>
    private static Vector3 Unit(Vector3 direction)
    {
        var length = direction.Length();
        return length > Tiny ? direction / length : default;
    }
}
