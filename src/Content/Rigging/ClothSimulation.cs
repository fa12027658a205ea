using System.Numerics;
using System.Runtime.CompilerServices;
using static System.MathF;

namespace Content.Rigging;

/// <summary>
/// Simulates the hanging strands of one body. Each joint is a weight that falls, is pulled back to its cut, keeps its distance to the
/// joint above and is pushed out of the body. This costs about three microseconds a body.
/// </summary>
public sealed class ClothSimulation(Skeleton skeleton)
{
    private const float Gravity = 9.8f;

    /// <summary>
    /// Number of balls that a limb is tested as; and the least downward share of a strand's direction, however high a knee lifts it.
    /// </summary>
    private const int Balls = 5;
    private const float Highest = .2f;
    private const float Neighbourhood = .7f;

    /// <summary>Strength with which the coat of a rolling body is drawn to its feet, in 1/s².</summary>
    private const float Wrap = 110;

    private const float CalmAfter = .25f;

    /// <summary>How hard the air tugs at cloth for every metre a second of wind, and the fastest wind that counts.</summary>
    private const float Flutter = .34f, Storm = 8;

    /// <summary>Most metres a second at which cloth is flung about, however sharply the trunk is turned.</summary>
    private const float Fastest = 2.6f;

    /// <summary>
    /// Least downward share of a strand's direction on a lying body, so that the coat stays along it even where a raised knee parts it.
    /// </summary>
    private const float Tent = .93f;
    private const float LyingPlay = 22;

    /// <summary>Metres above the ground at which cloth comes to lie.</summary>
    private const float Lying = .03f;

    private readonly Vector3[] places = new Vector3[skeleton.Count - Skeleton.Bones];
    private readonly Vector3[] speeds = new Vector3[skeleton.Count - Skeleton.Bones];
    private readonly Vector3[] still = new Vector3[skeleton.Count - Skeleton.Bones];
    private Vector3 lastHips = new(float.NaN);

    /// <summary>Grows to 1 while the body stays in place. A coat wraps itself around a rolling body, and covers a lying one.</summary>
    private float calm;

    /// <summary>Speed of the body through the air, and phase of the gusts.</summary>
    private float wind, gust;
    private Vector3 travel;

    /// <summary>Resets the strands to their cut at the next step.</summary>
    public void Forget() => lastHips = new(float.NaN);

    /// <summary>Moves the strands on and writes their matrices after those of the bones.</summary>
    /// <param name="skin">Matrices that carry points from the rest pose into the world; those of the bones are filled in.</param>
    /// <param name="ground">Height of the ground that long hems lie on.</param>
    public void Step(Span<Matrix4x4> skin, float seconds, float ground = 0)
    {
        if (seconds <= 0) seconds = 1e-4f;
        var hips = Vector3.Transform(skeleton[Bone.Hips], skin[(int)Bone.Hips]);
        var jump = (hips - lastHips).Length();
        if (!(jump < 1.5f * skeleton.Scale))
        {
            Reset(skin);
            (jump, gust, lastHips) = (0, hips.X * 7 + hips.Z * 3, hips);
        }
        travel = (hips - lastHips) / seconds;
        lastHips = hips;
        wind += (Min(jump / seconds, Storm) - wind) * Min(seconds * 4, 1);
        gust = (gust + seconds * (2.4f + wind * 1.6f)) % (Tau * 100);
        calm = Math.Clamp(calm + (jump < seconds * skeleton.Scale ? seconds : -seconds) / CalmAfter, 0, 1);

        // A long frame is divided into short steps, since stiff cloth would shake otherwise.
        seconds = Min(seconds, .1f);
        var steps = Math.Max(1, (int)Ceiling(seconds / .025f));
        for (var step = 0; step < steps; step++) Move(skin, seconds / steps, ground);
    }

