using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Shows the village's gold and income beside the buttons that spend it. Its dark plate gives the eye a rest among the dock's pale
/// ones.
/// </summary>
public sealed class VillageChest
{
    private readonly Label amount, income;
    private (float Resources, float PerSecond) shown = (float.NaN, float.NaN);

    public VillageChest(Box parent)
    {
        Box = parent.Plate("Chest", PlateKind.Ability).Box;
        Box.Sign("battleIcons/coin", Anchor.Top, new(0, -78), 92);
        amount = Box.Label("Amount", "", TextRole.Heading, 50, StoneBronzeUiTheme.Chalk);
        amount.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 76), new(156, 66));
        amount.OneLine(30);
        income = Box.Label("Income", "", TextRole.Emphasis, 36, new(.66f, .78f, .5f));
        income.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 28), new(164, 48));
        income.OneLine(24);
    }

    public Box Box { get; }

    public void Present(float resources, float perSecond)
    {
        if (shown == (resources, perSecond)) return;
        shown = (resources, perSecond);
        amount.Text = ShortNumbers.Compact(resources);
        LocalizedText.Set(income, $"{ShortNumbers.Compact(perSecond, signed: true)}/s");
    }
}
