using System.Runtime.InteropServices;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// The points of all skinned meshes in a picture, posed once and used by all its passes. For each picture <see cref="DrawList"/> clears the
/// list and adds the bodies; then <see cref="Pose"/> must run before any is bound.
/// </summary>
internal sealed class PosedBodies(GL gl)
{
    private readonly List<SkinnedMeshRenderer> bodies = [];
    private readonly StreamBuffer points = new(gl, BufferTargetARB.ArrayBuffer);

    public void Clear() => bodies.Clear();

    public void Add(SkinnedMeshRenderer body) => bodies.Add(body);

    /// <summary>Poses all added bodies, and uploads their points into one buffer.</summary>
    public unsafe void Pose()
    {
        if (bodies.Count == 0) return;
        MeshSkinning.Pose(CollectionsMarshal.AsSpan(bodies));
        var size = 0;
        foreach (var body in bodies)
        {
            body.StreamOffset = size;
            size += body.Posed.Length * sizeof(PosedPoint);
        }
        points.Begin(size);
        foreach (var body in bodies) points.Write(body.StreamOffset, body.Posed);
    }

    /// <summary>Binds a body's posed points for drawing; returns null when the body wasn't added for this picture.</summary>
    public MeshBuffer? Bind(SkinnedMeshRenderer body)
    {
        if (body.StreamOffset < 0 || body.Mesh is null) return null;
        var buffer = MeshBuffer.Of(gl, body.Mesh);
        buffer.BindPosed(points.Name, body.StreamOffset);
        return buffer;
    }
}
