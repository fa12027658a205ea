using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine.Navigation;

/// <summary>
/// Finds the walkers whom another would soon run into, eight at a time. Like all code of a crowd's step it uses only the four basic
/// operations and the square root, which give the same result on every processor.
/// </summary>
internal sealed class CollisionForecast
{
    /// <summary>Seconds until a collision from which on a walker avoids it.</summary>
    private const float LookAheadSeconds = 1.2f;

    /// <summary>Metres between two walkers within which one avoids the other.</summary>
    private const float LookAheadMetres = 4;

    /// <summary>Metres that walkers leave between them when they pass.</summary>
    private const float PassingGap = .1f;

    /// <summary>Least seconds in which a walker steps aside, however soon the collision is due.</summary>
    private const float MinPassingSeconds = .3f;

    /// <summary>Square metres that are added to a squared distance, so that two who would meet exactly still have one to divide by.</summary>
    private const float LeastSquare = 1e-6f;

    private static readonly Vector256<int> LaneNumbers = Vector256.Create(0, 1, 2, 3, 4, 5, 6, 7);

    private float[] x = [], z = [], velocityX = [], velocityZ = [], wayX = [], wayZ = [], radius = [], held = [];
    private int[] close = [];
    private Vector256<float> sumX, sumZ;
    private int closeCount;

    /// <summary>Indices of the walkers who stand closer than asked for.</summary>
    public ReadOnlySpan<int> Close => close.AsSpan(0, closeCount);

    /// <summary>Sum of the steps aside for all walkers who were seen.</summary>
    public Vector2 Avoidance => new(Sum(sumX), Sum(sumZ));

    /// <summary>Takes over the bodies of a step, with one row for each of their values.</summary>
    public void Note(ReadOnlySpan<WalkerState> bodies)
    {
        if (close.Length < bodies.Length + 8)
        {
            // The last group of eight may reach beyond the last body.
            var room = bodies.Length * 2 + 8;
            (x, z, velocityX, velocityZ) = (new float[room], new float[room], new float[room], new float[room]);
            (wayX, wayZ, radius, held) = (new float[room], new float[room], new float[room], new float[room]);
            close = new int[room];
        }
        for (var i = 0; i < bodies.Length; i++)
        {
            ref readonly var body = ref bodies[i];
            (x[i], z[i], velocityX[i], velocityZ[i]) = (body.At.X, body.At.Y, body.Velocity.X, body.Velocity.Y);
            (wayX[i], wayZ[i], radius[i], held[i]) = (body.Way.X, body.Way.Y, body.Radius, body.Held);
        }
    }

    /// <summary>Starts over for the next walker.</summary>
    public void Begin() => (closeCount, sumX, sumZ) = (0, default, default);

    /// <summary>
    /// Looks at a range of bodies for a walker who wishes to walk on: notes those who are <see cref="Close"/>, and adds to
    /// <see cref="Avoidance"/> for each whom he would run into.
    /// </summary>
    /// <param name="index">The walker's own index, which is left out.</param>
    /// <param name="right">The direction to the right of his way.</param>
    /// <param name="closeDistance">Metres within which another walker counts as <see cref="Close"/>.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void LookAt(in WalkerState walker, int index, Vector2 wantedVelocity, Vector2 right, float closeDistance, int first, int end)
    {
        for (var i = first; i < end; i += 8)
        {
            var offsetX = Vector256.LoadUnsafe(ref x[i]) - Vector256.Create(walker.At.X);
            var offsetZ = Vector256.LoadUnsafe(ref z[i]) - Vector256.Create(walker.At.Y);
            var distanceSquared = offsetX * offsetX + offsetZ * offsetZ;
            var indices = LaneNumbers + Vector256.Create(i);
            var others = Vector256.LessThan(indices, Vector256.Create(end)) & ~Vector256.Equals(indices, Vector256.Create(index));
            var seen = Vector256.LessThan(distanceSquared, Vector256.Create(LookAheadMetres * LookAheadMetres)) & others.AsSingle();
            if (seen == default) continue;

            var bits = (Vector256.LessThan(distanceSquared, Vector256.Create(closeDistance * closeDistance)) & seen).ExtractMostSignificantBits();
            for (; bits != 0; bits &= bits - 1) close[closeCount++] = i + BitOperations.TrailingZeroCount(bits);

            var closingX = Vector256.Create(wantedVelocity.X) - Vector256.LoadUnsafe(ref velocityX[i]);
            var closingZ = Vector256.Create(wantedVelocity.Y) - Vector256.LoadUnsafe(ref velocityZ[i]);
            var approach = offsetX * closingX + offsetZ * closingZ;
            var closingSquared = closingX * closingX + closingZ * closingZ;
            seen &= Vector256.GreaterThan(approach, default) & Vector256.LessThan(approach, closingSquared * LookAheadSeconds);
            if (seen == default) continue;

            // Where the other walker is seen from this one when the two are nearest. It is moved a little to the left, so that two who
            // would meet exactly both step to their right.
            var seconds = approach / closingSquared;
            var missX = offsetX - closingX * seconds - Vector256.Create(right.X * PassingGap);
            var missZ = offsetZ - closingZ * seconds - Vector256.Create(right.Y * PassingGap);
            var missDistance = Vector256.Sqrt(missX * missX + missZ * missZ + Vector256.Create(LeastSquare));
            var missingGap = MinDistances(walker, i) + Vector256.Create(PassingGap) - missDistance;
            seen &= Vector256.GreaterThan(missingGap, default);

            // Away from the other walker, as fast as it takes to open the missing gap until then, and less the later that is.
            var strength = missingGap / (missDistance * Vector256.Max(seconds, Vector256.Create(MinPassingSeconds)))
                * (Vector256<float>.One - seconds * (1 / LookAheadSeconds));
            sumX -= (missX * strength) & seen;
            sumZ -= (missZ * strength) & seen;
        }
    }

    /// <summary>Computes <see cref="WalkerState.MinDistance"/> for eight bodies from the given index on.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector256<float> MinDistances(in WalkerState walker, int first)
    {
        var facing = Vector256.LoadUnsafe(ref wayX[first]) * walker.Way.X + Vector256.LoadUnsafe(ref wayZ[first]) * walker.Way.Y;
        var squeeze = (Vector256.Max(Vector256.LoadUnsafe(ref held[first]), Vector256.Create(walker.Held)) * WalkerState.Narrowing)
            & Vector256.LessThan(facing, default);
        return (Vector256.LoadUnsafe(ref radius[first]) + Vector256.Create(walker.Radius)) * (Vector256<float>.One - squeeze);
    }

    /// <summary>Adds up the lanes in the same order on every processor.</summary>
    private static float Sum(Vector256<float> lanes)
    {
        var half = lanes.GetLower() + lanes.GetUpper();
        return half[0] + half[1] + (half[2] + half[3]);
    }
}
