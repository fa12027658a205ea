using System.Numerics;
using System.Runtime.CompilerServices;
using static System.MathF;

namespace Engine.Numerics;

/// <summary>Smooth random patterns, repeatable and the same on every machine.</summary>
public static class Noise
{
    /// <summary>Returns soft hills from 0 to 1, one every unit or so.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Soft(float x, float y)
    {
        float left = Floor(x), low = Floor(y);
        int i = (int)left, j = (int)low;
        float u = Ease(x - left), v = Ease(y - low);
        float bottom = Hash(i, j) + (Hash(i + 1, j) - Hash(i, j)) * u;
        float top = Hash(i, j + 1) + (Hash(i + 1, j + 1) - Hash(i, j + 1)) * u;
        return bottom + (top - bottom) * v;
    }

    /// <summary>Returns lumps in space of about a unit, from 0 to 1.</summary>
    public static float Soft(int seed, Vector3 point)
    {
        int x = (int)Floor(point.X), y = (int)Floor(point.Y), z = (int)Floor(point.Z);
        float u = Ease(point.X - x), v = Ease(point.Y - y), w = Ease(point.Z - z);
        return float.Lerp(
            float.Lerp(Row(0, 0), Row(1, 0), v),
            float.Lerp(Row(0, 1), Row(1, 1), v), w);

        float Row(int up, int away) =>
            float.Lerp(Hash(seed, x, y + up, z + away), Hash(seed, x + 1, y + up, z + away), u);
    }

    /// <summary>Returns hills upon hills: each octave is half as wide and half as high as the last.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Layered(float x, float y, int octaves)
    {
        float sum = 0, weight = .5f, total = 0;
        for (int octave = 0; octave < octaves; octave++)
        {
            sum += weight * Soft(x, y);
            total += weight;
            weight *= .5f;
            // Halves the width of the hills, and turns and shifts each octave, so that the grids of two never line up.
            (x, y) = (x * 1.6f - y * 1.2f + 17.3f, x * 1.2f + y * 1.6f - 9.1f);
        }
        return sum / total;
    }

    /// <summary>
    /// Returns hills upon hills for a tile from 0 to 1 whose edges meet when it repeats. <paramref name="hills"/> of the widest fit
    /// across it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Tiled(float x, float y, int hills, int octaves)
    {
        float sum = 0, weight = .5f, total = 0;
        for (int octave = 0; octave < octaves; octave++, hills *= 2, weight *= .5f)
        {
            float left = Floor(x * hills), low = Floor(y * hills), u = Ease(x * hills - left), v = Ease(y * hills - low);
            float bottom = Corner(0, 0) + (Corner(1, 0) - Corner(0, 0)) * u, top = Corner(0, 1) + (Corner(1, 1) - Corner(0, 1)) * u;
            sum += weight * (bottom + (top - bottom) * v);
            total += weight;

            // Each octave takes its hills from another place of the grid.
            float Corner(int right, int up) => Hash(((int)left + right) % hills + octave * 977, ((int)low + up) % hills);
        }
        return sum / total;
    }

    /// <summary>Returns sharp crests with smooth flanks, like mountains, from 0 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Crested(float x, float y, int octaves)
    {
        float sum = 0, weight = .5f, total = 0, detail = 1;
        for (int octave = 0; octave < octaves; octave++)
        {
            float crest = 1 - Abs(2 * Soft(x, y) - 1);
            crest *= crest;
            sum += weight * crest * detail;
            total += weight;
            weight *= .5f;
            // Smaller crests stand on larger ones, and not in the valleys between.
            detail = Math.Clamp(crest * 1.6f, 0, 1);
            (x, y) = (x * 1.6f - y * 1.2f + 31.7f, x * 1.2f + y * 1.6f + 4.9f);
        }
        return sum / total;
    }

    /// <summary>Returns a smooth number that wanders about a half, is a half on every whole point, and seldom comes near 0 or 1.</summary>
    public static float Gradient(float x, float y)
    {
        float left = Floor(x), low = Floor(y);
        int i = (int)left, j = (int)low;
        (x, y) = (x - left, y - low);
        // Rounder than Ease: the curvature, too, is zero at the grid's lines, so none of them shows.
        float u = x * x * x * (x * (x * 6 - 15) + 10), v = y * y * y * (y * (y * 6 - 15) + 10);
        var bottom = float.Lerp(Slope(i, j, x, y), Slope(i + 1, j, x - 1, y), u);
        var top = float.Lerp(Slope(i, j + 1, x, y - 1), Slope(i + 1, j + 1, x - 1, y - 1), u);
        // The slopes add up to .71 at most, so this stays between 0 and 1.
        return .5f + .7f * float.Lerp(bottom, top, v);
    }

    /// <summary>Returns a fixed number from 0 to 1 for every point of a grid.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Hash(int x, int y)
    {
        // Large odd factors and shifts mix the bits until every one of x and y has changed about half of the result's.
        uint mixed = (uint)x * 0x8DA6B343u ^ (uint)y * 0xD8163841u;
        mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
        mixed = (mixed ^ mixed >> 12) * 0x297A2D39u;
        return (mixed ^ mixed >> 15) / 4294967296f;
    }

    /// <summary>Returns a fixed number from 0 to 1 for every point of a grid in space.</summary>
    public static float Hash(int seed, int x, int y, int z)
    {
        uint mixed = (uint)(seed * 374761393 + x * 668265263 + y * 1274126177 + z * 1103515245);
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        mixed ^= mixed >> 16;
        return (mixed & 0xffff) / 65535f;
    }

    /// <summary>Returns a fixed number from -1 to 1 for every point of a grid in space, for things that vary to both sides.</summary>
    public static float Uneven(int seed, int x, int y = 0, int z = 0) => Hash(seed, x, y, z) * 2 - 1;

    /// <summary>Returns lumps of about a unit, from -1 to 1.</summary>
    public static float Lumps(int seed, Vector3 point) => Soft(seed, point) * 2 - 1;

    // The sines of sixteen directions, written out because computed ones differ from machine to machine.
    private static ReadOnlySpan<float> Compass =>
        [0, .38268343f, .70710678f, .92387953f, 1, .92387953f, .70710678f, .38268343f,
            0, -.38268343f, -.70710678f, -.92387953f, -1, -.92387953f, -.70710678f, -.38268343f];

    /// <summary>Returns the height, at an offset from a point of the grid, of a plane that rises there in a random direction.</summary>
    private static float Slope(int i, int j, float x, float y)
    {
        var direction = (int)(Hash(i, j) * 16) & 15;
        // Four sixteenths of a turn further on the sine is the cosine.
        return Compass[direction] * x + Compass[(direction + 4) & 15] * y;
    }

    /// <summary>Does as <see cref="Smooth.Ease"/> does, but without its limits, which a place between two grid lines doesn't need.</summary>
    private static float Ease(float t) => t * t * (3 - 2 * t);
}
