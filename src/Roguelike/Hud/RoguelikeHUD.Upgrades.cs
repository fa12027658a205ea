using System.Globalization;
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private const int MaxUpgradeRows = 4, MaxMarks = 12;

    private static readonly Colour MarkEmpty = new(.45f, .42f, .37f, .45f);

    private readonly UpgradeRow[] upgradeRows = new UpgradeRow[MaxUpgradeRows];
    private Image upgradePanel = null!, kinPlate = null!;
    private Box upgradeRule = null!;
    private Label upgradeTitle = null!, kinCount = null!;

    /// <summary>The button that buys the next level of a line, while it is shown.</summary>
    internal Button? BuyButtonFor(string id) => Array.Find(upgradeRows, row => row.Id == id)?.BuyButton;

    /// <summary>The arrow that takes one kinsman more, or one fewer, into a run.</summary>
    internal Button KinsmenArrow(bool more) => kinArrows[more ? 1 : 0];

    private static string Shown(MetaUpgrade upgrade, int level) =>
        string.Format(CultureInfo.InvariantCulture, upgrade.Format, MathF.Round(upgrade.Value(level)));

    private void BuildUpgradePanel()
    {
        upgradePanel = homePanel.Plate("Upgrades", Surface.ModalPanel, RightMiddle, RightMiddle, new(-40, -30), new(780, 740));
        upgradeTitle = upgradePanel.Box.Label("Title", "", TextRole.Heading, 40, Top, new(0, -70), 600);
        upgradeRule = upgradePanel.Box.Rule("Divider", Top, new(0, -112), 520);
        for (var i = 0; i < MaxUpgradeRows; i++) upgradeRows[i] = BuildRow(i);
        BuildDeedsPanelParts();
        kinPlate = upgradePanel.Box.Plate("Kinsmen", Surface.Panel, Top, Top, default, new(680, 128), 1.25f);
        kinPlate.Frame(UiFactory.Edges.None);
        var title = kinPlate.Box.Label("Name", "Take with you", TextRole.Caption, 24, Centre, new(0, 24), 340);
        title.BestFit(18);
        kinCount = kinPlate.Box.Label("Count", "", TextRole.Emphasis, 30, Centre, new(0, -22), 340);
        kinArrows[0] = SelectorArrow(kinPlate.Box, 680, 96, right: false, () => StepKinsmen(-1));
        kinArrows[1] = SelectorArrow(kinPlate.Box, 680, 96, right: true, () => StepKinsmen(1));
    }

    private UpgradeRow BuildRow(int index)
    {
        var plate = upgradePanel.Box.Plate($"Line{index + 1}", Surface.Card, Top, Top, new(0, -140 - 140 * index), new(680, 128), 1.4f);
        var track = plate.Box.Sprite("Track", skin.BarFill, TopLeft, new(205, -64), new(350, 10), MarkEmpty);
        var progress = track.Box.Image("Progress", skin.BarFill, UiFactory.Bronze);
        progress.Fill = ImageFill.FromLeft;
        progress.Box.Fill();
        var buy = plate.Box.Plate("Build", Surface.Primary, RightMiddle, RightMiddle, new(-18, 0), new(200, 92), 1.5f);
        UpgradeRow row = new()
        {
            Plate = plate, Track = track, Progress = progress, Buy = buy,
            Name = plate.Box.Label("Name", "", TextRole.Emphasis, 27, TopLeft, new(28, -34), 400, alignment: TextAlignment.Left),
            Value = plate.Box.Label(
                "Value", "", TextRole.Body, 22, TopLeft, new(28, -96), 420, UiFactory.MutedInk, TextAlignment.Left),
            Marks = [.. Enumerable.Range(0, MaxMarks).Select(mark =>
                plate.Box.Sprite("Mark", skin.Gem, TopLeft, new(40 + 30 * mark, -64), new(20)))],
            CostGem = buy.Box.Sprite("Gem", skin.Gem, Centre, new(-58, 0), new(24), StoneTint),
            Cost = buy.Box.Label("Cost", "", TextRole.Caption, 30, Centre, new(18, 0), 160, StoneBronzeUiTheme.ActionLight),
        };
        row.Name.BestFit(20);
        row.Value.BestFit(16);
        row.BuyButton = buy.Tappable(() => Build(row.Id));
        return row;
    }

    private void RefreshUpgrades(MetaSave save)
    {
        LocalizedText.Set(upgradeTitle, BuildingNames[(int)homeBuilding]);
        var lines = MetaCatalog.Of(homeBuilding).ToList();
        for (var i = 0; i < MaxUpgradeRows; i++)
        {
            var row = upgradeRows[i];
            row.Plate.Owner.SetActive(i < lines.Count);
            row.Id = i < lines.Count ? lines[i].Id : "";
            if (i < lines.Count) DressRow(row, lines[i], save);
        }
        kinPlate.Box.Position = new(0, -140 * lines.Count - 140);
        LocalizedText.Set(kinCount, $"{save.Kinsmen} of {save.KinsmenMax} kinsmen");
    }

    private void DressRow(UpgradeRow row, MetaUpgrade upgrade, MetaSave save)
    {
        int level = save.Level(upgrade.Id), next = upgrade.NextCost(level);
        var maxed = next < 0;
        LocalizedText.Set(row.Name, upgrade.Name);
        LayValue(row, lines: 1);
        row.CostGem.Colour = StoneTint;
        if (row.Emblem != null) row.Emblem.Owner.SetActive(false);
        var now = UiLocalization.Text(Shown(upgrade, level));
        LocalizedText.SetLiteral(row.Value, maxed ? now : $"{now}  →  {UiLocalization.Text(Shown(upgrade, level + 1))}");
        var asBar = upgrade.MaxLevel > MaxMarks;
        row.Track.Owner.SetActive(asBar);
        row.Progress.Amount = level / (float)upgrade.MaxLevel;
        for (var i = 0; i < MaxMarks; i++)
        {
            row.Marks[i].Owner.SetActive(!asBar && i < upgrade.MaxLevel);
            row.Marks[i].Colour = i < level ? UiFactory.Bronze : MarkEmpty;
        }
        var affordable = !maxed && save.Stones >= next;
        StoneBronzeUiTheme.Apply(row.Buy, maxed ? Surface.MutedCard : affordable ? Surface.Primary : Surface.Disabled);
        row.Buy.EdgeScale = 1.5f;
        row.BuyButton.Interactable = affordable;
        row.CostGem.Owner.SetActive(!maxed);
        row.Cost.Box.Position = new(maxed ? 0 : 18, 0);
        row.Cost.Colour = affordable ? StoneBronzeUiTheme.ActionLight : UiFactory.MutedInk;
        if (maxed) LocalizedText.Set(row.Cost, "DONE");
        else LocalizedText.SetLiteral(row.Cost, $"{next}");
    }

    /// <summary>A figure takes one line, a rule may take two.</summary>
    private static void LayValue(UpgradeRow row, int lines)
    {
        row.Value.Style = row.Value.Style with { SmallestSize = lines > 1 ? LongValueSize : 16, Wraps = lines > 1 };
        row.Value.Box.Extra = row.Value.Box.Extra with { Y = lines > 1 ? 44 : 33 };
    }

    private void Build(string id)
    {
        if (homeDeeds)
        {
            UnlockGift(id);
            return;
        }
        var save = MetaSave.Current;
        int tower = MetaCatalog.TowerTier(save), before = save.Stones;
        if (id.Length == 0 || !save.TryBuy(id)) return;
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul built: {id} level {save.Level(id)} for {before - save.Stones} stone ({save.Stones} left)");
        JuiceKit.PlayChest();
        if (aul != null) aul.Refresh(save);
        if (MetaCatalog.TowerTier(save) is var tier && tier != tower) Log.Info($"[Roguelike] aul: the family tower rises to tier {tier}");
        if (aul != null) aul.Celebrate((int)MetaCatalog.ById(id)!.Building);
        RefreshHome();
    }
}
