using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Land;

/// <summary>The grass of one square.</summary>
/// <param name="OverPond">Whether it grows over a pond.</param>
/// <param name="Thinnable">Whether it is hidden at a shorter distance than the rest.</param>
public readonly record struct MeadowChunk(Mesh Mesh, bool OverPond, bool Thinnable);

/// <summary>
/// A meadow, the same on each machine. Each vertex of its meshes is a fan of blades: its position is the root, its texture coordinates
/// hold half of the width, and its colour's alpha tells how dry it is.
/// </summary>
public static class Meadow
{
    private const int Seed = 31337;

    /// <summary>Number of tufts of which one stays when the meadow is thinned.</summary>
    private const int TuftsPerKept = 3;

    /// <summary>Metres along each side of a patch, whose blades lie together in the mesh.</summary>
    private const float PatchSize = 3.4f;

    /// <summary>Metres over which the blades of a tuft are spread, so that no bare ground shows between tufts.</summary>
    private const float TuftSpread = .5f;

    /// <summary>Metres that blades reach from their root, with all that wind and bodies do to them.</summary>
    private static readonly Vector3 BladeReach = new(.6f, .8f, .6f);

    /// <summary>Colours of the grass, from damp turf over fresh grass to straw.</summary>
    private static readonly Vector3[] GrassColours = [new(.4896f, .6256f, .476f), new(.792f, .9f, .81f), new(1.456f, 1.2544f, .784f)];

    public static List<MeadowChunk> Grow(MeadowMaps maps, float tuftsPerSquareMetre, float chunkSize)
    {
        var (extent, cells) = (maps.Extent, maps.Resolution);
        var side = (int)MathF.Ceiling(2 * extent / chunkSize);
        var cell = 2 * extent / cells;
        Dice dice = new(Seed);
        Dictionary<int, Buffer> chunks = [];
        var tuft = 0;
        for (var row = 0; row < cells; row++)
            for (var column = 0; column < cells; column++)
            {
                var covered = maps.Coverage[column + row * cells] / 255f;
                if (covered <= 0) continue;
                var wanted = cell * cell * tuftsPerSquareMetre * covered;
                var count = (int)wanted;
                if (dice.Next() < wanted - count) count++;
                for (; count > 0; count--, tuft++)
                {
                    var x = cell * (column + dice.Next()) - extent;
                    var z = cell * (row + dice.Next()) - extent;
                    var pond = maps.Sample(maps.Pond, x, z) > .5f;
                    var thin = tuft % TuftsPerKept != 0;
                    int chunkX = ChunkAt(x), chunkZ = ChunkAt(z);

                    // Grass over a pond and grass that can be thinned are chunks of their own, told apart by the two lowest bits.
                    var chunkKey = (chunkX + chunkZ * side) * 4 + (pond ? 2 : 0) + (thin ? 1 : 0);
                    if (!chunks.TryGetValue(chunkKey, out var chunk)) chunks[chunkKey] = chunk = new();
                    AddTuft(chunk, x, z, maps.Sample(maps.Tone, x, z), maps.Sample(maps.Dryness, x, z), dice);
                }
            }
        return [.. chunks.Select(chunk => new MeadowChunk(chunk.Value.ToMesh(), (chunk.Key & 2) != 0, (chunk.Key & 1) != 0))];

        int ChunkAt(float at) => Math.Clamp((int)MathF.Floor((at + extent) / chunkSize), 0, side - 1);
    }

    /// <summary>Returns the box in which the blades of a mesh move.</summary>
    public static Bounds Around(Mesh grass)
    {
        var roots = Bounds.Of(grass.Positions);
        return new(roots.Low - BladeReach with { Y = 0 }, roots.High + BladeReach);
    }

    private static void AddTuft(Buffer into, float x, float z, float tone, float dry, Dice dice)
    {
        var tint = Math.Clamp((tone - MeadowMaps.DampTone) / MeadowMaps.ToneRange, 0, 1) * 2;
        var colour = tint < 1 ? Vector3.Lerp(GrassColours[0], GrassColours[1], tint) : Vector3.Lerp(GrassColours[1], GrassColours[2], tint - 1);
        var blades = 3 + dice.Below(3);
        for (var blade = 0; blade < blades; blade++)
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            var halfWidth = (dice.Next() * .04f + .055f) / 2;
            Vector3 root = new(x + (dice.Next() - .5f) * TuftSpread, -.02f, z + (dice.Next() - .5f) * TuftSpread);
            // The shader multiplies the colours by 1.5, since those of a vertex end at 1.
            var light = (dice.Next() * .24f + .88f) / 1.5f;
            var dryness = dry * .75f + dice.Next() * .12f;
            var packed = Vector4.Clamp(new(colour * light, dryness), Vector4.Zero, Vector4.One);
            into.Add(new(root, new(cos * halfWidth, sin * halfWidth, 0, 0), packed));
        }
    }

    private sealed class Buffer
    {
        private readonly List<Fan> fans = [];

        public void Add(in Fan fan) => fans.Add(fan);

        public Mesh ToMesh()
        {
            // Blades are sorted by patches, so that those outside the view can be skipped together.
            Fan[] ordered = [.. fans.OrderBy(static fan => Patch(fan.Root.X)).ThenBy(static fan => Patch(fan.Root.Z))];
            Mesh mesh = new("MeadowChunk")
            {
                IsPoints = true,
                Positions = [.. ordered.Select(static fan => fan.Root)],
                Colours = [.. ordered.Select(static fan => fan.Colour)],
                Uv0 = [.. ordered.Select(static fan => fan.Half)],
                Triangles = [.. Enumerable.Range(0, ordered.Length)],
            };
            mesh.Bounds = Around(mesh);
            return mesh;
        }

        private static int Patch(float at) => (int)MathF.Floor(at / PatchSize);
    }

    private readonly record struct Fan(Vector3 Root, Vector4 Half, Vector4 Colour);
}
