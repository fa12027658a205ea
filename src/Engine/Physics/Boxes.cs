using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>Many boxes in rows, of which it quickly finds all that overlap another one. Eight are compared at once.</summary>
internal sealed class Boxes
{
    /// <summary>Marks an empty row: no comparison with it is ever true, not even in an endless area.</summary>
    private const float Nowhere = float.NaN;

    /// <summary>Metres by which a box may be met nearer or farther, since sums along a way are rounded.</summary>
    private const float Leeway = 1e-3f;

    /// <summary>Six arrays with a place for each row: the low x, y and z of all boxes, then the high x, y and z.</summary>
    private float[][] sides = [[], [], [], [], [], []];

    /// <summary>Number of rows.</summary>
    public int Count { get; private set; }

    public Bounds this[int row]
    {
        get => new(new(sides[0][row], sides[1][row], sides[2][row]), new(sides[3][row], sides[4][row], sides[5][row]));
        set
        {
            if (row >= Count) Grow(row + 1);
            for (var axis = 0; axis < 3; axis++)
            {
                sides[axis][row] = value.IsEmpty ? Nowhere : value.Low[axis];
                sides[axis + 3][row] = value.IsEmpty ? Nowhere : value.High[axis];
            }
        }
    }

    /// <summary>Writes the rows of all boxes that overlap the area, in order, and returns their number.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int Find(in Bounds area, ref int[] rows)
    {
        if (rows.Length < Count) rows = new int[sides[0].Length];
        var found = 0;
        var (lowX, lowY, lowZ) = Spread(area.Low);
        var (highX, highY, highZ) = Spread(area.High);
        float[] fromX = sides[0], fromY = sides[1], fromZ = sides[2], toX = sides[3], toY = sides[4], toZ = sides[5];
        for (var row = 0; row < Count; row += Vector256<float>.Count)
        {
            var overlaps =
                Vector256.LessThanOrEqual(Vector256.LoadUnsafe(ref fromX[row]), highX)
                & Vector256.LessThanOrEqual(Vector256.LoadUnsafe(ref fromY[row]), highY)
                & Vector256.LessThanOrEqual(Vector256.LoadUnsafe(ref fromZ[row]), highZ)
                & Vector256.GreaterThanOrEqual(Vector256.LoadUnsafe(ref toX[row]), lowX)
                & Vector256.GreaterThanOrEqual(Vector256.LoadUnsafe(ref toY[row]), lowY)
                & Vector256.GreaterThanOrEqual(Vector256.LoadUnsafe(ref toZ[row]), lowZ);
            for (var bits = overlaps.ExtractMostSignificantBits(); bits != 0; bits &= bits - 1)
                rows[found++] = row + BitOperations.TrailingZeroCount(bits);
        }
        return found;
    }

    /// <summary>Writes the rows of all boxes that a moving box meets on its way, in order, and returns their number.</summary>
    public int Find(in Sweep sweep, ref int[] rows) => Find(sweep, ref rows, 0, 0, Count);

    /// <summary>
    /// Writes those rows of a range whose boxes a moving box meets, behind the rows found so far, and returns how many that makes.
    /// </summary>
    /// <param name="first">The first row that counts, a multiple of eight.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int Find(in Sweep sweep, ref int[] rows, int found, int first, int count)
    {
        if (rows.Length < Count) Array.Resize(ref rows, sides[0].Length);
        var end = Math.Min(first + count, Count);
        Way x = new(sweep, 0), y = new(sweep, 1), z = new(sweep, 2);
        float[] fromX = sides[0], fromY = sides[1], fromZ = sides[2], toX = sides[3], toY = sides[4], toZ = sides[5];
        Vector256<float> whole = Vector256.Create(sweep.Length + Leeway), start = Vector256.Create(-Leeway);
        for (var row = first; row < end; row += Vector256<float>.Count)
        {
            var (enterX, leaveX) = x.Through(Vector256.LoadUnsafe(ref fromX[row]), Vector256.LoadUnsafe(ref toX[row]));
            var (enterY, leaveY) = y.Through(Vector256.LoadUnsafe(ref fromY[row]), Vector256.LoadUnsafe(ref toY[row]));
            var (enterZ, leaveZ) = z.Through(Vector256.LoadUnsafe(ref fromZ[row]), Vector256.LoadUnsafe(ref toZ[row]));
            var enter = Vector256.MaxNative(Vector256.MaxNative(enterX, enterY), Vector256.MaxNative(enterZ, start));
            var leave = Vector256.MinNative(Vector256.MinNative(leaveX, leaveY), Vector256.MinNative(leaveZ, whole));
            // An empty row gives NaN, which isn't even equal to itself.
            var meets = Vector256.LessThanOrEqual(enter - Vector256.Create(Leeway), leave) & Vector256.Equals(enterX, enterX);
            for (var bits = meets.ExtractMostSignificantBits(); bits != 0; bits &= bits - 1)
                rows[found++] = row + BitOperations.TrailingZeroCount(bits);
        }
        return found;
    }

    public void Clear() => Count = 0;

    private static (Vector256<float> X, Vector256<float> Y, Vector256<float> Z) Spread(Vector3 corner) =>
        (Vector256.Create(corner.X), Vector256.Create(corner.Y), Vector256.Create(corner.Z));

    private void Grow(int count)
    {
        var room = sides[0].Length;
        if (count > room)
        {
            var wanted = Math.Max(room * 2, (count + 63) & ~63);
            for (var side = 0; side < 6; side++) Array.Resize(ref sides[side], wanted);
        }
        // Rows beyond the last one, but in the same eight, must not be found.
        for (var row = Count; row < ((count + 7) & ~7); row++)
            for (var side = 0; side < 6; side++) sides[side][row] = Nowhere;
        Count = count;
    }

    /// <summary>One axis of a way, spread over eight rows.</summary>
    private readonly struct Way
    {
        /// <summary>The high side of the moving box, with which it enters others on a way that leads up the axis.</summary>
        private readonly Vector256<float> front;

        /// <summary>The low side of the moving box, with which it leaves others on such a way.</summary>
        private readonly Vector256<float> rear;

        /// <summary>Metres of the way for each metre along the axis.</summary>
        private readonly Vector256<float> wayPerMetre;

        /// <summary>Whether the way leads down the axis, so that the two sides change their parts.</summary>
        private readonly bool isBack;

        public Way(in Sweep sweep, int axis)
        {
            // A way across the axis is treated as a very slanting one, since nothing can be divided by zero.
            const float Slightest = 1e-9f;
            var step = sweep.Direction[axis];
            if (MathF.Abs(step) < Slightest) step = MathF.CopySign(Slightest, step);
            front = Vector256.Create(sweep.Centre[axis] + sweep.Reach[axis]);
            rear = Vector256.Create(sweep.Centre[axis] - sweep.Reach[axis]);
            wayPerMetre = Vector256.Create(1 / step);
            isBack = step < 0;
        }

        /// <summary>Returns how far along the way each box is entered and left.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public (Vector256<float> Enter, Vector256<float> Leave) Through(Vector256<float> from, Vector256<float> to)
        {
            var (enter, leave) = ((from - front) * wayPerMetre, (to - rear) * wayPerMetre);
            return isBack ? (leave, enter) : (enter, leave);
        }
    }
}
