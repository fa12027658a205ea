namespace Roguelike.Hero;

/// <summary>Keeps the camera in front of walls, and of stones behind which the hero stays.</summary>
public sealed partial class ThirdPersonCamera
{
    /// <summary>Metres that stay free around the camera.</summary>
    private const float ProbeRadius = .35f;

    /// <summary>Metres between the camera and a wall.</summary>
    private const float WallGap = .25f;

    /// <summary>Metres to the hero that the camera always keeps, and from which on it lags behind him as usual.</summary>
    private const float MinDistance = 2, LagFrom = 4.5f;

    /// <summary>Smoothing times for moving back when a wall is gone, and for its push if the camera glides.</summary>
    private const float MoveBackSeconds = .15f, WallPushSeconds = .07f;

    /// <summary>Metres a second from which a wall's push would look like a cut, and metres before its end at which a glide is over.</summary>
    private const float LeapSpeed = 20, GlideRest = .02f;

    /// <summary>Seconds for which a stone may stand in front of the hero, thinly drawn, before it pushes the camera in.</summary>
    private const float StonePatience = 1;

    /// <summary>Smoothing time of that push.</summary>
    private const float StonePushSeconds = .2f;

    // What stands between the hero and the camera.
    private readonly Hit[] occluders = new Hit[24];

    // Metres from the hero at which the camera stands, or 0 until it has jumped to its place.
    private Eased freeDistance;
    private double behindStoneSince = double.PositiveInfinity;

    // Whether a wall that suddenly came between is pushing the camera in.
    private bool glidesIn;

    // Fighters, slender trunks and whatever flies past don't push the camera in. Hoards are as slender.
    private static bool Blocks(Collider collider)
    {
        if (collider is CapsuleCollider trunk)
        {
            var scale = trunk.Transform.Scale;
            if (trunk.Radius * MathF.Max(scale.X, scale.Z) < 1) return false;
        }
        return collider.Owner.Get<RigidBody>() == null && collider.Owner.GetInParents<CombatTargetComponent>() == null;
    }

    /// <summary>Returns where the camera stands behind the pivot, in front of any wall.</summary>
    private Vector3 FindPosition(Vector3 pivot)
    {
        var direction = FindDirection(lowered);
        var (walls, stones) = FindFree(pivot, direction, WantedDistance);
        behindStoneSince = stones < WantedDistance ? Math.Min(behindStoneSince, Clock.Now) : double.PositiveInfinity;
        var free = CountStones(walls, stones);
        // A wall that comes nearer pushes the camera in at once. If a corner suddenly comes between, as in a gateway, the camera glides, and
        // always on an upright phone, where it stands further back. When the wall is gone, the camera moves back calmly. All this takes real
        // time, since slow motion and hit stops don't slow the player who turns his view.
        var (pushes, isWall) = (free < freeDistance && free < WantedDistance, free == walls);
        glidesIn = pushes && isWall && freeDistance - free > (glidesIn ? GlideRest : LeapSpeed * Clock.RealDelta);
        if (freeDistance == 0 || pushes && isWall && !glidesIn && UprightShare == 0) freeDistance = free;
        else freeDistance.Follow(free, !pushes ? MoveBackSeconds : isWall ? WallPushSeconds : StonePushSeconds, Clock.RealDelta);
        return pivot + direction * freeDistance;
    }

    /// <summary>Returns the direction from the pivot to the camera if that stands some degrees lower than the chosen angle.</summary>
    private Vector3 FindDirection(float degreesLower)
    {
        var turn = Rotations.Euler(
            Lower(Target!.CameraPitch, degreesLower - upright * UprightSteeperDegrees) + RisePerSide * MathF.Abs(side),
            Target.CameraYaw + side + aside * AsideOrbitShare, 0);
        return Vector3.Transform(-Vector3.UnitZ, turn);
    }

    /// <summary>Returns the metres from a pivot that walls leave to the camera, and those that stones leave to it.</summary>
    private (float Walls, float Stones) FindFree(Vector3 pivot, Vector3 direction, float wanted)
    {
        var (walls, stones) = (wanted, wanted);
        var count = Cast.Sphere(pivot, ProbeRadius, direction, wanted + WallGap, occluders, triggers: false);
        foreach (var hit in occluders.AsSpan(0, count))
        {
            if (!Blocks(hit.Collider)) continue;
            var free = MathF.Max(hit.Distance - WallGap, MinDistance);
            if (hit.Collider is CapsuleCollider) stones = MathF.Min(stones, free);
            else walls = MathF.Min(walls, free);
        }
        return (walls, stones);
    }

    /// <summary>Returns the metres that are free, where stones count once the hero has stayed behind one.</summary>
    private float CountStones(float walls, float stones) =>
        Clock.Now - behindStoneSince > StonePatience ? MathF.Min(walls, stones) : walls;
}
