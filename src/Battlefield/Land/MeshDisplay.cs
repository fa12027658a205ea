namespace Battlefield.Land;

internal static class MeshDisplay
{
    /// <summary>Shows a mesh below a root. The mesh's points can't be read afterwards.</summary>
    public static MeshRenderer Show(this Transform root, Mesh mesh, Material material, ShadowMode shadows = ShadowMode.On)
    {
        var shown = new SceneObject(mesh.Name, root).Add<MeshRenderer>();
        (shown.Mesh, shown.Material, shown.Shadows) = (mesh, material, shadows);
        mesh.Seal();
        return shown;
    }
}
