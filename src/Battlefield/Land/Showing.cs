namespace Battlefield.Land;

internal static class Showing
{
    /// <summary>Shows a mesh that nobody reads any more under a root.</summary>
    public static MeshRenderer Show(this Transform root, Mesh mesh, Material material, ShadowMode shadows = ShadowMode.On)
    {
        var shown = new SceneObject(mesh.Name, root).Add<MeshRenderer>();
        (shown.Mesh, shown.Material, shown.Shadows) = (mesh, material, shadows);
        mesh.Seal();
        return shown;
    }
}
