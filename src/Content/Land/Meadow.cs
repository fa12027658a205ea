using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Land;

/// <summary>A square of grass: whether it grows over a pond, and whether a sparing picture leaves it out.</summary>
public readonly record struct MeadowChunk(Mesh Mesh, bool OverPond, bool Thinnable);

/// <summary>
/// A meadow of single-triangle blades, the same on every machine. A corner's first coordinates hold how high up its blade it
/// is, the second ones the blade's root; the alpha of its colour says how dry it is.
/// </summary>
public static class Meadow
{
    private const int Seed = 31337;

    /// <summary>One tuft in so many stays when the meadow is thinned.</summary>
    private const int Kept = 3;

    /// <summary>In metres.</summary>
    private const float PatchSize = 3.4f;

    /// <summary>How far the blades of a tuft stand apart: far enough that a meadow has no bald ground between its tufts.</summary>
    private const float Loose = .5f;

    /// <summary>From damp turf over grass to straw.</summary>
    private static readonly Vector3[] Stops = [new(.4896f, .6256f, .476f), new(.792f, .9f, .81f), new(1.456f, 1.2544f, .784f)];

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
                    var thin = tuft % Kept != 0;
                    int right = Cell(x), ahead = Cell(z);
                    var key = (right + ahead * side) * 4 + (pond ? 2 : 0) + (thin ? 1 : 0);
                    if (!chunks.TryGetValue(key, out var chunk)) chunks[key] = chunk = new();
                    AddTuft(chunk, x, z, maps.Sample(maps.Tone, x, z), maps.Sample(maps.Dryness, x, z), dice);
                }
            }
        return [.. chunks.Select(chunk => new MeadowChunk(chunk.Value.ToMesh(), (chunk.Key & 2) != 0, (chunk.Key & 1) != 0))];

        int Cell(float at) => Math.Clamp((int)MathF.Floor((at + extent) / chunkSize), 0, side - 1);
    }

    private static void AddTuft(Buffer into, float x, float z, float tone, float dry, Dice dice)
    {
        var share = Math.Clamp((tone - .42f) / .36f, 0, 1) * 2;
        var colour = share < 1 ? Vector3.Lerp(Stops[0], Stops[1], share) : Vector3.Lerp(Stops[1], Stops[2], share - 1);
        var blades = 3 + dice.Below(3);
        var tall = (1 - dry) * .25f + .75f;
        for (var blade = 0; blade < blades; blade++)
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            float lean = dice.Next() * .09f + .03f, right = (dice.Next() - .5f) * .08f, ahead = (dice.Next() - .5f) * .08f;
            float height = tall * (dice.Next() * .24f + .18f), half = (dice.Next() * .04f + .055f) / 2;
            float rootX = x + (dice.Next() - .5f) * Loose, rootZ = z + (dice.Next() - .5f) * Loose;
            var light = (dice.Next() * .24f + .88f) / 1.5f;
            var dryness = dry * .75f + dice.Next() * .12f;
            into.Add(
                new(rootX, -.02f, rootZ), new(colour * light, dryness),
                new(rootX - cos * half, -.02f, rootZ - sin * half), new(rootX + cos * half, -.02f, rootZ + sin * half),
                new(rootX + right - sin * lean, height - .02f, rootZ + ahead + cos * lean));
        }
    }

    private sealed class Buffer
    {
        private readonly List<Blade> blades = [];

        public void Add(Vector3 root, Vector4 colour, Vector3 left, Vector3 right, Vector3 tip)
        {
            blades.Add(new(root, Vector4.Clamp(colour, Vector4.Zero, Vector4.One), left, right, tip));
        }

        public Mesh ToMesh()
        {
            // Patch by patch, so that a picture can leave out those it doesn't show.
            Blade[] ordered = [.. blades.OrderBy(static blade => Patch(blade.Root.X)).ThenBy(static blade => Patch(blade.Root.Z))];
            Mesh mesh = new("MeadowChunk")
            {
                Positions = [.. ordered.SelectMany(static blade => new[] { blade.Left, blade.Right, blade.Tip })],
                Colours = [.. ordered.SelectMany(static blade => Enumerable.Repeat(blade.Colour, 3))],
                Uv0 = [.. ordered.SelectMany(static _ => new[] { default, default, Vector4.UnitX })],
                Uv1 = [.. ordered.SelectMany(static blade => Enumerable.Repeat(new Vector4(blade.Root, 0), 3))],
                Triangles = [.. Enumerable.Range(0, ordered.Length * 3)],
            };
            var around = Bounds.Of(mesh.Positions);
            Vector3 room = new(.5f, .25f, .5f);
            mesh.Bounds = new(around.Low - room, around.High + room);
            return mesh;
        }

        private static int Patch(float at) => (int)MathF.Floor(at / PatchSize);

        private readonly record struct Blade(Vector3 Root, Vector4 Colour, Vector3 Left, Vector3 Right, Vector3 Tip);
    }
}
