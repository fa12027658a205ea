using System.Runtime.CompilerServices;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Campaign.Mountains;

/// <summary>
/// The ground's mesh, made of flat facets: small near the camera and large far away, each with one colour and its own baked light.
/// </summary>
public static class Relief
{
    private static readonly Vector3 Meadow = new(.43f, .45f, .21f), Straw = new(.63f, .52f, .29f), Wood = new(.2f, .25f, .15f),
        Rock = new(.48f, .44f, .385f), Shale = new(.32f, .315f, .31f), Snow = new(.93f, .94f, .97f), Deep = new(.1f, .3f, .35f),
        Shore = new(.3f, .52f, .52f);

    public static Mesh Cut(MountainHeights land)
    {
        List<float> rows = [];
        for (float z = -70, step; z < 150; z += step)
        {
            rows.Add(z);
            step = Max(1.02f, .95f + (z + 10) * .016f);
        }
        const int columns = 236;
        var points = new Vector3[rows.Count * (columns + 1)];
        AllCores.For(0, rows.Count, row =>
        {
            for (var column = 0; column <= columns; column++)
            {
                // Each row is as wide as the view at its distance. Points are moved a little at random, so that no grid can be seen.
                float half = 122 + Max(rows[row] + 30, 0) * .8f, gap = 2 * half / columns;
                float x = (column - columns / 2f) * gap + (Hash(column, row) - .5f) * gap * .62f;
                float z = rows[row] + (Hash(column + 71, row) - .5f) * gap * .5f;
                points[row * (columns + 1) + column] = land.On(x, z);
            }
        });
        var faces = new (Vector3 A, Vector3 B, Vector3 C)[(rows.Count - 1) * columns * 2];
        for (var row = 0; row + 1 < rows.Count; row++)
            for (var column = 0; column < columns; column++)
            {
                var cell = row * (columns + 1) + column;
                Vector3 a = points[cell], b = points[cell + columns + 1], c = points[cell + columns + 2], d = points[cell + 1];
                var first = (row * columns + column) * 2;
                // Each cell is split along its flatter diagonal, so that ridges stay whole.
                if (Abs(a.Y - c.Y) < Abs(b.Y - d.Y)) (faces[first], faces[first + 1]) = ((a, b, c), (a, c, d));
                else (faces[first], faces[first + 1]) = ((a, b, d), (b, c, d));
            }
        Mesh mesh = new("Relief")
        {
            Positions = new Vector3[faces.Length * 3], Normals = new Vector3[faces.Length * 3],
            Colours = new Vector4[faces.Length * 3],
            Uv0 = new Vector4[faces.Length * 3], Triangles = [.. Enumerable.Range(0, faces.Length * 3)],
        };
        AllCores.For(0, faces.Length, i =>
        {
            var (a, b, c) = faces[i];
            var middle = (a + b + c) / 3;
            var faceNormal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            var normal = Vector3.Normalize(faceNormal + land.Normal(middle, 1.4f) * .6f);
            var colour = Ground(middle, faceNormal, i);
            float sun = land.SunShareAt(middle + faceNormal * .15f, CampaignLight.ToSun), sky = .35f + .65f * land.SkyShareAt(middle);
            for (var corner = 0; corner < 3; corner++)
            {
                var vertex = i * 3 + corner;
                mesh.Positions[vertex] = corner == 0 ? a : corner == 1 ? b : c;
                mesh.Normals[vertex] = normal;
                mesh.Colours[vertex] = new(colour, sun);
                mesh.Uv0[vertex] = new(sky, 0, 0, 0);
            }
        });
        return mesh.WithBounds();
    }

    /// <summary>Returns how dense the wood is at a place, from 0 to 1.</summary>
    public static float WoodDensityAt(Vector3 at, Vector3 normal)
    {
        var (away, _) = Trail.Nearest(at.X, at.Z);
        if (MountainHeights.LakeShareAt(at.X, at.Z) > 0 || away < 1.6f || River.Nearest(at.X, at.Z).Away < 2.6f) return 0;
        foreach (var place in CampaignVillage.All)
            if (Vector2.Distance(place.Spot, new(at.X, at.Z)) < 5.2f) return 0;
        var patch = Layered(at.X / 11 + 40, at.Z / 11, 3);
        return Step(.45f, .6f, patch + .1f * Step(12, 2, at.Y)) * Step(27, 19, at.Y) * Step(.6f, .78f, normal.Y);
    }

    /// <summary>Returns the colour of the ground at a place.</summary>
    /// <param name="facet">Number of the facet, since neighbouring ones differ a little.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector3 Ground(Vector3 at, Vector3 normal, int facet)
    {
        var water = MountainHeights.LakeShareAt(at.X, at.Z);
        if (water > .1f) return Vector3.Lerp(Shore, Deep, water) * (.95f + .1f * Hash(facet, 3));
        float patch = Layered(at.X / 13, at.Z / 13, 3), stray = Hash(facet, 1) - .5f;
        var ground = Vector3.Lerp(Meadow, Straw, Step(.32f, .66f, patch + at.Y * .006f));
        ground = Vector3.Lerp(ground, Wood, .75f * WoodDensityAt(at, normal));
        foreach (var place in CampaignVillage.All)
            ground = Vector3.Lerp(ground, Meadow * .82f, .8f * Step(9, 4, Vector2.Distance(place.Spot, new(at.X, at.Z))));
        var stone = Vector3.Lerp(Rock, Shale, Step(.3f, .7f, Layered(at.X / 5 + 9, at.Y / 3, 2)));
        var land = Vector3.Lerp(ground, stone, Max(Step(.8f, .66f, normal.Y + stray * .1f), Step(25, 33, at.Y + 8 * patch)));
        land = Vector3.Lerp(land, Snow, Step(29, 35, at.Y + 12 * (patch - .5f) + 3 * stray) * Step(.34f, .52f, normal.Y));
        return land * (1 + .13f * stray);
    }
}
