namespace Battlefield.Land.Cover;

/// <summary>
/// Merges all that grows or lies in a region into one mesh. Each vertex knows the root of its plant, so that every plant sways alone.
/// </summary>
/// <param name="leaves">Share of the leaves that still hang. The mesh leaves the others out, so they cast no shadows either.</param>
internal sealed class MeshMerger(string name, float leaves)
{
    private const float Evergreen = 2;

    private readonly List<(Mesh Mesh, Matrix4x4 Place, Vector3 Tint)> things = [];

    public bool IsEmpty => things.Count == 0;

    public void Add(Mesh mesh, in Matrix4x4 place, Vector3 tint) => things.Add((mesh, place, tint));

    /// <param name="alive">Whether the things are plants, which sway and lose leaves. Stones only need a colour.</param>
    public Mesh ToMesh(bool alive)
    {
        var (points, corners) = (things.Sum(static thing => thing.Mesh.Positions.Length), things.Sum(static thing => thing.Mesh.Triangles.Length));
        Mesh merged = new(name)
        {
            Positions = new Vector3[points], Normals = new Vector3[points], Colours = new Vector4[points],
            Uv0 = alive ? new Vector4[points] : [], Uv2 = alive ? new Vector4[points] : [], ShaderValues = alive ? new float[points] : [],
        };
        var joints = new int[corners];
        var (point, joint) = (0, 0);
        foreach (var (mesh, place, tint) in things)
        {
            joint = Join(mesh, point, joints, joint);
            Place(merged, point, mesh, place, new(tint, 1));
            point += mesh.Positions.Length;
        }
        merged.Triangles = joints[..joint];
        return merged.WithBounds();
    }

    private void Place(Mesh merged, int first, Mesh mesh, in Matrix4x4 place, Vector4 tint)
    {
        var root = place.Translation;
        Matrix4x4.Invert(place, out var back);
        var turn = Matrix4x4.Transpose(back);   // the matrix for normals, which also suits stretched stones
        var alive = merged.Uv0.Length > 0;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var at = first + i;
            merged.Positions[at] = Vector3.Transform(mesh.Positions[i], place);
            merged.Normals[at] = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], turn));
            merged.Colours[at] = mesh.Colours[i] * tint;
            if (!alive) continue;
            merged.ShaderValues[at] = mesh.ShaderValues.Length > 0 ? mesh.ShaderValues[i] : 0;
            merged.Uv0[at] = mesh.Uv0[i] with { Y = LeafValue(mesh.Uv0[i].Y, merged.ShaderValues[at]) };
            merged.Uv2[at] = new(root, 1000 + merged.Positions[at].Y - root.Y);
        }
    }

    /// <summary>
    /// Returns the shader's number for how much hangs for good: 0 for wood, otherwise 1 plus a share, which is small in thin crowns.
    /// </summary>
    private float LeafValue(float order, float ragged) => order <= 0 ? 0
        : order > 1 || ragged <= 0 ? Evergreen : 1 + Math.Clamp(leaves * 2 - order, .01f, 1);

    private int Join(Mesh mesh, int first, int[] joints, int joint)
    {
        var own = mesh.Triangles;
        for (var i = 0; i < own.Length; i += 3)
        {
            var (order, crown) = mesh.Uv0.Length > 0 ? (mesh.Uv0[own[i]].Y, mesh.ShaderValues.Length > 0 && mesh.ShaderValues[own[i]] != 0) : default;
            if (order > leaves * (crown ? 2 : 1) && order <= 1) continue;
            for (var corner = i; corner < i + 3; corner++) joints[joint++] = first + own[corner];
        }
        return joint;
    }
}
