namespace Roguelike.Foes;

/// <summary>Geometry of a long body: rotations along a line without twist, and a neck of fixed length that is laid on a curve.</summary>
internal static class SerpentSpine
{
    /// <summary>Points by which a curve is measured, and steps by which its length is approached.</summary>
    private const int Samples = 16;

    /// <summary>
    /// Calculates a rotation for each stretch between two joints. It looks along the stretch, and its upper side continues that of the
    /// stretch before.
    /// </summary>
    public static void Frames(ReadOnlySpan<Vector3> joints, Vector3 up, Span<Quaternion> frames)
    {
        var direction = (joints[1] - joints[0]).Unit();
        up = up.Along(direction).Unit();
        for (var i = 0; i < frames.Length; i++)
        {
            var next = (joints[i + 1] - joints[i]).Unit();
            up = Vector3.Transform(up, Rotations.FromTo(direction, next));
            frames[i] = Rotations.Look(next, up);
            direction = next;
        }
    }

    /// <summary>Lays joints on a curve of fixed length between two points: the nearer these are, the more it bends.</summary>
    /// <param name="shares">Place of each joint on the neck, from 0 to 1.</param>
    /// <param name="startDirection">Unit vector in which the curve leaves its start.</param>
    /// <param name="endDirection">Unit vector in which the curve arrives at its end.</param>
    public static void Lay(
        ReadOnlySpan<float> shares, Span<Vector3> joints, Vector3 start, Vector3 startDirection, Vector3 end, Vector3 endDirection, float length)
    {
        end = start + (end - start).ClampLength(.98f * length);
        // The longer the curve's two handles, the longer the curve, so halving the interval finds the handles for this length.
        float low = .01f * length, high = 2.5f * length;
        for (var i = 0; i < Samples; i++)
        {
            var handle = (low + high) / 2;
            Place(shares, joints, start, start + startDirection * handle, end - endDirection * handle, end);
            if (Length(joints) < length) low = handle;
            else high = handle;
        }
        var handleLength = (low + high) / 2;
        Place(shares, joints, start, start + startDirection * handleLength, end - endDirection * handleLength, end);
    }

    public static float Length(ReadOnlySpan<Vector3> joints)
    {
        var length = 0f;
        for (var i = 1; i < joints.Length; i++) length += Vector3.Distance(joints[i - 1], joints[i]);
        return length;
    }

    /// <summary>Places the joints along a Bézier curve, at their shares of its length.</summary>
    private static void Place(
        ReadOnlySpan<float> shares, Span<Vector3> joints, Vector3 start, Vector3 firstHandle, Vector3 secondHandle, Vector3 end)
    {
        Span<Vector3> points = stackalloc Vector3[Samples + 1];
        Span<float> covered = stackalloc float[Samples + 1];
        points[0] = start;
        covered[0] = 0;
        for (var i = 1; i <= Samples; i++)
        {
            points[i] = Vectors.Bezier(start, firstHandle, secondHandle, end, (float)i / Samples);
            covered[i] = covered[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        }
        var sample = 1;
        for (var i = 0; i < joints.Length; i++)
        {
            var wanted = shares[i] * covered[Samples];
            while (sample < Samples && covered[sample] < wanted) sample++;
            joints[i] = Vector3.Lerp(points[sample - 1], points[sample], Smooth.Share(covered[sample - 1], covered[sample], wanted));
        }
    }
}
