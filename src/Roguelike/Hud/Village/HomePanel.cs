using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The panel of the home village: what its owner has, its buildings, and what can be built at each of them.</summary>
internal sealed partial class HomePanel
{
    private const int Rows = 4;

    /// <summary>Margins at the sides of the page, and above it.</summary>
    private const float Side = 40, Above = 20;

    /// <summary>Height of the two plates at the page's upper edge.</summary>
    private const float HeadHeight = 124;

    /// <summary>From the upper edge of the left plate down to the middle of its title, and of the amounts of stone, glory and valor.</summary>
    private const float TitleY = -44, TreasuresY = -90;

    private const float TreasureGemSize = 22;

    /// <summary>Height of a building's plate, and distance between the middles of two.</summary>
    private const float BuildingHeight = 170, BuildingsApart = 190;

    /// <summary>On an upright page the buildings begin this far below its upper edge. On a wide one they stand around its middle.</summary>
    private const float BuildingsUpright = -(Above + HeadHeight + 24);

    /// <summary>Size of the panel with the upgrades.</summary>
    private const float UpgradesWidth = 780, UpgradesHeight = 740;

    /// <summary>Height by which that panel grows downwards for the deeds, which have a pager below them.</summary>
    private const float PagerRoom = 64;

    /// <summary>From the middle of a wide page down to that of the panel.</summary>
    private const float UpgradesY = -30;

    /// <summary>From the lower edge of an upright page to that of the panel, above the button that leads back.</summary>
    private const float UpgradesUpright = 170;

    /// <summary>Height of an upright page that isn't free for the panel, which shrinks to the rest.</summary>
    private const float TakenUpright = -BuildingsUpright + 2 * BuildingsApart + BuildingHeight + 12 + UpgradesUpright;

    private static readonly string[] BuildingNames = ["Family tower", "Smithy", "Hearth"];

    private readonly MenuFocus focus;
    private readonly InputHints device;
    private readonly Image[] buildings = new Image[3];
    private readonly Label[] levels = new Label[3], names = new Label[3];
    private readonly UpgradeRow[] rows;
    private readonly BuildingPage buildingPage;
    private readonly DeedsPage deedsPage;
    private readonly Image plaque, back, upgrades, deeds;
    private readonly Label deedsName;
    private readonly (Image Gem, Label Amount)[] treasures;
    private MetaBuilding building;
    private AulDiorama? village;
    private bool showsDeeds;

    public HomePanel(Box canvas, RoguelikeGameController game, UlmarUiSkin skin, InputHints device, MenuFocus focus)
    {
        (this.device, this.focus) = (device, focus);
        Root = canvas.Group("HomePanel");
        Root.FullScreen("Edge", skin.Vignette, new(.07f, .06f, .05f, .55f));
        plaque = Root.Plate("AulPlaque", PlateKind.Panel, Anchor.Top, Anchor.Top, new(0, -Above), new(640, HeadHeight), 1.25f);
        plaque.Frame(UiFactory.Edges.None);
        plaque.Box.Label("Title", "THE FAMILY AUL", TextRole.Heading, 36, Anchor.Top, new(0, TitleY), 380);
        plaque.Box.Flank(Anchor.Top, 226, TitleY);
        treasures =
        [
            Treasure("Gem", "Stones", MenuParts.StoneTint), Treasure("GloryGem", "Glory", MenuParts.GloryTint),
            Treasure("ValorGem", "Valor", MenuParts.ValorTint),
        ];
        for (var i = 0; i < buildings.Length; i++) BuildBuilding(skin, i);
        upgrades = Root.Plate(
            "Upgrades", PlateKind.ModalPanel, Anchor.Right, Anchor.Right, new(-Side, UpgradesY), new(UpgradesWidth, UpgradesHeight));
        rows = [.. Enumerable.Range(0, Rows).Select(row => new UpgradeRow(upgrades.Box, skin, row, Pay))];
        deedsPage = new(upgrades.Box, rows, Refresh);
        buildingPage = new(upgrades.Box, rows, StepKinsmen);
        (deeds, deedsName) = BuildDeedsEntry(skin);
        back = BuildBack(game.CloseHome);
        EntranceAnimation.On(Root, 0, seconds: .35f);
        Root.Owner.SetActive(false);

        (Image Gem, Label Amount) Treasure(string gem, string name, Colour tint) =>
            (plaque.Box.Sprite(gem, skin.Gem, Anchor.Top, new(0, TreasuresY), new(TreasureGemSize), tint),
                plaque.Box.Label(name, "", TextRole.Emphasis, 26, Anchor.Top, new(0, TreasuresY), 150, alignment: TextAlignment.Left));
    }

    public Box Root { get; }

