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

    /// <param name="spots">Places of the flames, and in w their height.</param>
    public static Mesh Make(int seed, params ReadOnlySpan<Vector4> spots)
    {
        Dice dice = new(seed);
        Mesh mesh = new("Blaze") { Positions = new Vector3[spots.Length * 4], Uv0 = new Vector4[spots.Length * 4],
            Triangles = new int[spots.Length * 6] };
        for (var i = 0; i < spots.Length; i++)
        {
            var luck = dice.Next();
            for (var corner = 0; corner < 4; corner++)
                (mesh.Positions[i * 4 + corner], mesh.Uv0[i * 4 + corner]) =
                    (spots[i].AsVector3(), new(Corners[corner], luck, spots[i].W));
            ReadOnlySpan<int> joints = [0, 1, 2, 0, 2, 3];
            for (var joint = 0; joint < 6; joint++) mesh.Triangles[i * 6 + joint] = i * 4 + joints[joint];
        }
        mesh.WithBounds().Bounds = mesh.Bounds.Grown(3);
        return mesh;
    }
}
