using System.Numerics;
using Content.Places;
using Content.Plants;
using Engine;
using Engine.Graphics;

namespace Content.Tests.Places;

public class PlantTests
{
    public static TheoryData<string> Kinds => [.. Flora.Names];

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Every_plant_stands_on_its_root_within_its_measure_of_triangles(string kind)
    {
        var mesh = Flora.Mesh(kind);
        var tree = Flora.IsTree(kind);

        Assert.InRange(mesh.Bounds.Low.Y, -.6f, .05f);
        Assert.InRange(mesh.Bounds.High.Y, tree ? 8 : .2f, tree ? 14 : 3);
        Assert.InRange(mesh.Triangles.Length / 3, 20, tree ? 650 : 200);
        Assert.All(mesh.Normals, static normal => Assert.Equal(1, normal.Length(), .01f));
        Assert.All(mesh.Colours, static colour => Assert.True(Vector4.Clamp(colour, Vector4.Zero, Vector4.One) == colour,
            $"{colour} is no leaf's colour"));
    }

    [Fact]
    public void Low_plants_throw_shadows_only_in_rich_pictures()
    {
        SceneObject group = new("Plants");
        var (bush, fern) = (Plant("HeatherBush_A", ShadowMode.On), Plant("Fern_A", ShadowMode.Off));
        group.Add<PlantDetail>();
        var before = RenderSettings.Quality;
        foreach (var (level, shadows) in (ReadOnlySpan<(int, ShadowMode)>)
            [(0, ShadowMode.On), (2, ShadowMode.Off), (3, ShadowMode.Off), (1, ShadowMode.On)])
        {
            RenderSettings.Quality = RenderQuality.Levels[level];
            Game.Step();
            Assert.Equal((shadows, ShadowMode.Off), (bush.Shadows, fern.Shadows));
        }
        RenderSettings.Quality = before;
        group.DestroyNow();

        MeshRenderer Plant(string kind, ShadowMode shadows)
        {
            var plant = new SceneObject(kind, group.Transform).Add<MeshRenderer>();
            (plant.Mesh, plant.Shadows) = (Flora.Mesh(kind), shadows);
            return plant;
        }
    }

    [Fact]
    public void A_seed_grows_one_tree_and_another_seed_another()
    {
        var first = Broadleaf.Oak.Grow(5).ToMesh("Oak");

        Assert.Equal(first.Positions, Broadleaf.Oak.Grow(5).ToMesh("Oak").Positions);
        Assert.NotEqual(first.Positions, Broadleaf.Oak.Grow(6).ToMesh("Oak").Positions);
    }

    [Theory]
    [InlineData("Oak_A")]
    [InlineData("Birch_B")]
    public void Leaves_can_fall_and_wood_cannot(string kind)
    {
        var mesh = Flora.Mesh(kind);
        int wood = 0, leaves = 0;
        for (var corner = 0; corner < mesh.Positions.Length; corner++)
        {
            var order = mesh.Uv0[corner].Y;
            if (order == 0) wood++;
            else leaves++;
            Assert.InRange(order, 0, 1);

            // A fallen leaf shrinks into its stalk, so the stalk must lie within the tree.
            if (order > 0) Assert.InRange(mesh.Uv1[corner].Y, 1, mesh.Bounds.High.Y);
        }
        Assert.True(leaves > wood && wood > 40, $"{leaves} corners of leaves, {wood} of wood");
    }
}
