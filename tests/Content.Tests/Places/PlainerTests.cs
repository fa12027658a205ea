using System.Numerics;
using Content.Props;
using Content.Shaping;

namespace Content.Tests.Places;

public sealed class PlainerTests
{
    [Fact]
    public void A_stone_seen_from_afar_has_fewer_triangles_and_the_same_outline()
    {
        var full = Crag.Carve(501);
        var plain = DistantMeshes.Of(full);
        Assert.InRange(plain.Triangles.Length, full.Triangles.Length / 4, full.Triangles.Length * 3 / 4);
        Assert.InRange(Vector3.Distance(full.Bounds.Size, plain.Bounds.Size), 0, full.Bounds.Size.Length() * .1f);
        // No face is turned away from the viewer: the normals that light it agree with the side to which it faces.
        for (var i = 0; i < plain.Triangles.Length; i += 3)
        {
            var (a, b, c) = (plain.Triangles[i], plain.Triangles[i + 1], plain.Triangles[i + 2]);
            var facing = Vector3.Cross(plain.Positions[b] - plain.Positions[a], plain.Positions[c] - plain.Positions[a]);
            Assert.True(Vector3.Dot(facing, plain.Normals[a] + plain.Normals[b] + plain.Normals[c]) > 0);
        }
        Assert.Same(plain, DistantMeshes.Of(full));
    }

    [Fact]
    public void A_house_of_separate_blocks_keeps_its_roof()
    {
        var house = AncientProps.Crypt(0).ToMesh("Crypt");
        Assert.Equal(house.Bounds.Size.Y, DistantMeshes.Of(house).Bounds.Size.Y, .1f);
    }
}
