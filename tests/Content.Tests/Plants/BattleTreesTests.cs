using System.Numerics;
using Content.Plants;
using Engine.Graphics;

namespace Content.Tests.Plants;

public sealed class BattleTreesTests
{
    /// <summary>All plants except bunches of grass, which are always drawn from both sides.</summary>
    public static TheoryData<string> Names => [.. BattleTrees.Names.Except(["Tussock", "Sedge"])];

    [Theory]
    [MemberData(nameof(Names))]
    public void From_high_above_one_side_of_each_leaf_is_enough(string name)
    {
        foreach (var mesh in (ReadOnlySpan<Mesh>)[BattleTrees.FarMesh(name), BattleTrees.FartherMesh(name)])
        {
            var (up, down) = (0f, 0f);
            foreach (var joints in mesh.Triangles.Chunk(3))
            {
                var (a, b, c) = (mesh.Positions[joints[0]], mesh.Positions[joints[1]], mesh.Positions[joints[2]]);
                var seen = Vector3.Cross(b - a, c - a).Y;
                if (seen > 0) up += seen;
                else down -= seen;
            }
            Assert.True(down < .25f * up, $"{mesh.Name} shows {down:f1} m² of its leaves only from below, {up:f1} from above.");
        }
    }
}
