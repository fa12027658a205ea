using Battlefield.Campaign.Mountains;
using Battlefield.Economy;
using Content.InterfaceArt.Pieces;
using Domain.Economy.Upgrades;

namespace Battlefield.Campaign;

/// <summary>The page on which lasting upgrades are bought: a column of stone before the mountains, as wide as a phone.</summary>
public sealed class UpgradeScreen
{
    /// <summary>Width of the column, and how far the plates stay from its sides.</summary>
    private const float Column = 1080, SideMargin = 24;

    /// <summary>Free space above the uppermost plate, below the lowest one, and between two.</summary>
    private const float MarginAbove = 10, MarginBelow = 12, Gap = 8;

    private const float HeaderRim = 15, TreeRim = 14, LegendHeight = 40;

    /// <summary>The plate of the selected upgrade: a square picture at the left, the button at the right, and text between them.</summary>
    private const float DetailHeight = 214, PictureLeft = 38, Picture = 124, TextLeft = PictureLeft + Picture + 26;
    private const float PurchaseRight = 32, PurchaseWidth = 266, TextRight = PurchaseRight + PurchaseWidth + 28;

    private readonly Dictionary<MetaUpgradeBranch, Button> tabs = [];
    private readonly TreeView tree;
    private readonly ScrollView scroll;
    private readonly Box content;
    private readonly Label points, name, level, description, bonus, requirement;
    private readonly Image icon;
    private readonly Button purchase;
    private readonly PlayerRecord progress = PlayerRecord.Instance;
    private Strength selected;
    private (Strength Upgrade, UpgradePayment Payment) shown;

    /// <summary>Button that had the focus in the last frame.</summary>
    private Button? lastFocus;

    public UpgradeScreen(Strength chosen, bool mobile)
    {
        selected = chosen;
        var portrait = Screen.IsPortrait;
        var scale = portrait ? Screen.Width / Column : Screen.Height / (mobile ? 860f : 1080);
        var size = Screen.Size / scale;
        var buttonHeight = portrait || mobile ? TouchSizes.Width / scale : 62;
        float headerHeight = buttonHeight + 2 * HeaderRim, tabHeight = MathF.Max(buttonHeight, 74);
        var side = MathF.Max(0, (size.X - Column) / 2);

        // The tree takes the height that it needs. The village stands above it on a tall screen, and beside it on a wide one.
        float detailsSpace = MarginBelow + DetailHeight + Gap,
            maxTreeHeight = size.Y - detailsSpace - LegendHeight - tabHeight - headerHeight - MarginAbove - 4 * Gap;
        var treeHeight = MathF.Min(maxTreeHeight, TreeView.Height(portrait) + (2 * TreeRim + 8));
        var treeTop = size.Y - detailsSpace - LegendHeight - treeHeight;
        float freeShare = (treeTop - tabHeight - 2 * Gap) / size.Y, headerShare = (headerHeight + 30) / size.Y;
        if (portrait) Backdrop.Build(1, VillageProgress.Won, new(.2f, 1 - freeShare + .022f), new(.8f, 1 - headerShare - .02f), 12);
        else Backdrop.Build(1, VillageProgress.Won, new(1 - (side - 20) / size.X, .3f), new(.985f, .62f));

        var canvas = UiFactory.Page("Upgrades", scale, 2);
        if (portrait) AddBackdrop(canvas, treeTop);
        var header = canvas.Plate("Header", PlateKind.Dock, 1.2f).Box.Row(MarginAbove, headerHeight, side + 18, side + 18);
        Back = header.Button("Back", "Back", PlateKind.Card, 25);
        Back.Get<Box>()!.At(16, HeaderRim, MathF.Max(150, 1.4f * buttonHeight), buttonHeight);
        header.Label("Title", "UPGRADES", TextRole.Caption, 32).OneLine().Box.Fill(new(400, 0), new(400, 0));
        points = header.Label("Points", "", TextRole.Emphasis, 25, alignment: TextAlignment.Right).OneLine();
        points.Box.Fill(new(650, 0), new(32, 0));

        var row = canvas.Group("Tabs").Row(treeTop - tabHeight - Gap, tabHeight, side + SideMargin, side + SideMargin);
        foreach (var branch in Enum.GetValues<MetaUpgradeBranch>())
        {
            var tab = tabs[branch] = row.Button(branch.ToString(), branch.ToString(), PlateKind.Card, 27);
            tab.Get<Box>()!.Part((int)branch, 3, 10);
            tab.Clicked += () => FocusBranch(branch);
        }
        var field = canvas.Plate("Tree", PlateKind.TreePanel).Box.Row(treeTop, treeHeight + LegendHeight, side + SideMargin, side + SideMargin);
        var view = field.Group("Viewport").Fill(new(12, TreeRim + LegendHeight), new(12, TreeRim));
        content = view.Group("Content").Row(0, TreeView.Height(portrait));
        scroll = view.MakeScrollable(content);
        var rail = field.Group("Rail").Fill(new(-15, TreeRim + LegendHeight), new(10, TreeRim));
        rail.AnchorLow = new(1, 0);
        var indicator = ScrollIndicator.On(rail, scroll, StoneBronzeUiTheme.Bronze);
        tree = new(content, portrait, Select);
        AddLegend(field);
        indicator.MoreSign = field.Sign("battleIcons/chevron", new(.5f, 0), new(-24, 31), 46);
        (indicator.MoreSign.Colour, indicator.MoreSign.Box.Rotation) = (StoneBronzeUiTheme.Bronze, 180);

        var details = canvas.Plate("Details", PlateKind.ModalPanel, 1.35f)
            .Box.Place(new(.5f, 0), new(.5f, 0), new(0, MarginBelow), new(size.X - 2 * (side + SideMargin), DetailHeight));
        icon = details.Image("Icon", null);
        icon.Box.At(PictureLeft, (DetailHeight - Picture) / 2, Picture, Picture);
        name = Line("Name", 33, TextRole.Emphasis, 26, 44);
        level = Line("Level", 22, TextRole.Small, 34, 32, TextAlignment.Right);
        description = Line("Description", 23, TextRole.Body, 74, 34);
        bonus = Line("Bonus", 25, TextRole.Emphasis, 110, 36);
        requirement = Line("Requirement", 22, TextRole.Small, 147, 32);
        purchase = details.Button("UPGRADE", "UPGRADE", PlateKind.Primary, 30, scale: 1.1f);
        purchase.Get<Box>()!.Place(new(1, .5f), new(1, .5f), new(-PurchaseRight, 0), new(PurchaseWidth, 132));
        var caption = purchase.Owner.GetInChildren<Label>()!;
        caption.Style = caption.Style with { Wraps = true };
        Render();
        RevealSelected();

        Label Line(string part, float fontSize, TextRole role, float top, float height, TextAlignment side = TextAlignment.Left)
        {
            var label = details.Label(part, "", role, fontSize, alignment: side).OneLine();
            label.Box.Row(top, height, TextLeft, TextRight);
            return label;
        }
    }

