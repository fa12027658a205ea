using System.Numerics;
using Content.Props;
using Content.Strongholds.Village;

namespace Content.Tests.Places;

public class LowSunTests
{
    /// <summary>
    /// Only the far sides of a thing throw its shadow. Where a look from the sun meets none, a bright stripe lies in the shadow.
    /// </summary>
    [Theory]
    [InlineData("burial house", 40)]
    [InlineData("pier of a village's gate", 130)]
    public void The_low_sun_does_not_shine_through_roofs(string building, float degrees)
    {
        const float step = .05f;
        var turn = Matrix4x4.CreateRotationY(float.DegreesToRadians(degrees)) * Matrix4x4.CreateRotationX(float.DegreesToRadians(-13));
        var (shape, middle, reach) = building == "burial house"
            ? (AncientProps.Crypt(1), new Vector3(0, 2, 0), 3f) : (MountainVillage.Build().Body, new(3.25f, 3.5f, -10.2f), .5f);
        var mesh = shape.ToMesh(building);
        Vector3[] seen = [.. mesh.Positions.Select(corner => Vector3.Transform(corner - middle, turn))];
        int lit = 0, bright = 0;
        for (var y = -reach; y < reach; y += step)
            for (var x = -reach; x < reach; x += step)
            {
                var (near, far) = Count(x, y);
                if (near > 0) lit++;
                if (near > 0 && far == 0) bright++;
            }
        Assert.InRange(lit, 300, int.MaxValue);
        Assert.InRange(bright, 0, lit / 200);

        // Returns how many near and far sides a look along the z axis passes through.
        (int Near, int Far) Count(float x, float y)
        {
            var (near, far) = (0, 0);
            for (var i = 0; i < mesh.Triangles.Length; i += 3)
            {
                Vector3 a = seen[mesh.Triangles[i]], b = seen[mesh.Triangles[i + 1]], c = seen[mesh.Triangles[i + 2]];
                var facing = Vector3.Cross(b - a, c - a).Z;
                if (MathF.Abs(facing) < 1e-6f) continue;
                float u = ((c.Y - a.Y) * (x - a.X) - (c.X - a.X) * (y - a.Y)) / facing,
                    v = ((b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X)) / facing;
                if (u < 0 || v < 0 || u + v > 1) continue;
                if (facing < 0) near++;
                else far++;
            }
            return (near, far);
        }
    }
}
