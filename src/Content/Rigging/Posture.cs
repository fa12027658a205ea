using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// Stance worked out for one body. Nothing is left open, and every number can be interpolated towards another posture's without a limb
/// flipping over.
/// </summary>
public readonly record struct Posture(
    Vector3 Tumble, Vector3 Hips, Vector3 HipsTurn, Vector3 Back, Vector3 Look,
    Arm LeftArm, Arm RightArm, FootPlace LeftFoot, FootPlace RightFoot);

/// <summary>Position of the wrist relative to the shoulder, and rotation of the hand.</summary>
/// <param name="Swivel">Radians that the elbow is turned around the line from shoulder to wrist, from where it hangs by itself.</param>
public readonly record struct Arm(Vector3 Direction, float Extent, float Swivel, Quaternion Hand)
{
    /// <summary>Returns the arm with its direction and its hand rotated further.</summary>
    public Arm Turned(Quaternion arm, Quaternion hand) =>
        this with { Direction = Vector3.Transform(Direction, arm), Hand = hand * Hand };
}
