using System.Numerics;
using Engine.Graphics;

namespace Engine.Tests;

public class GraphicsTests
{
    [Fact]
    public void Primitives_show_their_outsides()
    {
        foreach (var mesh in (Mesh[])[Primitives.Cube, Primitives.Sphere, Primitives.Cylinder, Primitives.Capsule])
        {
            for (var i = 0; i < mesh.Triangles.Length; i += 3)
            {
                var (a, b, c) = (mesh.Positions[mesh.Triangles[i]], mesh.Positions[mesh.Triangles[i + 1]], mesh.Positions[mesh.Triangles[i + 2]]);
                var way = Vector3.Cross(b - a, c - a);
                Assert.True(way.Length() > 1e-6f, $"{mesh.Name} has an empty triangle");
                Assert.True(Vector3.Dot(way, a + b + c) > 0, $"{mesh.Name} is turned inside out");
                Assert.True(Vector3.Dot(way, mesh.Normals[mesh.Triangles[i]]) > 0, $"{mesh.Name} has a normal that points inwards");
            }
        }
    }
}
