using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Number of blows that have landed in a row.</summary>
internal sealed class ComboView
{
    /// <summary>Number of blows from which on the plate appears.</summary>
    private const int First = 3;

    /// <summary>Numbers of blows from which on they are written in bronze, and in gold.</summary>
    private const int Bronze = 10, Gold = 25;

    private static readonly Colour BronzeInk = new(.86f, .56f, .3f), GoldInk = new(1, .85f, .3f);

    private readonly Image plate;
    private readonly Label count;
    private int shown;

    public ComboView(Box hud, bool touch)
    {
        plate = touch
            ? hud.Plate("Combo", PlateKind.Selection, Anchor.Left, Anchor.Left, new(40, 60), new(190, 96), 1.6f)
            : hud.Plate("Combo", PlateKind.Selection, Anchor.Top, Anchor.Top, new(330, -34), new(190, 96), 1.6f);
        count = plate.AddPlateText("Count", TextRole.Heading, 58);
        plate.Owner.SetActive(false);
    }

    public Box Box => plate.Box;

    /// <summary>Called in every frame. Each new blow makes the plate swell.</summary>
    public void Show(int blows)
    {
        var visible = blows >= First;
        if (plate.Owner.ActiveSelf != visible) plate.Owner.SetActive(visible);
        if (!visible)
        {
            shown = 0;
            return;
        }
        if (blows != shown)
        {
            shown = blows;
            LocalizedText.SetLiteral(count, $"×{blows}");
            count.Colour = blows >= Gold ? GoldInk : blows >= Bronze ? BronzeInk : UiFactory.Chalk;
            Box.Scale = new(1.18f);
        }
        Box.Scale = new(Smooth.Toward(Box.Scale.X, 1, 1.5f * Clock.RealDelta));
    }
}
