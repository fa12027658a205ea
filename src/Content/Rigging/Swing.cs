using System.Numerics;
using static System.MathF;

namespace Content.Rigging;

/// <summary>
/// Lets the strands of one body hang, lag and swing. Each joint is a weight that falls, is pulled back to its cut, keeps
/// its distance to the joint above and is pushed out of the body. It costs about three microseconds a body.
/// </summary>
public sealed class Swing(Skeleton skeleton)
{
    private const float Gravity = 9.8f;

    private readonly Vector3[] places = new Vector3[skeleton.Count - Skeleton.Bones];
    private readonly Vector3[] speeds = new Vector3[skeleton.Count - Skeleton.Bones];
    private readonly Vector3[] still = new Vector3[skeleton.Count - Skeleton.Bones];
    private Vector3 lastHips = new(float.NaN);

    /// <summary>Moves the strands on and writes their matrices behind those of the bones.</summary>
    /// <param name="skin">Filled by <see cref="Pose.Fill"/>, in the world.</param>
    /// <param name="ground">The height of the ground that long hems lie on.</param>
    public void Step(Span<Matrix4x4> skin, float seconds, float ground = 0)
    {
        if (seconds <= 0) seconds = 1e-4f;
        var hips = Vector3.Transform(skeleton[Bone.Hips], skin[(int)Bone.Hips]);
        var jump = (hips - lastHips).Length();
        if (!(jump < 1.5f * skeleton.Scale)) Reset(skin);
        lastHips = hips;

        // Short steps keep stiff cloth calm when a frame takes long.
        seconds = Min(seconds, .1f);
        var steps = Math.Max(1, (int)Ceiling(seconds / .025f));
        for (var step = 0; step < steps; step++) Move(skin, seconds / steps, ground);
    }

    /// <summary>Lets all strands come to rest in a pose that does not move.</summary>
    public void Settle(Span<Matrix4x4> skin)
    {
        for (var i = 0; i < 90; i++) Step(skin, 1 / 60f);
    }

    private void Reset(ReadOnlySpan<Matrix4x4> skin)
    {
        Array.Clear(speeds);
        var at = 0;
        foreach (var strand in skeleton.Strands)
            for (var link = 1; link <= strand.Links; link++)
                places[at] = still[at++] = Vector3.Transform(strand.Joints[link], skin[(int)strand.Root]);
    }

    private void Move(Span<Matrix4x4> skin, float seconds, float ground)
    {
        Span<Vector3> body = stackalloc Vector3[Skeleton.Bones];
        for (var bone = 0; bone < body.Length; bone++) body[bone] = Vector3.Transform(skeleton[(Bone)bone], skin[bone]);
        var at = 0;
        foreach (var strand in skeleton.Strands)
        {
            ref readonly var root = ref skin[(int)strand.Root];
            var (weave, joints) = (strand.Weave, strand.Joints);
            var turn = Quaternion.CreateFromRotationMatrix(root);
            var above = Vector3.Transform(joints[0], root);
            var outward = Vector3.Transform(strand.Outward, turn);
            float follows = 1 - Exp(-weave.Damping * seconds), slips = Exp(-weave.Air * seconds);
            var play = Cos(weave.Play * PI / 180);

            // A coat keeps its cut on a standing body and collapses on one that lies.
            var upright = Math.Clamp(Vector3.Transform(Vector3.UnitY, turn).Y * 1.6f, .15f, 1);
            for (var link = 1; link <= strand.Links; link++, at++)
            {
                var cut = joints[link] - joints[link - 1];
                var length = cut.Length();
                var resting = Vector3.Transform(cut, turn);
                var carried = (above + resting - still[at]) / seconds;
                still[at] = above + resting;

                // The cut itself holds out against gravity, or every flared coat would hang like a sack.
                var held = Vector3.Transform(Vector3.UnitY - cut * (cut.Y / (length * length)), turn);
                var pull = upright * (weave.Stiffness * (above + resting - places[at]) + Gravity * held)
                    - Gravity * Vector3.UnitY;

                var from = places[at];
                var speed = Vector3.Lerp(speeds[at], carried, follows) * slips + pull * seconds;
                var to = from + speed * seconds;
                to.Y = Max(to.Y, ground + .02f);

                // The end of the link has to clear the limbs, and so has its middle, or a raised knee would come through.
                var sewn = Vector3.Dot(above, outward);
                var least = Max(
                    Clearance(to, outward, strand.Limbs, body) - sewn,
                    2 * (Clearance((above + to) / 2, outward, strand.Limbs, body) - sewn)) / length;
                var way = Limit(StandOff(Vector3.Normalize(to - above), outward, least), resting / length, play);
                places[at] = to = above + way * length;
                speeds[at] = (to - from) / seconds;

                var swung = Posing.Between(resting / length, way) * turn;
                var moved = Matrix4x4.CreateFromQuaternion(swung);
                moved.Translation = above - Vector3.Transform(joints[link - 1], swung);
                skin[Skeleton.Bones + at] = moved;
                above = to;
            }
        }
    }

    /// <summary>How far out a point has to be so that no limb is before it, however deep inside the body it has got.</summary>
    private static float Clearance(Vector3 point, Vector3 outward, Limb[] limbs, ReadOnlySpan<Vector3> body)
    {
        var least = float.MinValue;
        foreach (var (from, to, radius) in limbs)
        {
            var start = body[(int)from];
            var axis = body[(int)to] - start;

            // Seen along the way out, where is the limb nearest to the point?
            var aside = point - start;
            aside -= outward * Vector3.Dot(aside, outward);
            var flat = axis - outward * Vector3.Dot(axis, outward);
            var along = Math.Clamp(Vector3.Dot(aside, flat) / Max(flat.LengthSquared(), 1e-6f), 0, 1);
            var gap = (aside - flat * along).LengthSquared();
            if (gap < radius * radius)
                least = Max(least, Vector3.Dot(start + axis * along, outward) + Sqrt(radius * radius - gap));
        }
        return least;
    }

    /// <summary>Turns a direction outwards until it reaches far enough.</summary>
    private static Vector3 StandOff(Vector3 way, Vector3 outward, float least)
    {
        var reach = Vector3.Dot(way, outward);
        if (reach >= least) return way;
        least = Min(least, .85f);
        var aside = way - outward * reach;
        return outward * least + aside * (Sqrt(1 - least * least) / Max(aside.Length(), 1e-5f));
    }

    /// <summary>Turns a direction back until it is within reach of another.</summary>
    private static Vector3 Limit(Vector3 way, Vector3 resting, float cosine)
    {
        var along = Vector3.Dot(way, resting);
        if (along >= cosine) return way;
        var aside = way - resting * along;
        return resting * cosine + aside * (Sqrt(1 - cosine * cosine) / Max(aside.Length(), 1e-5f));
    }
}
