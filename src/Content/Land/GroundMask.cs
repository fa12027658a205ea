using Engine;
using Engine.Graphics;

namespace Content.Land;

/// <summary>
/// A texture that describes the ground, twice as wide as the disc. Red: how dry it is. Green: how worn, at first only in the middle,
/// where all paths meet. Blue: ruts and bare patches. An arena draws its own paths into a copy.
/// </summary>
public static class GroundMask
{
    public const int Size = 1024;

    public static Texture Paint()
    {
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, row =>
        {
            var z = (row + .5f) / Size * Ground.MaskSize - Ground.MaskSize / 2;
            for (var column = 0; column < Size; column++)
            {
                var x = (column + .5f) / Size * Ground.MaskSize - Ground.MaskSize / 2;
                var at = (row * Size + column) * 4;
                pixels[at] = (byte)(Ground.Dryness(x, z) * 255);
                pixels[at + 1] = (byte)(Ground.Trodden(x, z) * 255);
                pixels[at + 2] = (byte)(Ground.EarthShare(x, z) * 110);
                pixels[at + 3] = 255;
            }
        });
        return new(Size, Size, pixels, name: "GroundMask") { Repeats = false };
    }
}
