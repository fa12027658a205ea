using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// A pose as an artist thinks of it: where the weight is, where hands and feet are, where the blade points.
/// Lengths are metres on a man of 1.8 m, turns are degrees (pitch down, yaw right, roll left), directions are the body's own.
/// </summary>
public sealed record Stance
{
    /// <summary>
    /// Turns the finished pose as a whole around the hips: spins, rolls and falls. A body that is tipped over lies on
    /// whatever part of it is lowest.
    /// </summary>
    public Vector3 Tumble { get; init; }
    public Vector3 Hips { get; init; }
    public Vector3 HipsTurn { get; init; }

    /// <summary>The bend of the whole back, shared by the three bones of the spine.</summary>
    public Vector3 Back { get; init; }

    /// <summary>Where the face looks, whatever the back does.</summary>
    public Vector3 Look { get; init; }
    public Reach LeftHand { get; init; } = new(-.35f, -.9f, .2f, .93f);
    public Reach RightHand { get; init; } = new(.35f, -.9f, .2f, .93f);
    public Step LeftFoot { get; init; } = new(-.14f, 0);
    public Step RightFoot { get; init; } = new(.14f, 0);

    /// <summary>The same stance with its trunk a little elsewhere.</summary>
    public Stance Moved(Vector3 hips = default, Vector3 hipsTurn = default, Vector3 back = default, Vector3 look = default) =>
        this with { Hips = Hips + hips, HipsTurn = HipsTurn + hipsTurn, Back = Back + back, Look = Look + look };
}

/// <summary>A hand at a share of the arm's length from the shoulder.</summary>
/// <param name="Points">Where a held thing points; left out, the wrist stays straight.</param>
/// <param name="Edge">Where its edge is turned.</param>
/// <param name="Elbow">Where the elbow sticks out.</param>
public readonly record struct Reach(
    Vector3 Direction, float Extent, Vector3? Points = null, Vector3? Edge = null, Vector3? Elbow = null)
{
    public Reach(float x, float y, float z, float extent) : this(new(x, y, z), extent) { }

    public Reach Pointing(float x, float y, float z) => this with { Points = new(x, y, z) };

    public Reach Cutting(float x, float y, float z) => this with { Edge = new(x, y, z) };

    public Reach Bent(float x, float y, float z) => this with { Elbow = new(x, y, z) };
}

/// <summary>A foot: where it stands, how far it is turned outwards, lifted off the ground.</summary>
/// <param name="Heel">The angle of the sole: more than 0 raises the heel over the ball, less raises the toes over the
/// heel.</param>
public readonly record struct Step(float X, float Z, float Yaw = 0, float Heel = 0, float Lift = 0);
