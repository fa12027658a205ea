using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// A stance worked out for one body: nothing is left open, and every number can slide to that of another posture
/// without a limb flipping over.
/// </summary>
public readonly record struct Posture(
    Vector3 Tumble, Vector3 Hips, Vector3 HipsTurn, Vector3 Back, Vector3 Look,
    Arm LeftArm, Arm RightArm, Step LeftFoot, Step RightFoot);

/// <summary>An arm: where the wrist is, seen from the shoulder, and how the hand is turned.</summary>
/// <param name="Swivel">How far the elbow is turned around the line from shoulder to wrist, from where it hangs by
/// itself.</param>
public readonly record struct Arm(Vector3 Direction, float Extent, float Swivel, Quaternion Hand)
{
    public Arm Turned(Quaternion arm, Quaternion hand) =>
        this with { Direction = Vector3.Transform(Direction, arm), Hand = hand * Hand };
}
