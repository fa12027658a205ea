using System.Numerics;
using Content.Props;

namespace Content.Tests.Places;

public class CryptTests
{
    /// <summary>
    /// Only the far sides of a thing throw its shadow. Where a look from the sun meets none, a bright stripe lies in the shadow.
    /// </summary>
    [Fact]
    public void The_low_sun_does_not_shine_through_a_burial_house()
    {
        const float step = .05f;
        var turn = Matrix4x4.CreateRotationY(float.DegreesToRadians(40)) * Matrix4x4.CreateRotationX(float.DegreesToRadians(-13));
        var mesh = AncientProps.Crypt(1).ToMesh("Crypt");
        Vector3[] seen = [.. mesh.Positions.Select(corner => Vector3.Transform(corner, turn))];
        int lit = 0, bright = 0;
        for (var y = -1f; y < 5; y += step)
            for (var x = -3f; x < 3; x += step)
            {
                var (near, far) = Count(x, y);
                if (near > 0) lit++;
                if (near > 0 && far == 0) bright++;
            }
        Assert.InRange(lit, 1000, int.MaxValue);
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
