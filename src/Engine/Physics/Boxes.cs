using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>Many boxes in rows, of which it quickly finds all that overlap another one. Eight are looked at in one go.</summary>
internal sealed class Boxes
{
    /// <summary>No comparison with it is ever true, not even in an endless area.</summary>
    private const float Nowhere = float.NaN;

    private float[][] sides = [[], [], [], [], [], []];

    /// <summary>How many rows there are.</summary>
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

    /// <summary>Writes the rows of all boxes that overlap the area, in order, and tells how many they are.</summary>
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
        // What lies beyond the last row but in the same eight must not be found.
        for (var row = Count; row < ((count + 7) & ~7); row++)
            for (var side = 0; side < 6; side++) sides[side][row] = Nowhere;
        Count = count;
    }
}
