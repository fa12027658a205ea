using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Rendering;

/// <summary>Everything that a camera sees, in drawing order.</summary>
internal sealed class DrawList
{
    /// <summary>Height in metres below which a thing counts as flat.</summary>
    private const float Flat = .05f;

    /// <summary>Metres from its middle that a mesh must reach to count as ground that everything else stands on.</summary>
    private const float GroundReach = 20;

    /// <summary>Number of triangles from which on even a mesh of that size isn't ground.</summary>
    private const int GroundTriangles = 2000;

    private readonly List<DrawItem> joinable = [];

    /// <summary>The ground that everything else stands on.</summary>
    public List<DrawItem> Ground { get; } = [];

    /// <summary>Blended things that are painted behind all that is solid.</summary>
    public List<DrawItem> Scenery { get; } = [];

    public List<DrawItem> Solid { get; } = [];

    public List<DrawItem> Blended { get; } = [];

    /// <summary>Placements of the copies that are drawn in one call.</summary>
    public List<Matrix4x4> Copies { get; } = [];

    public BatchBuffer Shapes { get; } = new();

    public void Collect(Camera camera, in Frustum frustum, PosedBodies bodies, float shadowDistance)
    {
        Ground.Clear();
        Scenery.Clear();
        Solid.Clear();
        Blended.Clear();
        joinable.Clear();
        Copies.Clear();
        Shapes.Clear();
        bodies.Clear();
        var eye = camera.Transform.Position;
        foreach (var thing in Renderer.Living)
        {
            if (thing.ForcedOff || thing.Materials.Length == 0) continue;
            var bounds = thing.Bounds;
            var seen = thing.Shadows != ShadowMode.Only && (camera.Layers >> thing.Owner.Layer & 1) != 0
                && frustum.Touches(bounds) && (thing.ShownWithin == float.PositiveInfinity || bounds.Distance(eye) < thing.ShownWithin);
            if (thing is SkinnedMeshRenderer body)
            {
                body.StreamOffset = -1;
                if (seen || thing.Shadows != ShadowMode.Off && bounds.Distance(eye) < shadowDistance) bodies.Add(body);
            }
            if (!seen) continue;
            thing.LastSeen = Clock.Frame;
            Add(thing, bounds, eye);
        }
        JoinCopies();
        CollectionsMarshal.AsSpan(Ground).Sort(DrawItem.NearFirst);
        CollectionsMarshal.AsSpan(Scenery).Sort(DrawItem.FarFirst);
        CollectionsMarshal.AsSpan(Solid).Sort(DrawItem.NearFirst);
        CollectionsMarshal.AsSpan(Blended).Sort(DrawItem.FarFirst);
        Fill(Scenery, camera);
        Fill(Solid, camera);
        Fill(Blended, camera);
    }

    private void Add(Renderer thing, in Bounds bounds, Vector3 eye)
    {
        var parts = thing switch
        {
            MeshRenderer { Mesh: { } mesh } => Math.Min(mesh.Parts.Length, thing.Materials.Length),
            SkinnedMeshRenderer { Mesh: { } mesh } => Math.Min(mesh.Parts.Length, thing.Materials.Length),
            CrowdRenderer { Mesh: { } mesh, Count: > 0 } => Math.Min(mesh.Parts.Length, thing.Materials.Length),
            BatchRenderer => 1,
            _ => 0,
        };
        for (var part = 0; part < parts; part++)
        {
            if (thing.Materials[part] is not { Shader: not null } material) continue;
            DrawItem item = new() { Thing = thing, Material = material, Part = part, Queue = material.Queue, Copies = 1 };
            if (thing is CrowdRenderer crowd)
            {
                (item.FirstCopy, item.Copies, item.IsInstanced) = (Copies.Count, crowd.Count, true);
                foreach (ref readonly var copy in crowd.Copies) Copies.Add(copy);
            }
            if (material.Blend == BlendMode.Solid && material.Queue <= Shader.LastSolid)
            {
                item.Distance = Vector3.Distance(bounds.Centre, eye) + bounds.Extents.Length();
                var isGround = IsGround(thing, material, bounds);
                if (!isGround && CanJoin(thing, material))
                {
                    joinable.Add(item);
                    continue;
                }
                if (MeshBuffer.HasBaseInstance && material.Instancing && thing is MeshRenderer)
                {
                    (item.FirstCopy, item.IsInstanced) = (Copies.Count, true);
                    Copies.Add(thing.Transform.ToWorld);
                }
                (isGround ? Ground : Solid).Add(item);
                continue;
            }
            item.IsFlat = bounds.Size.Y < Flat;
            item.Distance = item.IsFlat ? bounds.Centre.Y : Vector3.Distance(bounds.Centre, eye);
            (material.Queue <= Shader.LastScenery ? Scenery : Blended).Add(item);
        }
    }

    private static bool IsGround(Renderer thing, Material material, in Bounds bounds) =>
        material.Queue == Shader.Solid && thing is MeshRenderer { Mesh: { } mesh } && bounds.Extents.Length() > GroundReach
        && mesh.Parts is [{ Length: > 0 and < GroundTriangles * 3 }];

    /// <summary>
    /// Whether a mesh may be drawn in one call with its equals. One that a negative scale turned inside out must be drawn by itself.
    /// </summary>
    private static bool CanJoin(Renderer thing, Material material) =>
        material.Instancing && thing is MeshRenderer && !thing.HasValues && thing.Transform.ToWorld.GetDeterminant() > 0;

    /// <summary>Joins equal meshes of one material into one item, which takes the place of the nearest of them in the order.</summary>
    private void JoinCopies()
    {
        var all = CollectionsMarshal.AsSpan(joinable);
        all.Sort(DrawItem.Alike);
        for (var first = 0; first < all.Length;)
        {
            var item = all[first];
            item.FirstCopy = Copies.Count;
            var next = first;
            for (; next < all.Length; next++)
            {
                ref readonly var other = ref all[next];
                if (!IsAlike(item, other)) break;
                item.Distance = Math.Min(item.Distance, other.Distance);
                Copies.Add(other.Thing.Transform.ToWorld);
            }
            item.Copies = next - first;
            item.IsInstanced = item.Copies > 1 || MeshBuffer.HasBaseInstance;
            first = next;
            Solid.Add(item);
        }
    }

    private static bool IsAlike(in DrawItem a, in DrawItem b) =>
        ReferenceEquals(a.Material, b.Material) && ReferenceEquals(((MeshRenderer)a.Thing).Mesh, ((MeshRenderer)b.Thing).Mesh)
        && a.Part == b.Part;

    private void Fill(List<DrawItem> items, Camera camera)
    {
        foreach (ref var item in CollectionsMarshal.AsSpan(items))
        {
            if (item.Thing is not BatchRenderer batch) continue;
            item.FirstIndex = Shapes.IndexCount;
            batch.Fill(camera, Shapes);
            item.IndexCount = Shapes.IndexCount - item.FirstIndex;
        }
    }
}
