using System.Numerics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Graphics;

/// <summary>
/// Points and triangles, ready to be drawn. A triangle (a, b, c) shows the side to which cross(b - a, c - a) points. Call
/// <see cref="MarkChanged"/> after changing an array's content.
/// </summary>
public sealed class Mesh(string name = "") : IDisposable
{
    public string Name { get; set; } = name;

    public Vector3[] Positions { get; set; } = [];

    /// <summary>As many as positions, or none.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>Colours as a screen shows them, 1 being full; more than 1 glows. As many as positions, or none, which is white.</summary>
    public Vector4[] Colours { get; set; } = [];

    /// <summary>Texture coordinates, v upwards; z and w are free for the shader.</summary>
    public Vector4[] Uv0 { get; set; } = [];

    public Vector4[] Uv1 { get; set; } = [];

    public Vector4[] Uv2 { get; set; } = [];

    /// <summary>
    /// One number from -1 to 1 for each position, or none. Free for the shader: how far wind may carry the point, how it shines.
    /// </summary>
    public float[] ShaderValues { get; set; } = [];

    /// <summary>For skinned meshes: one set of weights for each position.</summary>
    public BoneWeights[] Weights { get; set; } = [];

    /// <summary>For skinned meshes: the matrices from the resting mesh into each bone's own space.</summary>
    public Matrix4x4[] BindPoses { get; set; } = [];

    /// <summary>Whether each index is a point by itself, as wide as its shader says, and not a triangle's corner.</summary>
    public bool IsPoints { get; init; }

    /// <summary>Number of indices for a triangle or a point.</summary>
    public int IndicesEach => IsPoints ? 1 : 3;

    /// <summary>Three indices a triangle; one list for each material.</summary>
    public int[][] Parts { get; set; } = [[]];

    /// <summary>
    /// Fewer triangles between the same vertices, for shadows and for the distance: as many lists as <see cref="Parts"/>, or none.
    /// </summary>
    public int[][] CoarseIndices { get; set; } = [];

    /// <summary>The triangles of a mesh with one material.</summary>
    public int[] Triangles
    {
        get => Parts[0];
        set => Parts = [value];
    }

    public Bounds Bounds { get; set; }

    /// <summary>False once only the renderer has the points; merges leave such meshes out.</summary>
    public bool Readable { get; private set; } = true;

    /// <summary>Counts the changes, so that the renderer knows when to upload the mesh anew.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// Makes the points when the mesh is drawn for the first time, on any thread. Until then the mesh only needs <see cref="Bounds"/>.
    /// </summary>
    public Action<Mesh>? MakePoints { private get; set; }

    internal DeviceResource? DeviceData { get; set; }

    public void MarkChanged() => Version++;

    public Mesh WithBounds()
    {
        Bounds = Bounds.Of(Positions);
        return this;
    }

    public void Seal() => Readable = false;

    /// <summary>Returns the distance at which a ray first meets a triangle from either side, or infinity if it meets none.</summary>
    public float Hit(Vector3 origin, Vector3 direction)
    {
        var nearest = float.PositiveInfinity;
        if (!Bounds.Hit(origin, direction, out _)) return nearest;
        foreach (var part in Parts)
            for (var i = 0; i < part.Length; i += 3)
            {
                TriangleShape triangle = new(Positions[part[i]], Positions[part[i + 1]], Positions[part[i + 2]]);
                if (triangle.Meets(origin, direction, nearest, out var distance)) nearest = distance;
            }
        return nearest;
    }

    /// <summary>Frees what the renderer holds of the mesh.</summary>
    public void Dispose()
    {
        DeviceData?.Dispose();
        DeviceData = null;
    }

    /// <summary>Makes the points of a mesh that has waited for that until now.</summary>
    internal void Complete()
    {
        var make = MakePoints;
        MakePoints = null;
        make?.Invoke(this);
    }

    /// <summary>Drops the points of a sealed mesh once the renderer has them. Skinned meshes keep theirs, which every pose needs.</summary>
    internal void DropPoints()
    {
        if (Weights.Length > 0) return;
        (Positions, Normals, Colours, Uv0, Uv1, Uv2, ShaderValues) = ([], [], [], [], [], [], []);
        Parts = [.. Parts.Select(static _ => Array.Empty<int>())];
        CoarseIndices = [];
    }

    /// <summary>Gives every point the mean normal of its triangles, larger ones counting more.</summary>
    public Mesh WithNormals()
    {
        var normals = new Vector3[Positions.Length];
        foreach (var part in Parts)
            for (var i = 0; i < part.Length; i += 3)
            {
                var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
                var normal = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        for (var i = 0; i < normals.Length; i++)
            normals[i] = normals[i].LengthSquared() > 1e-20f ? Vector3.Normalize(normals[i]) : Vector3.UnitY;
        Normals = normals;
        return this;
    }

    /// <summary>Returns a mesh that can be changed without changing this one.</summary>
    public Mesh Copy() => new(Name)
    {
        IsPoints = IsPoints,
        Positions = [.. Positions],
        Normals = [.. Normals],
        Colours = [.. Colours],
        Uv0 = [.. Uv0],
        Uv1 = [.. Uv1],
        Uv2 = [.. Uv2],
        ShaderValues = [.. ShaderValues],
        Weights = [.. Weights],
        BindPoses = [.. BindPoses],
        Parts = [.. Parts.Select(part => part.ToArray())],
        CoarseIndices = CoarseIndices,
        Bounds = Bounds,
    };
}
