using System.Globalization;
using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>The page for one place of the village: what can be built there and, at the tower, how many kinsmen come along on a run.</summary>
internal sealed class BuildingPage
{
    private readonly UpgradeRow[] rows;
    private readonly Label title, kinCount;
    private readonly Box rule, kin;

    /// <param name="stepKinsmen">Called with 1 for one kinsman more, or with -1 for one fewer.</param>
    public BuildingPage(Box panel, UpgradeRow[] rows, Action<int> stepKinsmen)
    {
        this.rows = rows;
        title = panel.Label("Title", "", TextRole.Heading, 40, Anchor.Top, new(0, -70), 600);
        rule = panel.Rule("Divider", Anchor.Top, new(0, -112), 520);
        var plate = panel.Plate("Kinsmen", PlateKind.Panel, Anchor.Top, Anchor.Top, default, new(UpgradeRow.Width, UpgradeRow.Height), 1.25f);
        plate.Frame(UiFactory.Edges.None);
        kin = plate.Box;
        kin.Label("Name", "Take with you", TextRole.Caption, 24, Anchor.Middle, new(0, 24), 340).BestFit(18);
        kinCount = kin.Label("Count", "", TextRole.Emphasis, 30, Anchor.Middle, new(0, -22), 340);
        Fewer = kin.SelectorArrow(96, right: false, () => stepKinsmen(-1));
        More = kin.SelectorArrow(96, right: true, () => stepKinsmen(1));
    }

    public Button Fewer { get; }

    public Button More { get; }

    public void Hide()
    {
        foreach (var part in (ReadOnlySpan<Component>)[title, rule, kin]) part.Owner.SetActive(false);
    }

    public void Show(string name, MetaBuilding building, MetaSave save)
    {
        title.Owner.SetActive(true);
        rule.Owner.SetActive(true);
        LocalizedText.Set(title, name);
        var upgrades = MetaCatalog.Of(building).ToList();
        for (var i = 0; i < rows.Length; i++)
            if (i < upgrades.Count) Dress(rows[i], upgrades[i], save);
            else rows[i].Hide();
        kin.Owner.SetActive(building == MetaBuilding.Tower);
        kin.Position = new(0, UpgradeRow.PlaceOf(upgrades.Count));
        LocalizedText.Set(kinCount, $"{save.Kinsmen} of {save.KinsmenMax} kinsmen");
        SetUsable(Fewer, save.Kinsmen > 0);
        SetUsable(More, save.Kinsmen < save.KinsmenMax);
    }

    /// <summary>Lets an arrow be pressed, or pales it if it would change nothing.</summary>
    private static void SetUsable(Button arrow, bool changes)
    {
        arrow.Interactable = changes;
        arrow.Lifted.Get<DifficultyArrow>()!.Colour = UiFactory.MutedInk.Faded(changes ? 1 : .35f);
    }

    private static void Dress(UpgradeRow row, MetaUpgrade upgrade, MetaSave save)
    {
        var level = save.Level(upgrade.Id);
        var cost = upgrade.NextCost(level);
        var isComplete = cost < 0;
        var canPay = !isComplete && save.Stones >= cost;
        row.Show(
            upgrade.Id, upgrade.Name, isComplete ? Value(upgrade, level) : $"{Value(upgrade, level)}  →  {Value(upgrade, level + 1)}", lines: 1);
        row.ShowLevel(level, upgrade.MaxLevel);
        row.ShowPrice(
            isComplete ? null : $"{cost}", MenuParts.StoneTint,
            isComplete ? PlateKind.MutedCard : canPay ? PlateKind.Primary : PlateKind.Disabled, canPay);
    }

    private static string Value(MetaUpgrade upgrade, int level) =>
        UiLocalization.Text(string.Format(CultureInfo.InvariantCulture, upgrade.Format, MathF.Round(upgrade.Value(level))));
}
