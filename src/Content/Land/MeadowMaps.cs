using Engine;

namespace Content.Land;

/// <summary>
/// Maps from which the meadow grows, with a byte for each cell of a square around the middle, in rows along z. Tone is low on bare
/// earth; Pond is above half inside a pond.
/// </summary>
public sealed record MeadowMaps(float Extent, int Resolution, byte[] Coverage, byte[] Tone, byte[] Dryness, byte[] Pond)
{
    /// <summary>Tone of damp turf, and how much higher that of straw is.</summary>
    public const float DampTone = .42f, ToneRange = .36f;

    public static MeadowMaps Measure(float extent = 30, int resolution = 128)
    {
        MeadowMaps maps = new(extent, resolution, Empty(), Empty(), Empty(), Empty());
        var cell = 2 * extent / resolution;
        AllCores.For(0, resolution, row =>
        {
            for (var column = 0; column < resolution; column++)
            {
                float x = (column + .5f) * cell - extent, z = (row + .5f) * cell - extent;
                var at = row * resolution + column;
                float dry = Ground.Dryness(x, z), bare = Ground.EarthShare(x, z);
                maps.Coverage[at] = Byte(Ground.GrassDensity(x, z));
                maps.Tone[at] = Byte((DampTone + ToneRange * dry) * (1 - .5f * bare));
                maps.Dryness[at] = Byte(dry);
                maps.Pond[at] = Byte(Ground.PondShare(x, z));
            }
        });
        return maps;

        byte[] Empty() => new byte[resolution * resolution];
    }

    /// <summary>Returns a map's value between its cells, from 0 to 1, or 0 outside.</summary>
    public float Sample(byte[] map, float x, float z)
    {
        if (map.Length != Resolution * Resolution) return 0;
        var cell = 2 * Extent / Resolution;
        float right = (x + Extent) / cell - .5f, ahead = (z + Extent) / cell - .5f;
        int column = (int)MathF.Floor(right), row = (int)MathF.Floor(ahead);
        float across = right - column, along = ahead - row;
        return float.Lerp(float.Lerp(At(0, 0), At(1, 0), across), float.Lerp(At(0, 1), At(1, 1), across), along);

        float At(int east, int north) =>
            (uint)(column + east) < Resolution && (uint)(row + north) < Resolution
                ? map[column + east + (row + north) * Resolution] / 255f : 0;
    }

    private static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255);
}
