using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// Pose as an animator thinks of it: where the weight is, where hands and feet are, where the blade points. Lengths are metres on a man
/// of 1.8 m, rotations are degrees (pitch down, yaw right, roll left), directions are relative to the body.
/// </summary>
public sealed record Stance
{
    /// <summary>
    /// Rotation of the finished pose around the hips, for spins, rolls and falls. A body that is tipped over lies on its lowest part.
    /// </summary>
    public Vector3 Tumble { get; init; }

    /// <summary>Shift of the hips from where they are in a standing body.</summary>
    public Vector3 Hips { get; init; }
    public Vector3 HipsTurn { get; init; }

    /// <summary>Bend of the whole back, shared by the three bones of the spine.</summary>
    public Vector3 Back { get; init; }

    /// <summary>Rotation of the face, which the back's doesn't change.</summary>
    public Vector3 Look { get; init; }
    public HandPlace LeftHand { get; init; } = new(-.35f, -.9f, .2f, extent: .93f);
    public HandPlace RightHand { get; init; } = new(.35f, -.9f, .2f, .93f);
    public FootPlace LeftFoot { get; init; } = new(-.14f, 0);
    public FootPlace RightFoot { get; init; } = new(.14f, 0);

    /// <summary>Returns this stance with its trunk and look changed by the given amounts.</summary>
    public Stance Moved(Vector3 hips = default, Vector3 hipsTurn = default, Vector3 back = default, Vector3 look = default) =>
        this with { Hips = Hips + hips, HipsTurn = HipsTurn + hipsTurn, Back = Back + back, Look = Look + look };
}

/// <summary>Place of a hand: a direction from the shoulder, and a share of the arm's length.</summary>
/// <param name="Points">Direction in which a held thing points; without it, the wrist stays straight.</param>
/// <param name="Edge">Direction in which the thing's edge is turned.</param>
/// <param name="Elbow">Direction in which the elbow sticks out.</param>
public readonly record struct HandPlace(
    Vector3 Direction, float Extent, Vector3? Points = null, Vector3? Edge = null, Vector3? Elbow = null)
{
    public HandPlace(float x, float y, float z, float extent) : this(new(x, y, z), extent) { }

    /// <summary>Returns this place with a held thing that points in a direction.</summary>
    public HandPlace Pointing(float x, float y, float z) => this with { Points = new(x, y, z) };

    /// <summary>Returns this place with the held thing's edge turned in a direction.</summary>
    public HandPlace Cutting(float x, float y, float z) => this with { Edge = new(x, y, z) };

    /// <summary>Returns this place with the elbow pointing in a direction.</summary>
    public HandPlace Bent(float x, float y, float z) => this with { Elbow = new(x, y, z) };
}

/// <summary>Place of a foot, how far it is turned to the right, and how far it is lifted off the ground.</summary>
/// <param name="Heel">Angle of the sole in degrees: above 0 the heel is raised over the ball, below 0 the toes over the heel.</param>
public readonly record struct FootPlace(float X, float Z, float Yaw = 0, float Heel = 0, float Lift = 0);