    private void Reset(ReadOnlySpan<Matrix4x4> skin)
    {
        Array.Clear(speeds);
        var at = 0;
        foreach (var strand in skeleton.Strands)
            for (var link = 1; link <= strand.Links; link++)
                places[at] = still[at++] = Vector3.Transform(strand.Joints[link], skin[(int)strand.Root]);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Move(Span<Matrix4x4> skin, float seconds, float ground)
    {
        Span<Vector3> body = stackalloc Vector3[Skeleton.Bones];
        for (var bone = 0; bone < body.Length; bone++) body[bone] = Vector3.Transform(skeleton[(Bone)bone], skin[bone]);
        var (at, feet) = (0, (body[(int)Bone.LeftFoot] + body[(int)Bone.RightFoot]) / 2);
        foreach (var strand in skeleton.Strands)
        {
            ref readonly var root = ref skin[(int)strand.Root];
            var (weave, joints) = (strand.Physics, strand.Joints);
            var turn = Quaternion.CreateFromRotationMatrix(root);
            var above = Vector3.Transform(joints[0], root);
            var outward = Vector3.Transform(strand.Outward, turn);
            var down = Vector3.Transform(-Vector3.UnitY, turn);
            float follows = 1 - Exp(-weave.Damping * seconds), slips = Exp(-weave.Air * seconds);
            // A coat keeps its cut on a standing body, and collapses on a lying one.
            var upright = Math.Clamp(-down.Y * 1.6f, .15f, 1);
            var lies = calm * (1 - upright);
            var (push, highest) = (float.Lerp(upright, 1, calm), float.Lerp(Highest, Tent, lies));
            var play = Cos(float.Lerp(weave.Play, Min(weave.Play, LyingPlay), lies) * PI / 180);
            for (var link = 1; link <= strand.Links; link++, at++)
            {
                var cut = joints[link] - joints[link - 1];
                var length = cut.Length();
                var resting = Vector3.Transform(cut, turn);
                var carried = (above + resting - still[at]) / seconds;
                still[at] = above + resting;

                // The cut itself resists gravity, since every flared coat would hang like a sack otherwise.
                var held = Vector3.Transform(Vector3.UnitY - cut * (cut.Y / (length * length)), turn);
                var pull = upright * (weave.Stiffness * (above + resting - places[at]) + Gravity * held)
                    - Gravity * Vector3.UnitY;
                pull += outward * (Flutter * weave.Air * (.5f + wind) * Sin(gust + strand.Outward.X * 2.6f - link * 1.1f));
                if (strand.Limbs.Length > 2) pull += Wrap * (1 - upright) * (1 - calm) * (feet - places[at]);

                var from = places[at];
                var speed = Vector3.Lerp(speeds[at], carried, follows) * slips + pull * seconds;
                var to = from + speed * seconds;

                var way = Limit(Vector3.Normalize(to - above), resting / length, play);
                var swings = (above + way * length - from) / seconds;
                way = Clear(way, above, length, outward, down, strand.Limbs, body, push, highest);
                way = Lift(way, (ground + Lying - above.Y) / length);
                places[at] = to = above + way * length;

                // A knee lifts cloth without flinging it, so the push outwards doesn't add to the cloth's speed.
                var flung = swings - travel;
                speeds[at] = travel + flung * Min(1, Fastest * skeleton.Scale / Max(flung.Length(), .01f));

                var swung = PoseSolver.Between(resting / length, way) * turn;
                var moved = Matrix4x4.CreateFromQuaternion(swung);
                moved.Translation = above - Vector3.Transform(joints[link - 1], swung);
                skin[Skeleton.Bones + at] = moved;
                above = to;
            }
        }
    }

    /// <summary>
    /// Turns a link outwards until it lies over every limb that it could touch. Seen from the link's upper joint, a limb is a row of
    /// balls, and the link must pass outside the tangent to each.
    /// </summary>
    /// <param name="push">How much the limbs push, from 0 to 1. Less on a rolling body, whose coat stays around it.</param>
    /// <param name="highest">Least downward share of the link's direction.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 Clear(
        Vector3 way, Vector3 above, float length, Vector3 outward, Vector3 down, Limb[] limbs, ReadOnlySpan<Vector3> body, float push,
        float highest)
    {
        var aside = Vector3.Cross(outward, down);
        // Seen from the side: x runs outwards, y down.
        Vector2 hangs = new(Vector3.Dot(way, outward), Vector3.Dot(way, down));
        var reach = hangs.Length();
        if (reach < .05f) return way;
        hangs /= reach;
        var wanted = hangs;
        foreach (var (from, to, radius) in limbs)
            for (var ball = 2; ball <= Balls; ball++)
            {
                var centre = Vector3.Lerp(body[(int)from], body[(int)to], (float)ball / Balls) - above;
                // The cloth between this strand and its neighbour has to clear the limb as well.
                var beside = Max(0, Abs(Vector3.Dot(centre, aside)) - radius * Neighbourhood);
                if (beside >= radius) continue;
                Vector2 seen = new(Vector3.Dot(centre, outward), Vector3.Dot(centre, down));
                float thick = Sqrt(radius * radius - beside * beside), far = seen.Length();
                var touches = Math.Clamp((length + thick - far) / thick, 0, push);
                if (touches <= 0 || far < thick * 1.02f) continue;
                float sin = thick / far, cos = Sqrt(1 - sin * sin);
                var tangent = new Vector2(seen.X * cos + seen.Y * sin, seen.Y * cos - seen.X * sin) / far;
                if (IsFurtherOut(tangent, hangs)) tangent = Vector2.Normalize(Vector2.Lerp(hangs, tangent, touches));
                if (IsFurtherOut(tangent, wanted)) wanted = tangent;
            }
        if (wanted == hangs) return way;
        if (wanted.Y < highest) wanted = new(Sqrt(1 - highest * highest), highest);
        return way + (outward * (wanted.X - hangs.X) + down * (wanted.Y - hangs.Y)) * reach;

        static bool IsFurtherOut(Vector2 one, Vector2 than) => one.X * than.Y - one.Y * than.X > 1e-4f;
    }

    /// <summary>Lays a direction flatter until it doesn't go into the ground.</summary>
    private static Vector3 Lift(Vector3 way, float least)
    {
        if (way.Y >= least) return way;
        least = Min(least, 1);
        var flat = way with { Y = 0 };
        return flat * (Sqrt(1 - least * least) / Max(flat.Length(), 1e-5f)) + new Vector3(0, least, 0);
    }

    /// <summary>Turns a direction back until it is within an angle of another. The angle is given by its cosine.</summary>
    private static Vector3 Limit(Vector3 way, Vector3 resting, float cosine)
    {
        var along = Vector3.Dot(way, resting);
        if (along >= cosine) return way;
        var aside = way - resting * along;
        return resting * cosine + aside * (Sqrt(1 - cosine * cosine) / Max(aside.Length(), 1e-5f));
    }
}
