using System.Numerics;
using Content.InterfaceArt.Pieces;
using Engine;
using Engine.Canvas;
using Varrow.Interface;

namespace Varrow.Tests.Interface;

public sealed class DialogTests : IDisposable
{
    private readonly CanvasRoot root = new SceneObject("Page").Add<CanvasRoot>();

    public DialogTests() => Clock.FixedFrameSeconds = .02f;

    public void Dispose() => root.Owner.DestroyNow();

    [Fact]
    public void A_dialog_fits_into_a_small_page_from_the_start_and_goes_when_it_is_closed()
    {
        var page = root.Box.Group("Page").At(0, 0, 480, 800);
        var dialog = Dialog.Open(page, "Question", new(900, 800));
        Assert.Equal(.5f, dialog.Panel.Scale.X);
        page.At(0, 0, 1920, 1080);
        Game.Step();
        Assert.Equal(Vector2.One, dialog.Panel.Scale);
        var closed = 0;
        dialog.AddClose(() => closed++).Click();
        // Another dialog may open in the same frame.
        Assert.False(dialog.Owner.Active);
        Game.Step();
        Assert.Equal((1, true), (closed, dialog == null));
    }

    /// <summary>It once flashed up for a frame before it faded in.</summary>
    [Fact]
    public void A_dialog_fades_in_from_its_first_frame()
    {
        var dialog = Dialog.Open(root.Box.Group("Page").At(0, 0, 1920, 1080), "Question", new(900, 800));
        Assert.InRange(dialog.Panel.Get<FadeGroup>()!.Alpha, 0, .1f);
        for (var i = 0; i < 20; i++) Game.Step();
        Assert.Equal((1, Vector2.Zero), (dialog.Panel.Get<FadeGroup>()!.Alpha, dialog.Panel.Position));
    }

    [Fact]
    public void A_rail_is_there_only_while_something_is_hidden()
    {
        var view = root.Box.Group("View").At(0, 0, 300, 200);
        var list = view.Group("List");
        for (var i = 0; i < 4; i++) list.Plate($"Row{i}", PlateKind.Card).Box.ExtraSize = new(0, 70);
        var scroll = view.MakeScrollable(list);
        list.ExtraSize = new(0, list.Down(10));
        ScrollIndicator.On(root.Box.Group("Rail").At(310, 0, 6, 200), scroll, UiFactory.Ink);
        scroll.Move(1000);
        Game.Step();
        Assert.Equal((310, 110), (list.ExtraSize.Y, list.Position.Y));
        Assert.True(Thumb().Enabled);
        list.ExtraSize = new(0, 200);
        Game.Step();
        Assert.False(Thumb().Enabled);

        Image Thumb() => root.Owner.GetAllInChildren<Image>().First(static image => image.Name == "Thumb");
    }
}