    public Button Back { get; }

    /// <summary>Button that buys the next level of the selected upgrade.</summary>
    public Button Purchase => purchase;

    public Strength Selected => selected;

    private Button SelectedNode => tree.BoxOf(selected).Get<Button>()!;

    public void FocusBranch(MetaUpgradeBranch branch)
    {
        Select(MetaUpgradeTree.Nodes.First(node => node.Branch == branch).Strength);
        Reveal(branch);
    }

    private void Select(Strength strength)
    {
        selected = strength;
        Render();
        // A player with keys or a pad would otherwise have to go past every row below.
        if (purchase.Interactable && Focus.Selected == SelectedNode) Focus.Selected = purchase;
    }

    /// <summary>
    /// Leads the focus back to the selected upgrade when it goes from the purchase button into the tree. Must be called every frame.
    /// </summary>
    public void FollowFocus()
    {
        if (lastFocus.OrNull() == purchase && Focus.Selected.OrNull()?.Owner.GetInParents<ScrollView>() == scroll)
        {
            Focus.Selected = SelectedNode;
            RevealSelected();
        }
        lastFocus = Focus.Selected;
    }

    private void RevealSelected()
    {
        Reveal(MetaUpgradeTree.Of(selected).Branch);
        scroll.Reveal(tree.BoxOf(selected));
    }

    /// <summary>Scrolls the tree so that a branch's heading can be seen.</summary>
    private void Reveal(MetaUpgradeBranch branch)
    {
        const float spaceAbove = 45;
        var hiddenHeight = MathF.Max(0, content.Size.Y - scroll.Get<Box>()!.Size.Y);
        scroll.Position = hiddenHeight == 0 ? 1 : 1 - Math.Clamp(MathF.Max(0, -spaceAbove - tree.Headings[branch].Position.Y) / hiddenHeight, 0, 1);
    }

