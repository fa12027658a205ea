using System.Numerics;
using Content.Props;

namespace Content.Tests.Places;

public class LedgeTests
{
    /// <summary>The worn edges of a ledge once left slits at its ends. If this fails, players look into the stone from the side.</summary>
    [Theory]
    [InlineData(800)]
    [InlineData(810)]
    [InlineData(820)]
    [InlineData(830)]
    public void A_rock_ledge_has_no_gaps_at_its_ends(int seed)
    {
        const float step = .02f;
        var mesh = Ledges.Rock(seed).ToMesh("Ledge");
        var slits = 0;
        foreach (var way in (ReadOnlySpan<int>)[-1, 1])
            for (var y = .05f; y < 1.9f; y += step)
                for (var x = -1.2f; x < 1; x += step)
                    if (FirstFace(mesh.Positions, mesh.Triangles, x, y, way) > 0) slits++;
        Assert.Equal(0, slits);
    }

    /// <summary>Half of a wall's last stone on top was once missing, and the rest had no direction by which to be lit.</summary>
    [Fact]
    public void A_wall_is_closed_on_top_up_to_its_ends()
    {
        const float step = .02f, end = Ledges.Length / 2, top = Ledges.WallHeight;
        var mesh = Ledges.Wall(800).ToMesh("Wall");
        var holes = 0;
        // Looks straight down, and from both ends almost level along the wall.
        foreach (var slant in (ReadOnlySpan<float>)[0, -4, 4])
        {
            Vector3[] lying = [.. mesh.Positions.Select(corner => new Vector3(corner.Z + slant * (corner.Y - top), corner.X, corner.Y))];
            var seen = end - .07f * MathF.Abs(slant);
            for (var along = -seen + step / 2; along < seen; along += step)
                for (var across = -.28f; across < .3f; across += step)
                    if (FirstFace(lying, mesh.Triangles, along, across, way: -1) >= 0) holes++;
        }
        Assert.Equal(0, holes);
        Assert.DoesNotContain(mesh.Normals, static normal => !float.IsFinite(normal.Length()));
    }

    /// <summary>
    /// Returns a number above 0 where a look along the z axis first meets the inside of a face, below 0 where it meets the outside, and 0
    /// where it meets nothing.
    /// </summary>
    private static float FirstFace(Vector3[] positions, int[] triangles, float x, float y, int way)
    {
        var (nearest, faces) = (float.PositiveInfinity, 0f);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = positions[triangles[i]], b = positions[triangles[i + 1]], c = positions[triangles[i + 2]];
            var normal = Vector3.Cross(b - a, c - a);
            if (MathF.Abs(normal.Z) < 1e-6f) continue;
            float u = ((c.Y - a.Y) * (x - a.X) - (c.X - a.X) * (y - a.Y)) / normal.Z,
                v = ((b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X)) / normal.Z;
            if (u < 0 || v < 0 || u + v > 1) continue;
            var far = way * (a.Z + u * (b.Z - a.Z) + v * (c.Z - a.Z));
            if (far < nearest) (nearest, faces) = (far, way * normal.Z);
        }
        return faces;
    }
}