    /// <summary>Returns the parts of the panel by name. None may cover another.</summary>
    public IEnumerable<(string Name, Box Region)> Regions() =>
    [
        ("aul-plaque", plaque.Box), .. buildings.Select(static (plate, i) => ($"aul-{BuildingNames[i]}", plate.Box)),
        ("aul-upgrades", upgrades.Box), ("aul-deeds", deeds.Box), ("aul-back", back.Box),
    ];

    /// <summary>Returns the button that buys the next level of an upgrade, or null while that upgrade isn't shown.</summary>
    public Button? BuyButtonFor(string id) => Array.Find(rows, row => row.Id == id)?.Buy;

    /// <summary>Returns the arrow that takes one kinsman more, or one fewer, into a run.</summary>
    public Button KinsmenArrow(bool more) => more ? buildingPage.More : buildingPage.Fewer;

    /// <summary>Shows one of the village's buildings and what can be built there.</summary>
    public void SelectBuilding(MetaBuilding chosen)
    {
        (building, showsDeeds) = (chosen, false);
        if (village != null) village.Focus((int)building, snap: false);
        Refresh();
        MoveFocusToPage(buildings[(int)chosen]);
    }

    public void SelectDeeds(int tab, int page)
    {
        deedsPage.Select(tab, page);
        ShowDeeds();
    }

    public void Show(bool showing)
    {
        Root.Owner.SetActive(showing);
        if (village == null) village = AulDiorama.Find();
        if (village != null)
        {
            if (showing)
            {
                village.Show(MetaSave.Current);
                village.Focus((int)building, snap: false);
            }
            else village.Hide();
        }
        if (showing) Refresh();
    }

    /// <summary>
    /// Arranges the panel for the shape of the screen. On an upright one, upgrades lie below the village instead of beside it.
    /// </summary>
    public void Layout()
    {
        var upright = Root.IsUpright();
        var plaqueAnchor = upright ? Anchor.TopLeft : Anchor.Top;
        plaque.Box.Place(plaqueAnchor, plaqueAnchor, new(upright ? Side : 0, -Above), plaque.Box.ExtraSize);
        for (var i = 0; i < buildings.Length; i++)
        {
            var anchor = upright ? Anchor.TopLeft : Anchor.Left;
            var top = upright ? BuildingsUpright : BuildingsApart;
            buildings[i].Box.Place(anchor, anchor, new(Side, top - BuildingsApart * i), buildings[i].Box.ExtraSize);
        }
        PlaceUpgrades();
    }

    /// <summary>Called every frame. Lets keys and pads choose a building and move the focus.</summary>
    public void ReadKeys()
    {
        if (!Root.Owner.Active) return;
        for (var i = 0; i < buildings.Length; i++)
            if (Input.Down(Key.Digit1 + i) || Input.Down(Key.Keypad1 + i)) SelectBuilding((MetaBuilding)i);
        if (Input.Down(Key.Digit4) || Input.Down(Key.Keypad4)) ShowDeeds();
        if (!MenuFocus.IsIn(Root)) SelectSomethingUseful();
        focus.Move(Root);
    }

    private void BuildBuilding(UlmarUiSkin skin, int index)
    {
        var kind = (MetaBuilding)index;
        var plate = buildings[index] = Root.Plate(
            $"Building_{kind}", PlateKind.Card, Anchor.Left, Anchor.Left, new(Side, BuildingsApart - BuildingsApart * index),
            new(420, BuildingHeight), 1.25f);
        plate.Box.Sprite("Icon", skin.BuildingSign(kind), Anchor.Left, new(80, 0), new(120));
        names[index] = plate.Box.Label(
            "Name", BuildingNames[index], TextRole.Heading, 30, Anchor.Left, new(150, 22), 250, alignment: TextAlignment.Left);
        levels[index] = plate.Box.Label("Level", "", TextRole.Body, 22, Anchor.Left, new(150, -24), 250, UiFactory.MutedInk, TextAlignment.Left);
        if (!TouchControls.Enabled) device.ShowWithKeys(plate.Box.KeyCap($"{index + 1}", Anchor.TopRight, -56, -30, 40).Cap.Box);
        plate.Tappable(() => SelectBuilding(kind));
    }

    private (Image, Label) BuildDeedsEntry(UlmarUiSkin skin)
    {
        var plate = Root.Plate("Deeds", PlateKind.Card, Anchor.TopRight, Anchor.TopRight, new(-Side, -Above), new(340, HeadHeight), 1.25f);
        plate.Box.Sprite("Gem", skin.Gem, Anchor.Left, new(44, 0), new(28), MenuParts.ValorTint);
        var name = plate.Box.Label("Name", "DEEDS & VALOR", TextRole.Heading, 28, Anchor.Left, new(72, 0), 230, alignment: TextAlignment.Left);
        if (!TouchControls.Enabled) device.ShowWithKeys(plate.Box.KeyCap("4", Anchor.TopRight, -56, -26, 36).Cap.Box);
        plate.Tappable(ShowDeeds);
        return (plate, name.BestFit(16));
    }

