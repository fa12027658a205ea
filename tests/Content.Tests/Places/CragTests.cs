using System.Numerics;
using Content.Props;

namespace Content.Tests.Places;

public sealed class CragTests
{
    [Fact]
    public void A_block_of_a_wall_can_be_seen_from_all_sides()
    {
        for (var seed = 500; seed < 504; seed++)
        {
            var block = Crag.Carve(seed);
            var open = Vector3.Zero;
            for (var i = 0; i < block.Triangles.Length; i += 3)
            {
                var (a, b, c) = (At(block, i), At(block, i + 1), At(block, i + 2));
                open += Vector3.Cross(b - a, c - a) / 2;
            }
            // The faces of a closed body cancel each other out. Only the one on the ground is missing.
            Assert.InRange(new Vector2(open.X, open.Z).Length(), 0, .25f);
        }
    }

    private static Vector3 At(Engine.Graphics.Mesh mesh, int joint) => mesh.Positions[mesh.Triangles[joint]];
}
