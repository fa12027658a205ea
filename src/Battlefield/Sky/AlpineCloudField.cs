namespace Battlefield.Sky;

/// <summary>How much cloud there is over a land and how dense it is, on a tile that repeats without seams.</summary>
public static class AlpineCloudField
{
    public const int Size = 256;

    /// <summary>Tiles per second by which the wind carries the clouds.</summary>
    private const double DriftAlongX = .0066, DriftAlongZ = .0033;

    /// <summary>Strength of the noise at which clouds begin, and how much more makes the sky fully covered.</summary>
    private const float FirstCloud = .39f, FullCover = .24f;

    private static readonly Lazy<Texture> Shared = new(static () => DiskCache.Get(CreateTexture));

    /// <summary>The texture that all lands share. Other threads may be the first to ask for it.</summary>
    public static Texture Texture => Shared.Value;

    /// <summary>Returns how far the wind has carried the tile; whole tiles don't count.</summary>
    public static Vector4 DriftAt(double elapsed) => new((float)(DriftAlongX * elapsed % 1), (float)(DriftAlongZ * elapsed % 1), 0, 0);

    public static (float Cover, float Density) Sample(float u, float v)
    {
        float broad = Periodic(u, v, frequency: 5, seed: 17), lumps = Periodic(u, v, 13, 41), wisps = Periodic(u, v, 29, 73);
        return (Smooth.Ease((.7f * broad + .23f * lumps + .07f * wisps - FirstCloud) / FullCover), Math.Clamp(.8f * broad + .2f * lumps, 0, 1));
    }

    /// <summary>Returns noise that repeats after 1 in both directions.</summary>
    private static float Periodic(float u, float v, float frequency, float seed)
    {
        (u, v) = (u - MathF.Floor(u), v - MathF.Floor(v));
        float x = u * frequency + seed, y = v * frequency + seed;
        return float.Lerp(
            float.Lerp(Noise.Gradient(x, y), Noise.Gradient(x - frequency, y), u),
            float.Lerp(Noise.Gradient(x, y - frequency), Noise.Gradient(x - frequency, y - frequency), u), v);
    }

    private static Texture CreateTexture()
    {
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, row =>
        {
            for (var column = 0; column < Size; column++)
            {
                var (cover, density) = Sample((float)column / Size, (float)row / Size);
                var at = (row * Size + column) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 3]) = ((byte)(255 * cover), (byte)(255 * density), 255);
            }
        });
        return new(Size, Size, pixels, name: "Alpine shared cloud field");
    }
}