    private Image BuildBack(Action leave)
    {
        var plate = Root.Plate(
            "Back", PlateKind.Card, Anchor.BottomLeft, Anchor.BottomLeft, new(Side), TouchControls.Enabled ? new(340, 100) : new(300, 76), 1.4f);
        if (TouchControls.Enabled) plate.Box.Label("Label", "BACK", TextRole.Caption, 32, Anchor.Middle, default, 300);
        else
        {
            var key = device.AddKeyOrButton(plate.Box, ("Esc", 24), ("Ⓑ", 24), Anchor.Left, 0, 40).ExtraSize.X;
            plate.Box.Label("Label", "back", TextRole.Caption, 26, Anchor.Left, new(24 + key + 18, 0), 200, alignment: TextAlignment.Left);
        }
        plate.Tappable(leave);
        return plate;
    }

    private void ShowDeeds()
    {
        showsDeeds = true;
        if (village != null) village.Focus(0, snap: false);
        Refresh();
        MoveFocusToPage(deeds);
    }

    /// <summary>
    /// Moves the focus from the button of another page to that of the opened one, since two pages would seem chosen otherwise.
    /// </summary>
    private void MoveFocusToPage(Image page)
    {
        if (Focus.Selected == deeds.Get<Button>() || Array.Exists(buildings, static plate => Focus.Selected == plate.Get<Button>()))
            Focus.Selected = page.Get<Button>();
    }

    /// <summary>Writes the amounts of stone, glory and valor, and centres them with even gaps, however long they are.</summary>
    private void ShowTreasures(params ReadOnlySpan<string> amounts)
    {
        const float ToAmount = 28, Gap = 26;
        for (var i = 0; i < treasures.Length; i++) LocalizedText.Set(treasures[i].Amount, amounts[i]);
        UiFactory.FitAlike(16, 26, [.. treasures.Select(static treasure => treasure.Amount)]);
        var left = -.5f * (treasures.Sum(static treasure => ToAmount + treasure.Amount.PreferredSize.X) + Gap * (treasures.Length - 1));
        foreach (var (gem, amount) in treasures)
        {
            gem.Box.Position = gem.Box.Position with { X = left + TreasureGemSize / 2 };
            amount.Box.Position = amount.Box.Position with { X = left + ToAmount };
            left += ToAmount + amount.PreferredSize.X + Gap;
        }
    }

    private void Refresh()
    {
        var save = MetaSave.Current;
        ShowTreasures($"{save.Stones} stone", $"{save.Glory} glory", $"{save.Valor} valor");
        for (var i = 0; i < buildings.Length; i++)
        {
            var lines = MetaCatalog.Of((MetaBuilding)i).ToList();
            LocalizedText.Set(levels[i], $"level {lines.Sum(line => save.Level(line.Id))} of {lines.Sum(static line => line.MaxLevel)}");
            var selected = !showsDeeds && i == (int)building;
            ShowSelected(buildings[i], names[i], selected);
            levels[i].Colour = selected ? new(.86f, .83f, .74f) : UiFactory.MutedInk;
        }
        ShowSelected(deeds, deedsName, showsDeeds);
        PlaceUpgrades();
        if (showsDeeds)
        {
            buildingPage.Hide();
            deedsPage.Show(save);
        }
        else
        {
            deedsPage.Hide();
            buildingPage.Show(BuildingNames[(int)building], building, save);
        }
    }

    private void PlaceUpgrades()
    {
        Vector2 size = new(UpgradesWidth, showsDeeds ? UpgradesHeight + PagerRoom : UpgradesHeight);
        var page = Root.Size;
        if (Root.IsUpright())
            upgrades.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, UpgradesUpright), size).Scale =
                new(MathF.Min((page.X - 2 * Side) / size.X, (page.Y - TakenUpright) / MathF.Max(size.X, size.Y)));
        else upgrades.Box.Place(Anchor.Right, Anchor.Right, new(-Side, showsDeeds ? UpgradesY - PagerRoom / 2 : UpgradesY), size).Scale = Vector2.One;
    }

    private static void ShowSelected(Image plate, Label name, bool selected)
    {
        StoneBronzeUiTheme.Apply(plate, selected ? PlateKind.SelectedCard : PlateKind.Card);
        plate.EdgeScale = 1.25f;
        name.Colour = selected ? UiFactory.Chalk : UiFactory.Ink;
    }

    /// <summary>Puts the focus on something that can be bought now, or else on the button of the page that is shown.</summary>
    private void SelectSomethingUseful()
    {
        var payable = Array.Find(rows, static row => row.CanPay);
        Focus.Selected = payable is not null ? payable.Buy : (showsDeeds ? deeds : buildings[(int)building]).Get<Button>();
    }
}
