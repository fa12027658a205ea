using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Tells the player that a blow would do more damage right now.</summary>
internal sealed class CounterPrompt
{
    private readonly Image plate;
    private readonly Label text;

    public CounterPrompt(Box hud)
    {
        plate = hud.Plate("CounterPrompt", PlateKind.Selection, Anchor.Bottom, Anchor.Middle, new(0, 276), new(560, 68), 1.6f);
        text = plate.AddPlateText("Text", TextRole.Caption, 30);
        LocalizedText.Set(text, "COUNTER  —  STRIKE");
        plate.Owner.SetActive(false);
    }

    public Box Box => plate.Box;

    public void Show(bool open)
    {
        if (plate.Owner.ActiveSelf != open) plate.Owner.SetActive(open);
        if (open) text.Colour = UiFactory.Chalk.Faded(.65f + .35f * (float)Math.Sin(12 * Clock.RealNow));
    }
}