    /// <summary>Updates the page to the player's current points and upgrades.</summary>
    public void Render()
    {
        var upgrade = new Upgrade(selected);
        var (node, payment) = (upgrade.Node, progress.GetUpgradePayment(selected));
        LocalizedText.Set(points, $"{progress.MetaPoints:0} META  |  {progress.ConquestPoints} CONQUEST");
        tree.Render(progress, selected);
        foreach (var (branch, tab) in tabs) tab.Dress(branch == node.Branch ? PlateKind.Primary : PlateKind.Card);
        icon.Sprite = StoneBronzeUiTheme.Skin.Sprite($"buffIcons/{upgrade.Icon}");
        LocalizedText.Set(name, upgrade.Stat.Name);
        LocalizedText.Set(level, $"LV {upgrade.Stat.Level}/{upgrade.Stat.MaxLevel}");
        LocalizedText.Set(description, upgrade.Stat.Description);
        float now = upgrade.Stat.IncreasePerLevel * upgrade.Stat.Level * 100, next = upgrade.Stat.IncreasePerLevel * (upgrade.Stat.Level + 1) * 100;
        LocalizedText.Set(bonus, upgrade.IsMastered ? $"TOTAL BONUS +{now:0.#}%" : $"BONUS +{now:0.#}%  >  +{next:0.#}%");
        LocalizedText.Set(requirement, Requirement(upgrade));
        bonus.Colour = StoneBronzeUiTheme.Moss;
        requirement.Colour = StoneBronzeUiTheme.MutedInk;

        // A player who buys one level after another must see that the next one takes a rare point, unless he selects one that takes none.
        if (payment == UpgradePayment.Meta) purchase.ChangeMeaning(asChosen: true);
        else if (payment == UpgradePayment.Conquest && shown == (selected, UpgradePayment.Meta)) purchase.ChangeMeaning(awaitsRest: true);
        shown = (selected, payment);
        purchase.Interactable = payment != UpgradePayment.Unavailable;
        purchase.Dress(PlateKind.Primary, 1.1f);
        LocalizedText.Set(purchase.Owner.GetInChildren<Label>(), Offer(upgrade, payment));
    }

    private string Requirement(Upgrade upgrade)
    {
        if (upgrade.Node is not { Parent: { } parent, RequiredParentLevel: var needed }) return "Foundation / No prerequisite";
        if (upgrade.Stat.Level > 0) return "Owned / Permanent across runs";
        if (progress.IsUpgradeUnlocked(selected)) return "Unlocked / Ready to develop";
        return $"Requires {new Upgrade(parent).Stat.Name} level {needed} ({progress.GetUpgradeLevel(parent)}/{needed})";
    }

    private string Offer(Upgrade upgrade, UpgradePayment payment) => payment switch
    {
        _ when upgrade.IsMastered => "MASTERED",
        _ when !progress.IsUpgradeUnlocked(selected) => "LOCKED",
        UpgradePayment.Conquest => "UPGRADE\n<size=24>Uses 1 conquest</size>",
        UpgradePayment.Meta => $"UPGRADE\n{upgrade.Stat.GetUpgradeCost()} META",
        _ => $"{upgrade.Stat.GetUpgradeCost()} META\nNEED {MathF.Ceiling(upgrade.Stat.GetUpgradeCost() - progress.MetaPoints):0} MORE",
    };

    /// <summary>Darkens the lower part of a tall screen, since the land ends above it.</summary>
    private static void AddBackdrop(Box canvas, float top)
    {
        const float gradientHeight = 200;
        Colour dark = new(.16f, .14f, .1f);
        var shade = canvas.Group("Shade").Row(top, gradientHeight).Add<TextBackdrop>();
        shade.Colour = dark;
        canvas.Image("Dark", null, dark).Box.Fill(default, new(0, top + gradientHeight));
    }

    /// <summary>Adds the legend of the lines between upgrades.</summary>
    private static void AddLegend(Box field)
    {
        const float lineLeft = 50, lineWidth = 44;
        var legend = field.Group("Legend").Place(new(.5f, 0), new(.5f, 0), new(0, 16), new(620, 30));
        Sign(0, NodeView.OpenPath, "Open path");
        Sign(1, StoneBronzeUiTheme.MutedInk, "Locked path");

        void Sign(int part, Colour colour, string meaning)
        {
            var half = legend.Group(meaning).Part(part, 2, 0);
            half.Image("Line", null, colour).Box.Place(new(0, .5f), new(0, .5f), new(lineLeft, 0), new(lineWidth, 7));
            var fontSize = Screen.IsPortrait ? 24 : 20;
            half.Label("Text", meaning, TextRole.Small, fontSize, StoneBronzeUiTheme.MutedInk, TextAlignment.Left).OneLine()
                .Box.Fill(new(lineLeft + lineWidth + 14, 0), new(0, 0));
        }
    }
}
