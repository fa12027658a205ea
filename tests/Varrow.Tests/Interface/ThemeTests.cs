using Content.InterfaceArt.Pieces;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Varrow.Interface;

namespace Varrow.Tests.Interface;

public sealed class ThemeTests : IDisposable
{
    private readonly CanvasRoot root = new SceneObject("Page").Add<CanvasRoot>();

    public void Dispose()
    {
        root.Owner.DestroyNow();
        UiLocalization.Select(UiLanguage.English);
    }

    [Fact]
    public void A_label_follows_the_language_unless_it_holds_a_literal()
    {
        var label = Add<Label>(root.Box);
        label.Text = " Шатой ";
        var text = label.Add<LocalizedText>();
        Assert.Equal((" Шатой ", " Shatoy "), (text.Source, label.Text));
        LocalizedText.SetLiteral(label, "Шатой");
        UiLocalization.Select(UiLanguage.Russian);
        Assert.Equal("Шатой", label.Text);
        LocalizedText.Set(label, "Шатой");
        Assert.NotEqual(UiLanguage.English, UiLocalization.Language);
        label.Owner.SetActive(false);
        UiLocalization.Select(UiLanguage.English);
        label.Owner.SetActive(true);
        Assert.Equal("Shatoy", label.Text);
    }

    /// <summary>The pictures' colours are already multiplied by alpha. When this was done twice, light turned into shadow.</summary>
    [Fact]
    public void Pictures_keep_their_light_whichever_game_shows_them_first()
    {
        Assert.NotNull(StoneBronzeUiTheme.Resolve(PlateKind.Panel));
        Assert.Equal(BlendMode.Premultiplied, Graphic.DefaultMaterial?.Blend);
    }

    [Fact]
    public void A_button_that_cannot_be_used_looks_like_it()
    {
        var plate = Add<Image>(root.Box);
        var button = plate.Add<Button>();
        var caption = Add<Label>(plate.Box);
        (button.Target, button.Interactable, plate.Colour) = (plate, false, Engine.Numerics.Colour.Black);
        StoneBronzeUiTheme.ApplyButton(button, PlateKind.Primary, PlateKind.Input);
        Assert.Equal((StoneBronzeUiTheme.Resolve(PlateKind.Input), StoneBronzeUiTheme.Chalk), (plate.TemporarySprite, caption.Colour));
        Assert.Equal(Engine.Numerics.Colour.White, plate.Colour);
        StoneBronzeUiTheme.ApplyButton(button, PlateKind.MutedCard, PlateKind.Input);
        Assert.Equal(StoneBronzeUiTheme.Resolve(PlateKind.MutedCard), plate.TemporarySprite);
        StoneBronzeUiTheme.ApplyCloseButton(button);
        StoneBronzeUiTheme.ApplyCloseButton(button);
        Assert.Equal(StoneBronzeOrnament.Motif.Close, Assert.Single(plate.Owner.GetAllInChildren<StoneBronzeOrnament>()).Kind);
        Assert.False(caption.Owner.Active);
    }

    [Theory]
    [InlineData(StoneBronzeOrnament.Motif.Diamonds, 64)]
    [InlineData(StoneBronzeOrnament.Motif.Mountains, 50)]
    [InlineData(StoneBronzeOrnament.Motif.Medallion, 704)]
    [InlineData(StoneBronzeOrnament.Motif.PrizeVessel, 188)]
    [InlineData(StoneBronzeOrnament.Motif.Close, 8)]
    public void Motifs_are_built_from_few_corners_and_fade_out_at_their_edges(StoneBronzeOrnament.Motif motif, int corners)
    {
        var ornament = Add<StoneBronzeOrnament>(root.Box);
        ornament.Box.Place(new(.5f), new(.5f), default, new(100));
        ornament.Kind = motif;
        Game.Step();
        var (solid, faded) = (0, 0);
        foreach (var corner in CanvasBatch.Overlay.Vertices)
            if (corner.Colour >> 24 > 0) solid++;
            else faded++;
        Assert.Equal((corners, true), (solid, faded > 0));
    }

    private static T Add<T>(Box parent)
        where T : Component, new() => new SceneObject(typeof(T).Name, parent.Transform).Add<T>();
}
