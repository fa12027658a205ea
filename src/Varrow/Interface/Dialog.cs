using Content.InterfaceArt.Pieces;
using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>
/// A panel over a darkened page, which can't be used meanwhile. The panel shrinks on small pages but never grows on large ones.
/// </summary>
public sealed class Dialog : Component
{
    private static readonly Colour Scrim = new(.035f, .025f, .018f, .78f);
    private static readonly Vector2 Margin = new(60, 40);

    private Vector2 fittedFor;

    public Box Panel { get; private set; } = null!;

    public static Dialog Open(Box page, string name, Vector2 size, PlateKind surface = PlateKind.ModalPanel)
    {
        var scrim = page.Image(name, null, Scrim);
        scrim.TakesPointers = true;
        var dialog = scrim.Add<Dialog>();
        dialog.Panel = scrim.Box.Plate("Panel", surface, Anchor.Middle, Anchor.Middle, default, size).Box;
        dialog.OnLateUpdate();
        EntranceAnimation.On(dialog.Panel, rise: 26);
        return dialog;
    }

    /// <summary>Adds the button in the upper right corner that closes the dialog.</summary>
    public Button AddClose(Action? closed = null)
    {
        var close = Panel.Plate("Close", PlateKind.Bronze, anchor: new(1), pivot: new(1), at: new(-22), size: new(76)).Tappable(Close);
        if (closed is not null) close.Clicked += closed;
        StoneBronzeUiTheme.ApplyCloseButton(close);
        ((Image)close.Target!).EdgeScale = 1.9f;
        return close;
    }

    public void Close() => Owner.HideAndDestroy();

    protected override void OnLateUpdate()
    {
        var available = Get<Box>()!.Size;
        if (available == fittedFor) return;
        fittedFor = available;
        var fittingScale = available / (Panel.Size + Margin);
        Panel.Scale = new(MathF.Min(1, MathF.Min(fittingScale.X, fittingScale.Y)));
    }
}
