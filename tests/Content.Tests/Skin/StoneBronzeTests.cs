using System.Numerics;
using Content.InterfaceArt;
using Content.InterfaceArt.Carving;
using Content.InterfaceArt.Pieces;

namespace Content.Tests.Skin;

public sealed class StoneBronzeTests
{
    private static readonly StoneBronze Skin = Interface.Skin;

    [Fact]
    public void Plates_are_dark_where_their_text_is_pale_and_pale_where_it_is_ink()
    {
        PlateKind[] dark = [PlateKind.Primary, PlateKind.Bronze, PlateKind.Selection, PlateKind.Ability, PlateKind.SelectedCard];
        foreach (var surface in Enum.GetValues<PlateKind>())
        {
            var plate = Skin.Pictures[StoneBronze.Plates + surface];
            var light = Vector4.Dot(At(plate, .5f, .5f), new(.3f, .6f, .1f, 0));
            if (dark.Contains(surface)) Assert.True(light < .42f, $"{surface} is too pale: {light:0.00}");
            else Assert.True(light > .6f, $"{surface} is too dark: {light:0.00}");
            Assert.InRange(plate.Border * 2, 1, plate.Height / plate.Density - 1);
        }
    }

    /// <summary>The game gives these pictures their colour. If one has a colour of its own, players see a wrong mixture.</summary>
    [Theory]
    [InlineData("slotReady")]
    [InlineData("disc")]
    [InlineData("gem")]
    [InlineData("barFill")]
    [InlineData("vignette")]
    [InlineData("routeMountains")]
    [InlineData("ornamentStrip")]
    [InlineData("ornamentCorner")]
    [InlineData("ornamentCornerLight")]
    [InlineData("ornamentDivider")]
    [InlineData("arrow")]
    [InlineData("emblems/2")]
    [InlineData("touchIcons/Attack")]
    public void Pictures_that_take_a_tint_are_grey_and_show_something(string name)
    {
        var pixels = Skin.Pictures[name].Pixels;
        var brightest = 0;
        for (var i = 0; i < pixels.Length; i += 4)
        {
            Assert.InRange(pixels[i] - pixels[i + 2], -20, 26);
            brightest = Math.Max(brightest, pixels[i + 1]);
        }
        Assert.True(brightest > 200);
    }

    [Fact]
    public void The_ornament_strip_repeats_without_a_seam()
    {
        var band = Skin.Pictures["ornamentStrip"];
        for (var y = 0; y < band.Height; y++)
            Assert.Equal(band.Pixels[y * band.Width * 4 + 3], band.Pixels[(y * band.Width + band.Width - 1) * 4 + 3], 60d);
    }

    [Theory]
    [InlineData("routeIcons")]
    [InlineData("touchIcons")]
    [InlineData("aulIcons")]
    [InlineData("buffIcons")]
    [InlineData("garrisonIcons")]
    [InlineData("garrisonMarks")]
    [InlineData("battleIcons")]
    public void Rows_of_pictures_are_whole_and_nothing_is_cut_off(string row)
    {
        Assert.NotEmpty(Skin.Row(row));
        foreach (var (name, picture) in Skin.Pictures.Where(pair => pair.Key.StartsWith(row + "/", StringComparison.Ordinal)))
            for (var i = 0; i < picture.Width; i++)
                foreach (var (x, y) in new[] { (i, 0), (i, picture.Height - 1), (0, i), (picture.Width - 1, i) })
                    Assert.True(picture.Pixels[(y * picture.Width + x) * 4 + 3] < 130, $"{name} runs into its edge.");
    }

    [Fact]
    public void All_weights_write_every_alphabet_of_the_game_and_no_snowman()
    {
        foreach (var font in new[] { Skin.Regular, Skin.SemiBold, Skin.Narrow })
        {
            Assert.DoesNotContain("AZazАЯаяЁёӀӏ09→×·•…—–›‹▼", letter => !font.Has(letter));
            Assert.False(font.Has('☃'));
        }
    }

    [Fact]
    public void The_renderer_gets_pictures_upright_and_with_their_edges()
    {
        var corner = Skin.Sprite("ornamentCorner")!;
        var (width, pixels) = (corner.Texture.Width, corner.Texture.Pixels);
        Assert.True(pixels[((corner.Texture.Height - 5) * width + 5) * 4 + 3] > 200);
        Assert.Equal(0, pixels[(2 * width + width - 3) * 4 + 3]);
        Assert.Equal(42, Skin.Sprite(StoneBronze.Plates + "Bronze")!.Border.X);
        Assert.Null(Skin.Sprite("nothing"));
    }

    private static Vector4 At(Picture picture, float x, float y)
    {
        var i = ((int)(y * picture.Height) * picture.Width + (int)(x * picture.Width)) * 4;
        return new Vector4(picture.Pixels[i], picture.Pixels[i + 1], picture.Pixels[i + 2], picture.Pixels[i + 3]) / 255;
    }
}
