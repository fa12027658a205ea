using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Engine.Navigation;

/// <summary>
/// The distance from everywhere to one place. Distances spread from there like a wave, only as far as they are asked for, and the way
/// leads straight to corners and around them like a taut rope, not along rows of squares.
/// </summary>
internal sealed class DistanceMap(WalkGround ground)
{
    /// <summary>Metres of distance in each of the belts by which the wave moves on.</summary>
    private const float BeltMetres = .5f;

    /// <summary>Number of belts that are kept: so many that no step from one patch to the next leads beyond them.</summary>
    private const int Belts = 64;

    /// <summary>Patches around the place where distances are measured straight, or the wave would start out as a square.</summary>
    private const int CorePatches = 4;

    /// <summary>Distance that the wave must be past a point for all around the point to be settled as well.</summary>
    private readonly float margin = 3 * ground.Hardest;

    /// <summary>Distance of each patch from the place; endless where the wave hasn't come.</summary>
    private readonly float[] distances = new float[ground.Effort.Length];

    /// <summary>Whether a patch has yet to pass its distance on to its neighbours.</summary>
    private readonly bool[] isWaiting = new bool[ground.Effort.Length];

    /// <summary>The patches that wait in each belt; <see cref="counts"/> has their numbers. Belts are used again in a circle.</summary>
    private readonly int[][] belts = [.. Enumerable.Range(0, Belts).Select(static _ => new int[512])];
    private readonly int[] counts = new int[Belts];
    private float[] jams = [];
    private int belt, waiting;

    /// <summary>Forgets everything and starts a new wave.</summary>
    /// <param name="place">The place that all ways lead to.</param>
    /// <param name="jams">Additional cost of each patch, because walkers are held up there.</param>
    public void Begin(Vector2 place, float[] jams)
    {
        (this.jams, belt, waiting) = (jams, 0, 0);
        Array.Fill(distances, float.PositiveInfinity);
        Array.Clear(isWaiting);
        Array.Clear(counts);
        var middle = ground.PatchOf(place);
        for (var z = -CorePatches; z <= CorePatches; z++)
            for (var x = -CorePatches; x <= CorePatches; x++)
            {
                var patch = middle + z * ground.PatchesWide + x;
                if (patch < 0 || patch >= distances.Length || ground.Effort[patch] == 0) continue;
                var distance = Vector2.Distance(ground.MiddleOf(patch), place);
                if (distance <= CorePatches && ground.CanWalkStraight(place, ground.MiddleOf(patch))) Reach(patch, distance * ground.Hardness[patch]);
            }
    }

    /// <summary>Moves the wave on over a number of patches, or until it covers a point; returns how many patches it took.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int Spread(int patches, Vector2 to)
    {
        var goal = ground.OpenPatchNear(to);
        int patchesWide = ground.PatchesWide, patchesDone = 0;
        while (waiting > 0 && patchesDone < patches && distances[goal] > belt * BeltMetres - margin)
        {
            ref var count = ref counts[belt % Belts];
            if (count == 0)
            {
                belt++;
                continue;
            }
            var patch = belts[belt % Belts][--count];
            waiting--;
            if (!isWaiting[patch]) continue;
            isWaiting[patch] = false;
            patchesDone++;
            UpdateDistance(patch - 1, distances[patch], patchesWide);
            UpdateDistance(patch + 1, distances[patch], patchesWide);
            UpdateDistance(patch - patchesWide, distances[patch], patchesWide);
            UpdateDistance(patch + patchesWide, distances[patch], patchesWide);
        }
        return patchesDone;
    }

    /// <summary>Whether the wave has passed a point, so that the way from there is known.</summary>
    public bool Covers(Vector2 at)
    {
        var distance = distances[ground.OpenPatchNear(at)];
        return waiting > 0 ? distance <= belt * BeltMetres - margin : distance < float.PositiveInfinity;
    }

    /// <summary>Returns the distance from a covered point to the place.</summary>
    public float Distance(Vector2 at)
    {
        var patch = ground.OpenPatchNear(at);
        return distances[patch] + Vector2.Dot(at - ground.MiddleOf(patch), Slope(patch));
    }

    /// <summary>
    /// Returns the direction in which the way leads on from a covered point: a mix of the patches around, or it would turn in jerks.
    /// </summary>
    public Vector2 Way(Vector2 at)
    {
        var patch = ground.PatchOf(at - new Vector2(.5f));
        var share = Vector2.Clamp(at - ground.MiddleOf(patch), Vector2.Zero, Vector2.One);
        var near = Mix(Slope(patch), Slope(patch + 1), share.X);
        var beyond = Mix(Slope(patch + ground.PatchesWide), Slope(patch + ground.PatchesWide + 1), share.X);
        return -Mix(near, beyond, share.Y).Unit();

        // The library's own interpolation rounds differently where a processor can multiply and add at once.
        static Vector2 Mix(Vector2 from, Vector2 to, float share) => from + (to - from) * share;
    }

    /// <summary>Returns how the distance grows across a patch. Walls don't count, but nothing leads toward them.</summary>
    private Vector2 Slope(int patch)
    {
        var here = distances[patch];
        return here == float.PositiveInfinity
            ? Vector2.Zero
            : new(
                Rise(distances[patch - 1], distances[patch + 1]),
                Rise(distances[patch - ground.PatchesWide], distances[patch + ground.PatchesWide]));

        float Rise(float before, float after) => (before, after) switch
        {
            (float.PositiveInfinity, float.PositiveInfinity) => 0,
            (float.PositiveInfinity, _) => MathF.Min(after - here, 0),
            (_, float.PositiveInfinity) => MathF.Max(here - before, 0),
            _ => (after - before) / 2,
        };
    }

    /// <summary>Computes a patch's distance from those of its neighbours, one of which the wave has just reached.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void UpdateDistance(int patch, float reached, int patchesWide)
    {
        var effort = ground.Effort[patch];
        if (effort == 0 || distances[patch] <= reached) return;
        effort += jams[patch];
        var across = MathF.Min(distances[patch - 1], distances[patch + 1]);
        var along = MathF.Min(distances[patch - patchesWide], distances[patch + patchesWide]);
        var difference = across - along;
        // The wave comes slantwise between two neighbours, or straight from the nearer one.
        var distance = MathF.Abs(difference) < effort
            ? (across + along + MathF.Sqrt(2 * effort * effort - difference * difference)) / 2
            : MathF.Min(across, along) + effort;
        if (distance < distances[patch] - .001f) Reach(patch, distance);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Reach(int patch, float distance)
    {
        (distances[patch], isWaiting[patch]) = (distance, true);
        var beltIndex = Math.Max((int)(distance / BeltMetres), belt) % Belts;
        if (counts[beltIndex] == belts[beltIndex].Length) Array.Resize(ref belts[beltIndex], counts[beltIndex] * 2);
        belts[beltIndex][counts[beltIndex]++] = patch;
        waiting++;
    }
}
