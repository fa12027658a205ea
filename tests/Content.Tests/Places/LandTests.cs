using System.Numerics;
using Content.Land;
using Engine.Graphics;

namespace Content.Tests.Places;

public class LandTests
{
    private readonly MeadowMaps maps = MeadowMaps.Measure();

    [Fact]
    public void The_same_meadow_grows_again()
    {
        var (first, second) = (Meadow.Grow(maps, 4, 12), Meadow.Grow(MeadowMaps.Measure(), 4, 12));

        Assert.Equal(first.Count, second.Count);
        for (var chunk = 0; chunk < first.Count; chunk++) Assert.Equal(first[chunk].Mesh.Positions, second[chunk].Mesh.Positions);
    }

    [Fact]
    public void A_third_of_the_meadow_stays_when_it_is_thinned()
    {
        var chunks = Meadow.Grow(maps, 9, 12);
        double all = chunks.Sum(static chunk => chunk.Mesh.Triangles.Length),
            thin = chunks.Where(static chunk => chunk.Thinnable).Sum(static chunk => chunk.Mesh.Triangles.Length);

        Assert.InRange(thin / all, .65, .68);
    }

    [Fact]
    public void Grass_over_water_is_kept_apart()
    {
        var chunks = Meadow.Grow(maps, 9, 12);

        Assert.Contains(chunks, static chunk => chunk.OverPond);
        Assert.All(chunks, static chunk => Assert.All(chunk.Mesh.Positions, root =>
            Assert.True(chunk.OverPond == Ground.PondShare(root.X, root.Z) > .5f
                || MathF.Abs(Ground.PondShare(root.X, root.Z) - .5f) < .25f, $"{root} is in the wrong square")));
    }

    [Fact]
    public void The_disc_is_flat_and_its_picture_lies_straight_on_it()
    {
        var disc = Disc.Floor();

        Assert.All(disc.Positions, static place => Assert.Equal(0, place.Y));
        Assert.Equal(Ground.DiscRadius, disc.Positions.Max(static place => place.Length()), .001f);
        Assert.All(disc.Positions.Zip(disc.Uv0), static corner =>
        {
            var map = Vector3.Transform(corner.First, Disc.ToUv);
            Assert.Equal(corner.Second.X, map.X, .0001f);
            Assert.Equal(corner.Second.Y, map.Y, .0001f);
        });
    }

    [Theory]
    [InlineData("Panorama_Near", 0)]
    [InlineData("Panorama_Mid", 0)]
    [InlineData("Hero_Elbrus", .956)]
    [InlineData("Hero_Kazbek", .956)]
    public void Mountains_rise_into_a_clear_sky(string name, double summit)
    {
        var picture = Mountains.Painting(name)!;
        var highest = Enumerable.Range(0, picture.Height).Last(row => Solid(picture, row) > 0);

        Assert.True(highest < picture.Height - 1, "the sky must stay clear");
        if (summit > 0) Assert.Equal(summit, (highest + 1.0) / picture.Height, .025);
        else Assert.Equal(picture.Width, Solid(picture, 0));
    }

    [Fact]
    public void Panoramas_repeat_without_a_seam()
    {
        var picture = Mountains.Painting("Panorama_Mid")!;
        int Ridge(int column) => Enumerable.Range(0, picture.Height).Last(
            row => picture.Pixels[(row * picture.Width + column) * 4 + 3] > 127);

        Assert.InRange(Math.Abs(Ridge(0) - Ridge(picture.Width - 1)), 0, 4);
    }

    private static int Solid(Texture picture, int row) =>
        Enumerable.Range(0, picture.Width).Count(column => picture.Pixels[(row * picture.Width + column) * 4 + 3] > 127);
}
