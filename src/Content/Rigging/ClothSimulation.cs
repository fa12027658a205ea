using System.Numerics;
using System.Runtime.CompilerServices;
using static System.MathF;

namespace Content.Rigging;

/// <summary>
/// Simulates the hanging strands of one body. Each joint is a weight that falls, is pulled back to where it hangs at rest, keeps its
/// distance to the joint above and is pushed out of the body. This costs about three microseconds a body.
/// </summary>
public sealed class ClothSimulation(Skeleton skeleton)
{
    private const float Gravity = 9.8f;

    /// <summary>Number of balls that stand for a limb when cloth is kept out of it.</summary>
    private const int BallsPerLimb = 5;

    /// <summary>Least downward part of a strand's direction, however high a knee lifts it: 1 hangs straight down.</summary>
    private const float LeastDown = .2f;

    /// <summary>Share of a ball's radius by which it reaches further to the side, for the cloth between two strands.</summary>
    private const float NeighbourShare = .7f;

    /// <summary>Strength with which the coat of a rolling body is drawn to its feet, in 1/s².</summary>
    private const float WrapStrength = 110;

    /// <summary>Seconds in place after which a body counts as calm.</summary>
    private const float CalmSeconds = .25f;

    /// <summary>How hard the air tugs at cloth for every metre a second of wind.</summary>
    private const float Flutter = .34f;

    /// <summary>Fastest wind that counts, in metres a second.</summary>
    private const float FastestWind = 8;

    /// <summary>Most metres a second at which cloth is flung about, however sharply the trunk is turned.</summary>
    private const float FastestFling = 2.6f;

    /// <summary>
    /// Like <see cref="LeastDown"/> for a lying body, whose feet are "down", so that its coat stays along it even where a raised knee
    /// parts it.
    /// </summary>
    private const float LeastDownLying = .93f;

    /// <summary>Most degrees that cloth swings away from where it hangs at rest on a lying body.</summary>
    private const float LyingSwing = 22;

    /// <summary>Metres above the ground at which cloth comes to lie.</summary>
    private const float LyingHeight = .03f;

    // These hold a value for each joint of all strands, but for the joints that are sewn to the body.
    private readonly Vector3[] places = new Vector3[skeleton.Count - Skeleton.Bones];
    private readonly Vector3[] velocities = new Vector3[skeleton.Count - Skeleton.Bones];

    /// <summary>Where each joint would be if its link hung at rest from the joint above.</summary>
    private readonly Vector3[] restPlaces = new Vector3[skeleton.Count - Skeleton.Bones];
    private Vector3 lastHips = new(float.NaN);

    /// <summary>Grows to 1 while the body stays in place. A coat wraps itself around a rolling body, and covers a lying one.</summary>
    private float calm;

    /// <summary>Speed of the body through the air, in metres a second.</summary>
    private float wind;

    /// <summary>Phase of the gusts, in radians.</summary>
    private float gustPhase;
    private Vector3 bodyVelocity;

    /// <summary>Lets the strands hang at rest again from the next step on.</summary>
    public void Forget() => lastHips = new(float.NaN);

    /// <summary>Moves the strands on and writes their matrices after those of the bones.</summary>
    /// <param name="skin">
    /// Matrices that carry points from the rest pose into the world. The caller has filled in those of the bones.
    /// </param>
    /// <param name="ground">Height of the ground that long hems lie on.</param>
    public void Step(Span<Matrix4x4> skin, float seconds, float ground = 0)
    {
        if (seconds <= 0) seconds = 1e-4f;
        var hips = Vector3.Transform(skeleton[Bone.Hips], skin[(int)Bone.Hips]);
        var jump = (hips - lastHips).Length();
        // The condition is negated, since the jump is NaN at the first step.
        if (!(jump < 1.5f * skeleton.Scale))
        {
            Reset(skin);
            (jump, gustPhase, lastHips) = (0, hips.X * 7 + hips.Z * 3, hips);
        }
        bodyVelocity = (hips - lastHips) / seconds;
        lastHips = hips;
        wind += (Min(jump / seconds, FastestWind) - wind) * Min(seconds * 4, 1);
        gustPhase = (gustPhase + seconds * (2.4f + wind * 1.6f)) % (Tau * 100);
        calm = Math.Clamp(calm + (jump < seconds * skeleton.Scale ? seconds : -seconds) / CalmSeconds, 0, 1);

        // A long frame is divided into short steps, since stiff cloth would shake otherwise.
        seconds = Min(seconds, .1f);
        var steps = Math.Max(1, (int)Ceiling(seconds / .025f));
        for (var step = 0; step < steps; step++) Move(skin, seconds / steps, ground);
    }

