using System.Numerics;
using Content.Shaders;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>Makes flames at given places, all in one mesh.</summary>
internal static class Blaze
{
    private static readonly Vector2[] Corners = [new(-1, 0), new(1, 0), new(1, 1), new(-1, 1)];
    private static Material? material, torches;

    /// <summary>Material for flames that burn by day and night.</summary>
    public static Material Material => material ??= new(ContentShaders.Find("Varrow/Blaze"), "Blaze");

    /// <summary>Material for flames that burn only at night.</summary>
    public static Material Torches
    {
        get
        {
            if (torches is not null) return torches;
            torches = new(Material) { Name = "Torches" };
            torches.Set("_ByNight", 1f);
            return torches;
        }
    }

    /// <summary>Makes a mesh of flames that face the camera.</summary>
    /// <param name="flames">Places of the flames in x, y and z, and their heights in w.</param>
    public static Mesh Make(int seed, params ReadOnlySpan<Vector4> flames)
    {
        Dice dice = new(seed);
        Mesh mesh = new("Blaze") { Positions = new Vector3[flames.Length * 4], Uv0 = new Vector4[flames.Length * 4],
            Triangles = new int[flames.Length * 6] };
        for (var i = 0; i < flames.Length; i++)
        {
            var random = dice.Next();
            for (var corner = 0; corner < 4; corner++)
                (mesh.Positions[i * 4 + corner], mesh.Uv0[i * 4 + corner]) =
                    (flames[i].AsVector3(), new(Corners[corner], random, flames[i].W));
            ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
            for (var corner = 0; corner < 6; corner++) mesh.Triangles[i * 6 + corner] = i * 4 + quad[corner];
        }
        mesh.WithBounds().Bounds = mesh.Bounds.Grown(3);
        return mesh;
    }
}
