using System.Numerics;
using Battlefield.Land.Cover;
using Content.Plants;
using Engine.Graphics;
using Engine.Numerics;

namespace Battlefield.Tests.Land;

public sealed class CoverMeshTests
{
    [Fact]
    public void Merged_trees_are_made_when_they_are_drawn_but_their_extent_is_known_before()
    {
        var tree = BattleTrees.Mesh("Willow");
        PlacedMesh Planted(float x, float turn) => new(
            tree, BattleTrees.FarMesh("Willow"), Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, 3, 5), Vector3.One);
        var wood = CoverMesh.Join("Wood", [Planted(2, 1), Planted(9, 2)], leaves: 1).Single();

        foreach (var mesh in (ReadOnlySpan<Mesh>)[wood.Near, .. wood.Plainer])
        {
            Assert.Empty(mesh.Positions);
            mesh.Complete();
            Assert.Equal(Bounds.Of(mesh.Positions), mesh.Bounds);
        }
        Assert.Equal(2 * tree.Positions.Length, wood.Near.Positions.Length);
    }
}