    private void Reset(ReadOnlySpan<Matrix4x4> skin)
    {
        Array.Clear(velocities);
        var joint = 0;
        foreach (var strand in skeleton.Strands)
            for (var link = 1; link <= strand.Links; link++)
                places[joint] = restPlaces[joint++] = Vector3.Transform(strand.Joints[link], skin[(int)strand.Root]);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Move(Span<Matrix4x4> skin, float seconds, float ground)
    {
        Span<Vector3> body = stackalloc Vector3[Skeleton.Bones];
        for (var bone = 0; bone < body.Length; bone++) body[bone] = Vector3.Transform(skeleton[(Bone)bone], skin[bone]);
        var (joint, feet) = (0, (body[(int)Bone.LeftFoot] + body[(int)Bone.RightFoot]) / 2);
        foreach (var strand in skeleton.Strands)
        {
            ref readonly var root = ref skin[(int)strand.Root];
            var (physics, joints) = (strand.Physics, strand.Joints);
            var rotation = Quaternion.CreateFromRotationMatrix(root);
            var above = Vector3.Transform(joints[0], root);
            var outward = Vector3.Transform(strand.Outward, rotation);
            var down = Vector3.Transform(-Vector3.UnitY, rotation);
            float followShare = 1 - Exp(-physics.Damping * seconds), speedLeft = Exp(-physics.Air * seconds);
            // A coat keeps its shape on a standing body, and collapses on a lying one.
            var upright = Math.Clamp(-down.Y * 1.6f, .15f, 1);
            var lying = calm * (1 - upright);
            var (push, leastDown) = (float.Lerp(upright, 1, calm), float.Lerp(LeastDown, LeastDownLying, lying));
            var leastCosine = Cos(float.Lerp(physics.Play, Min(physics.Play, LyingSwing), lying) * PI / 180);
            for (var link = 1; link <= strand.Links; link++, joint++)
            {
                var restOffset = joints[link] - joints[link - 1];
                var length = restOffset.Length();
                var restLink = Vector3.Transform(restOffset, rotation);
                // The velocity that the body's own movement gives the joint.
                var carriedVelocity = (above + restLink - restPlaces[joint]) / seconds;
                restPlaces[joint] = above + restLink;

                // The shape at rest already allows for gravity, since every flared coat would hang like a sack otherwise.
                var support = Vector3.Transform(Vector3.UnitY - restOffset * (restOffset.Y / (length * length)), rotation);
                var acceleration = upright * (physics.Stiffness * (above + restLink - places[joint]) + Gravity * support)
                    - Gravity * Vector3.UnitY;
                acceleration += outward * (Flutter * physics.Air * (.5f + wind) * Sin(gustPhase + strand.Outward.X * 2.6f - link * 1.1f));
                // Only skirts and cloaks, which lie on both legs, have so many limbs. They wrap themselves around a rolling body.
                if (strand.Limbs.Length > 2) acceleration += WrapStrength * (1 - upright) * (1 - calm) * (feet - places[joint]);

                var oldPlace = places[joint];
                var velocity = Vector3.Lerp(velocities[joint], carriedVelocity, followShare) * speedLeft + acceleration * seconds;
                var newPlace = oldPlace + velocity * seconds;

                var direction = Limit(Vector3.Normalize(newPlace - above), restLink / length, leastCosine);
                var swingVelocity = (above + direction * length - oldPlace) / seconds;
                direction = Clear(direction, above, length, outward, down, strand.Limbs, body, push, leastDown);
                direction = Lift(direction, (ground + LyingHeight - above.Y) / length);
                places[joint] = newPlace = above + direction * length;

                // A knee lifts cloth without flinging it, so the push outwards doesn't add to the cloth's speed.
                var ownVelocity = swingVelocity - bodyVelocity;
                velocities[joint] = bodyVelocity + ownVelocity * Min(1, FastestFling * skeleton.Scale / Max(ownVelocity.Length(), .01f));

                var linkRotation = PoseSolver.Between(restLink / length, direction) * rotation;
                var matrix = Matrix4x4.CreateFromQuaternion(linkRotation);
                matrix.Translation = above - Vector3.Transform(joints[link - 1], linkRotation);
                skin[Skeleton.Bones + joint] = matrix;
                above = newPlace;
            }
        }
    }

    /// <summary>
    /// Turns a link outwards until it lies over every limb that it could touch. Seen from the link's upper joint, a limb is a row of
    /// balls, and the link must pass outside the tangent to each.
    /// </summary>
    /// <param name="push">How much the limbs push, from 0 to 1. Less on a rolling body, whose coat stays around it.</param>
    /// <param name="leastDown">Least downward share of the link's direction.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 Clear(
        Vector3 direction, Vector3 above, float length, Vector3 outward, Vector3 down, Limb[] limbs, ReadOnlySpan<Vector3> body, float push,
        float leastDown)
    {
        var sideways = Vector3.Cross(outward, down);
        // Seen from the side: x runs outwards, y down.
        Vector2 current = new(Vector3.Dot(direction, outward), Vector3.Dot(direction, down));
        var inPlane = current.Length();
        if (inPlane < .05f) return direction;   // hangs sideways
        current /= inPlane;
        var wanted = current;
        foreach (var (from, to, radius) in limbs)
            for (var ball = 2; ball <= BallsPerLimb; ball++)
            {
                var fromJoint = Vector3.Lerp(body[(int)from], body[(int)to], (float)ball / BallsPerLimb) - above;
                // The cloth between this strand and its neighbour has to clear the limb as well.
                var beside = Max(0, Abs(Vector3.Dot(fromJoint, sideways)) - radius * NeighbourShare);
                if (beside >= radius) continue;
                Vector2 ballCentre = new(Vector3.Dot(fromJoint, outward), Vector3.Dot(fromJoint, down));
                float ballRadius = Sqrt(radius * radius - beside * beside), distance = ballCentre.Length();
                var contact = Math.Clamp((length + ballRadius - distance) / ballRadius, 0, push);
                if (contact <= 0 || distance < ballRadius * 1.02f) continue;
                float sin = ballRadius / distance, cos = Sqrt(1 - sin * sin);
                // The tangent that passes outside the ball.
                var tangent = new Vector2(ballCentre.X * cos + ballCentre.Y * sin, ballCentre.Y * cos - ballCentre.X * sin) / distance;
                if (IsFurtherOut(tangent, current)) tangent = Vector2.Normalize(Vector2.Lerp(current, tangent, contact));
                if (IsFurtherOut(tangent, wanted)) wanted = tangent;
            }
        if (wanted == current) return direction;
        if (wanted.Y < leastDown) wanted = new(Sqrt(1 - leastDown * leastDown), leastDown);
        return direction + (outward * (wanted.X - current.X) + down * (wanted.Y - current.Y)) * inPlane;

        static bool IsFurtherOut(Vector2 one, Vector2 than) => one.X * than.Y - one.Y * than.X > 1e-4f;
    }

    /// <summary>Lays a direction flatter until it doesn't go into the ground.</summary>
    private static Vector3 Lift(Vector3 direction, float least)
    {
        if (direction.Y >= least) return direction;
        least = Min(least, 1);
        var flat = direction with { Y = 0 };
        return flat * (Sqrt(1 - least * least) / Max(flat.Length(), 1e-5f)) + new Vector3(0, least, 0);
    }

    /// <summary>Turns a direction back until it is within an angle of another. The angle is given by its cosine.</summary>
    private static Vector3 Limit(Vector3 direction, Vector3 resting, float cosine)
    {
        var along = Vector3.Dot(direction, resting);
        if (along >= cosine) return direction;
        var sideways = direction - resting * along;
        return resting * cosine + sideways * (Sqrt(1 - cosine * cosine) / Max(sideways.Length(), 1e-5f));
    }
}
