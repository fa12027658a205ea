using Engine.Graphics;

namespace Content.Land;

/// <summary>
/// What the ground is like, painted over twice the disc's breadth. Red: how dry it is. Green: how worn, so far only in the
/// middle, where all ways meet. Blue: ruts and bare patches. Whoever lays out an arena wears its paths into a copy.
/// </summary>
public static class GroundMask
{
    public const int Size = 1024;

    public static Texture Paint()
    {
        var pixels = new byte[Size * Size * 4];
        Parallel.For(0, Size, row =>
        {
            var z = (row + .5f) / Size * Ground.MaskSize - Ground.MaskSize / 2;
            for (var column = 0; column < Size; column++)
            {
                var x = (column + .5f) / Size * Ground.MaskSize - Ground.MaskSize / 2;
                var at = (row * Size + column) * 4;
                pixels[at] = (byte)(Ground.Dry(x, z) * 255);
                pixels[at + 1] = (byte)(Ground.Trodden(x, z) * 255);
                pixels[at + 2] = (byte)(Ground.Bare(x, z) * 110);
                pixels[at + 3] = 255;
            }
        });
        return new(Size, Size, pixels, name: "GroundMask") { Repeats = false };
    }
}
