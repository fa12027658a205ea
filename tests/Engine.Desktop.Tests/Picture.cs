using System.Numerics;
using Engine.Graphics;

namespace Engine.Desktop.Tests;

/// <summary>A finished picture whose colours a test can read. Points are given as shares of its width and height, from the lower left.</summary>
internal sealed class Picture(Texture texture, Camera? camera)
{
    /// <summary>Returns the mean colour around a point.</summary>
    public Vector3 At(float x, float y, int reach = 2)
    {
        var (sum, count) = (Vector3.Zero, 0);
        int column = (int)(x * texture.Width), row = (int)(y * texture.Height);
        for (var v = Math.Max(0, row - reach); v <= Math.Min(texture.Height - 1, row + reach); v++)
            for (var u = Math.Max(0, column - reach); u <= Math.Min(texture.Width - 1, column + reach); u++, count++)
                sum += Pixel(u, v);
        return sum / count;
    }

    /// <summary>Returns the mean colour around the point where a place in the world is seen.</summary>
    public Vector3 At(Vector3 place)
    {
        var seen = camera!.WorldToViewport(place);
        Assert.True(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"{place} isn't in the picture");
        return At(seen.X, seen.Y);
    }

    public float Light(float x, float y) => Brightness(At(x, y));

    public float Light(Vector3 place) => Brightness(At(place));

    /// <summary>Returns the number of clearly different colours, counted in steps of a sixteenth.</summary>
    public int Colours()
    {
        HashSet<(int, int, int)> seen = [];
        for (var v = 0; v < texture.Height; v += 2)
            for (var u = 0; u < texture.Width; u += 2)
            {
                var pixel = Pixel(u, v) * 16;
                seen.Add(((int)pixel.X, (int)pixel.Y, (int)pixel.Z));
            }
        return seen.Count;
    }

    /// <summary>Returns the share of pixels that clearly differ from another picture of the same size.</summary>
    public float Difference(Picture other)
    {
        var differing = 0;
        for (var v = 0; v < texture.Height; v++)
            for (var u = 0; u < texture.Width; u++)
                if (Vector3.Distance(Pixel(u, v), other.Pixel(u, v)) > .06f) differing++;
        return (float)differing / (texture.Width * texture.Height);
    }

    private static float Brightness(Vector3 colour) => Vector3.Dot(colour, new(.3f, .6f, .1f));

    private Vector3 Pixel(int u, int v)
    {
        var at = (v * texture.Width + u) * 4;
        return new Vector3(texture.Pixels[at], texture.Pixels[at + 1], texture.Pixels[at + 2]) / 255;
    }
}
