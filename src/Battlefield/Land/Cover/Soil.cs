using System.Runtime.CompilerServices;
using Battlefield.Land.Form;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Land.Cover;

/// <summary>
/// Paints the state of the ground of a whole battle into one texture. Red: how dry it is. Green: how worn by feet and wheels. Blue:
/// ruts and bare patches. Alpha: how much light reaches it past trees, rocks and buildings.
/// </summary>
public static class Soil
{
    private const int Size = 1536;

    /// <summary>Metres from the middle of a road and of a yard within which the ground is worn.</summary>
    private const float RoadHalfWidth = 1.75f, YardRadius = 6.2f;

    /// <summary>Returns the matrix from the world to the inner half of the mask, where shaders look for it.</summary>
    public static Matrix4x4 PaintMask(LandForm land)
    {
        var size = land.High - land.Low;
        return new(2 / size.X, 0, 0, 0, 0, 0, 0, 0, 0, 2 / size.Y, 0, 0, -2 * land.Low.X / size.X - .5f,
            -2 * land.Low.Y / size.Y - .5f, 0, 1);
    }

    /// <summary>Returns how dry the grass is at a place, from 0 to 1 and somewhat beyond.</summary>
    public static float DrynessAt(float x, float z) => .5f + (Layered(x * .028f + 3, z * .028f - 8, 3) - .5f) * 2.4f;

    /// <param name="shade">Things that darken the ground around them: where, how far, and how much.</param>
    public static Texture Paint(LandForm land, Fields fields, RoadNet paths, IReadOnlyList<(Vector2 At, float Reach, float Dark)> shade)
    {
        var size = land.High - land.Low;
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, row =>
        {
            var z = land.Low.Y + (row + .5f) / Size * size.Y;
            for (var column = 0; column < Size; column++)
            {
                var x = land.Low.X + (column + .5f) / Size * size.X;
                var (dry, worn, bare) = StateAt(land, fields, paths, x, z);
                var pixel = (row * Size + column) * 4;
                pixels[pixel] = (byte)(255 * dry);
                pixels[pixel + 1] = (byte)(255 * worn);
                pixels[pixel + 2] = (byte)(255 * bare);
                pixels[pixel + 3] = 255;
            }
        });
        foreach (var (place, reach, darkness) in shade) Darken(pixels, (place - land.Low) / size * Size, new Vector2(reach) / size * Size, darkness);
        return new(Size, Size, pixels, name: "Soil") { Repeats = false };
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (float Dry, float Worn, float Bare) StateAt(LandForm land, Fields fields, RoadNet paths, float x, float z)
    {
        var (worn, rut) = WearAt(land, paths, x, z);
        var bare = Step(.62f, .74f, Layered(x * .11f + 71, z * .11f + 5, 3));
        var dry = Math.Clamp(DrynessAt(x, z) + (Layered(x * .2f, z * .2f + 31, 2) - .5f) * .5f, 0, 1);
        var fieldDepth = fields.Depth(x, z);
        if (fieldDepth > 0)
        {
            // Crops and furrows form rows, which run across on ploughed fields.
            var (crop, tilled) = (fields.CropAt(x, z), Step(.5f, 1.6f, fieldDepth) * (1 - worn));
            var furrow = Step(.25f, .75f, .5f + .5f * MathF.Sin((crop == Crop.Ploughed ? z : x) * 3.4f + Soft(x * .2f, z * .2f) * 2));
            dry = float.Lerp(dry, crop == Crop.Winter ? .1f : .84f, tilled);
            bare = float.Lerp(bare, furrow * (crop == Crop.Winter ? .9f : 1.3f), tilled);
            if (crop == Crop.Ploughed) worn = MathF.Max(worn, tilled * (.5f + .3f * furrow));
        }
        return (dry, worn, Math.Max(rut * worn, bare * .34f));
    }

    /// <summary>
    /// Returns how feet, wheels and houses have worn the ground, and how deep its ruts are. Noise frays the edges; it is read only where it
    /// can make a difference, since this is asked for millions of places.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (float Worn, float Rut) WearAt(LandForm land, RoadNet paths, float x, float z)
    {
        var (worn, rut) = (0f, 0f);
        var wander = Soft(x * .16f, z * .16f + 40) - .5f;
        var road = land.RoadDistance(x + wander * 2.2f, z - wander * 2.2f);
        if (road < RoadHalfWidth + 2) worn = Step(RoadHalfWidth + 1.3f, RoadHalfWidth - .7f, road + (Soft(x * .09f + 5, z * .09f) - .5f) * 1.3f);
        var yard = land.YardDistance(x, z);
        if (yard < YardRadius + 4.2f)
            worn = Math.Max(worn, .92f * Step(YardRadius + 1.6f, YardRadius - 2.6f, yard + (Layered(x * .22f, z * .22f, 2) - .5f) * 5));
        var path = paths.Distance(x, z);
        if (path < 1.2f) worn = Math.Max(worn, .68f * Step(.85f, .3f, path + (Soft(x * .5f, z * .5f) - .5f) * .5f));
        // Grass grows back between the ruts and beside them.
        if (road < .75f) worn *= 1 - .4f * Step(.75f, .1f, road) * Step(.3f, .7f, .4f * Soft(x * .13f, z * .13f) + .6f * Soft(x * .8f, z * .8f + 7));
        if (road < 1.5f) rut = Step(.55f, .15f, MathF.Abs(road - .85f)) * (.45f + .55f * Step(.3f, .6f, Soft(x * .17f + 9, z * .17f)));
        return (worn, rut);
    }

    /// <summary>Darkens the ground below a thing, and less and less towards its reach.</summary>
    private static void Darken(byte[] pixels, Vector2 middle, Vector2 radius, float darkness)
    {
        for (var row = (int)(middle.Y - radius.Y); row <= middle.Y + radius.Y; row++)
            for (var column = (int)(middle.X - radius.X); column <= middle.X + radius.X; column++)
            {
                if ((uint)row >= Size || (uint)column >= Size) continue;
                var distance = ((new Vector2(column, row) - middle) / radius).Length();
                ref var light = ref pixels[(row * Size + column) * 4 + 3];
                light = (byte)(light * (1 - darkness * Step(1, .2f, distance)));
            }
    }
}
