using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>Gives what stands on the relief its share of sun and sky for good.</summary>
public static class Baked
{
    /// <summary>What still reaches the ground under leaves.</summary>
    private const float Penumbra = .14f;

    /// <param name="sky">How open things stand at most.</param>
    /// <param name="shaded">Whether something else keeps the sun from all of it.</param>
    public static Mesh ToRelief(this Shape shape, string name, Massif land, float sky = .95f, bool shaded = false)
    {
        var mesh = shape.ToMesh(name);
        mesh.Uv0 = new Vector4[mesh.Positions.Length];
        Parallel.For(0, mesh.Positions.Length, i =>
        {
            var at = mesh.Positions[i];
            var above = Math.Clamp((at.Y - land[at.X, at.Z]) / 1.2f, 0, 1);
            mesh.Colours[i].W = shaded ? Penumbra : land.Sun(at + Vector3.UnitY * .4f, Evening.ToSun);
            mesh.Uv0[i] = new(sky * (.55f + .45f * above), 0, 0, 0);
        });
        return mesh;
    }

    /// <summary>The same under other clouds. Points and triangles are shared, only the colours are its own.</summary>
    public static Mesh Under(this Mesh mesh, Daylight day)
    {
        Mesh clouded = new(mesh.Name)
        {
            Positions = mesh.Positions, Normals = mesh.Normals, Uv0 = mesh.Uv0, Triangles = mesh.Triangles, Bounds = mesh.Bounds,
            Colours = [.. mesh.Colours],
        };
        Parallel.For(0, clouded.Colours.Length, i => clouded.Colours[i].W *= day.At(mesh.Positions[i].X, mesh.Positions[i].Z));
        return clouded;
    }
}
