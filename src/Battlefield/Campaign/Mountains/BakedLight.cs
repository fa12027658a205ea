using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>
/// Bakes light into the meshes that stand on the relief: the share of sunlight into the alpha of their colours, and that of skylight into
/// their first texture coordinate.
/// </summary>
public static class BakedLight
{
    /// <summary>Share of the sunlight that still reaches shaded ground.</summary>
    private const float ShadedSunShare = .14f;

    /// <param name="sky">Most skylight that any part of the mesh gets, from 0 to 1.</param>
    /// <param name="isShaded">Whether all of the mesh lies in shadow.</param>
    public static Mesh CreateMesh(this Shape shape, string name, MountainHeights land, float sky = .95f, bool isShaded = false)
    {
        var mesh = shape.ToMesh(name);
        mesh.Uv0 = new Vector4[mesh.Positions.Length];
        AllCores.For(0, mesh.Positions.Length, i =>
        {
            var at = mesh.Positions[i];
            // The ground hides part of the sky from all that is less than 1.2 m above it.
            var aboveGround = Math.Clamp((at.Y - land[at.X, at.Z]) / 1.2f, 0, 1);
            // The sun is looked for from a little higher, so that the ground below a vertex doesn't shade it.
            mesh.Colours[i].W = isShaded ? ShadedSunShare : land.SunShareAt(at + Vector3.UnitY * .4f, CampaignLight.ToSun);
            mesh.Uv0[i] = new(sky * (.55f + .45f * aboveGround), 0, 0, 0);
        });
        return mesh;
    }

    /// <summary>
    /// Returns a copy of the mesh in the light under these clouds. The copy shares everything but its colours with the original.
    /// </summary>
    public static Mesh Under(this Mesh mesh, CloudShadows clouds)
    {
        Mesh clouded = new(mesh.Name)
        {
            Positions = mesh.Positions, Normals = mesh.Normals, Uv0 = mesh.Uv0, Triangles = mesh.Triangles, Bounds = mesh.Bounds,
            Colours = [.. mesh.Colours],
        };
        AllCores.For(0, clouded.Colours.Length, i => clouded.Colours[i].W *= clouds.At(mesh.Positions[i].X, mesh.Positions[i].Z));
        return clouded;
    }
}
