using System.Numerics;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Walls;

/// <summary>Shows meshes in the scene.</summary>
internal static class MeshSpawning
{
    /// <summary>Shows a mesh under a parent.</summary>
    public static MeshRenderer Show(this Transform parent, Mesh mesh, Material material, Vector3 at = default) =>
        AddMesh(parent, mesh, material, at);

    /// <summary>Shows a mesh that glows or is only air: it casts no shadow and receives none.</summary>
    public static MeshRenderer ShowUnshadowed(this Transform parent, Mesh mesh, Material material, Vector3 at = default) =>
        Lighten(AddMesh(parent, mesh, material, at));

    /// <summary>Shows a mesh that glows or is only air, without a parent.</summary>
    public static MeshRenderer ShowUnshadowed(Mesh mesh, Material material, Vector3 at) => Lighten(AddMesh(null, mesh, material, at));

    private static MeshRenderer AddMesh(Transform? parent, Mesh mesh, Material material, Vector3 at)
    {
        var shown = new SceneObject(mesh.Name, parent).Add<MeshRenderer>();
        (shown.Mesh, shown.Material) = (mesh, material);
        shown.Transform.PlaceLocally(at, Quaternion.Identity);
        return shown;
    }

    private static MeshRenderer Lighten(MeshRenderer shown)
    {
        (shown.Shadows, shown.TakesShadows) = (ShadowMode.Off, false);
        return shown;
    }
}
