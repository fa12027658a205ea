namespace Battlefield.Land.Cover;

/// <summary>One mesh out of all that grows or lies in a region. Corners know their plant's root, so each sways alone.</summary>
/// <param name="leaves">The share of leaves that still hang; the others are left out, for pictures and shadows alike.</param>
public sealed class Merge(string name, float leaves)
{
    private const float Evergreen = 2;

    private readonly List<Vector3> places = [], normals = [];
    private readonly List<Vector4> colours = [], looks = [], roots = [];
    private readonly List<int> joints = [];

    public int Triangles => joints.Count / 3;

    public void Add(Mesh mesh, in Matrix4x4 place, Vector3 tint)
    {
        var (first, root) = (places.Count, place.Translation);
        Matrix4x4.Invert(place, out var back);
        var turn = Matrix4x4.Transpose(back);   // stretched stones keep upright sides
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var at = Vector3.Transform(mesh.Positions[i], place);
            places.Add(at);
            normals.Add(Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], turn)));
            colours.Add(mesh.Colours[i] * new Vector4(tint, 1));
            // What still hangs now hangs for good.
            looks.Add(mesh.Uv0.Length > 0 ? mesh.Uv0[i] with { Y = mesh.Uv0[i].Y > 0 ? Evergreen : 0 } : default);
            roots.Add(new(root, 1000 + at.Y - root.Y));
        }
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var order = mesh.Uv0.Length > 0 ? mesh.Uv0[mesh.Triangles[i]].Y : 0;
            if (order > leaves && order <= 1) continue;
            for (var corner = i; corner < i + 3; corner++) joints.Add(first + mesh.Triangles[corner]);
        }
    }

    /// <param name="alive">Whether it sways and drops leaves; stones only need a colour.</param>
    public Mesh ToMesh(bool alive) => new Mesh(name)
    {
        Positions = [.. places], Normals = [.. normals], Colours = [.. colours], Triangles = [.. joints],
        Uv0 = alive ? [.. looks] : [], Uv2 = alive ? [.. roots] : [],
    }.WithBounds();
}
