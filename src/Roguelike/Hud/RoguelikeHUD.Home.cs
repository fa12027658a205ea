/*
 * Builds and repaints the village panel: a plaque with three currencies, one plate per building,
 * the upgrade and deeds areas, and a way back. BuildHome must run first, since the view fields are
 * null until then, and it leaves the panel hidden for ShowHome to switch on. Taps and number keys
 * lead to SelectBuilding, which stores the choice in homeBuilding, leaves the deeds view and calls
 * RefreshHome. RefreshHome redraws from MetaSave.Current and homeDeeds, so a change to the save
 * has to be followed by it to become visible.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    /// <summary>
    /// Indexed by the integer value of MetaBuilding, like the plate and label arrays below. A new
    /// order here must match the enum, or a plate would carry the name of another building.
    /// </summary>
    private static readonly string[] BuildingNames = ["Family tower", "Smithy", "Hearth"];

    private readonly Image[] buildingPlates = new Image[3];
    private readonly Label[] buildingLevels = new Label[3], buildingNames = new Label[3];
    private readonly Button[] kinArrows = new Button[2];
    private Box homePanel = null!;
    private Image homePlaque = null!, homeBack = null!;
    private Label homeStones = null!, homeGlory = null!, homeValor = null!;
    private MetaBuilding homeBuilding;
    /// <summary>
    /// Looked up by ShowHome and null until a diorama is found, so its users check it first.
    /// </summary>
    private AulDiorama? aul;
    /// <summary>
    /// The D-pad reading of the previous UpdateHomeKeys, kept so that a held direction moves the
    /// focus once.
    /// </summary>
    private Vector2 lastPad;

    /// <summary>Shows one of the village's buildings and what can be built there.</summary>
    public void SelectBuilding(MetaBuilding building)
    {
        (homeBuilding, homeDeeds) = (building, false);
        if (aul != null) aul.Focus((int)building, snap: false);
        RefreshHome();
    }

    private void BuildHome(Box parent)
    {
        homePanel = parent.Group("HomePanel");
        homePanel.FullScreen("Edge", skin.Vignette, new(.07f, .06f, .05f, .55f));
        homePlaque = homePanel.Plate("AulPlaque", Surface.Panel, Top, Top, new(0, -20), new(640, 124), 1.25f);
        homePlaque.Frame(UiFactory.Edges.None);
        homePlaque.Box.Label("Title", "THE FAMILY AUL", TextRole.Heading, 36, Top, new(0, -44), 380);
        Flank(homePlaque.Box, Top, 226, -44);
        homeStones = Treasure("Gem", "Stones", StoneTint, -268);
        homeGlory = Treasure("GloryGem", "Glory", GloryTint, -82);
        homeValor = Treasure("ValorGem", "Valor", ValorTint, 104);
        for (var i = 0; i < buildingPlates.Length; i++) BuildBuilding(i);
        BuildUpgradePanel();
        BuildDeedsEntry();

        homeBack = homePanel.Plate("Back", Surface.Card, BottomLeft, BottomLeft, new(40), Touch ? new(340, 100) : new(300, 76), 1.4f);
        if (Touch) homeBack.Box.Label("Label", "BACK", TextRole.Caption, 32, Centre, default, 300);
        else
        {
            var key = homeBack.Box.Key("Esc", LeftMiddle, 24, 0, 40);
            // The word starts behind the key cap: 24 to the cap, the value returned by Key, then a
            // gap of 18.
            homeBack.Box.Label(
                "Label", "back", TextRole.Caption, 26, LeftMiddle, new(24 + key + 18, 0), 200, alignment: TextAlignment.Left);
        }
        homeBack.Tappable(game.CloseHome);
        Entrance.On(homePanel, 0, seconds: .35f);
        homePanel.Owner.SetActive(false);

        // Places a gem and, 17 to its right, an empty label. RefreshHome fills in the amount.
        Label Treasure(string gem, string name, Colour tint, float x)
        {
            homePlaque.Box.Sprite(gem, skin.Gem, Top, new(x, -90), new(22), tint);
            return homePlaque.Box.Label(name, "", TextRole.Emphasis, 26, Top, new(x + 17, -90), 150, alignment: TextAlignment.Left);
        }
    }

    private void BuildBuilding(int index)
    {
        var building = (MetaBuilding)index;
        // The rows stand at 190, 0 and -190. With plates 170 high that leaves 20 between
        // neighbours.
        var plate = homePanel.Plate(
            $"Building_{building}", Surface.Card, LeftMiddle, LeftMiddle, new(40, 190 - 190 * index), new(420, 170), 1.25f);
        plate.Box.Sprite("Icon", skin.AulIcons[index], LeftMiddle, new(80, 0), new(120));
        buildingNames[index] = plate.Box.Label(
            "Name", BuildingNames[index], TextRole.Heading, 30, LeftMiddle, new(150, 22), 250, alignment: TextAlignment.Left);
        buildingLevels[index] = plate.Box.Label(
            "Level", "", TextRole.Body, 22, LeftMiddle, new(150, -24), 250, UiFactory.MutedInk, TextAlignment.Left);
        if (!Touch) plate.Box.Key($"{index + 1}", TopRight, -56, -30, 40);
        // The local is made anew in each call, so every plate's handler keeps its own building.
        plate.Tappable(() => SelectBuilding(building));
        buildingPlates[index] = plate;
    }

    private Button BuildHomeButton(Box title)
    {
        var plate = title.Plate("HomeButton", Surface.Card, Centre, Centre, TitleRowLeft with { X = 255 }, TitleRowCell, 1.6f);
        if (Touch) plate.Box.Label("Label", "FAMILY AUL", TextRole.Caption, 32, Centre, default, 430);
        else
        {
            var key = plate.Box.Key("Tab", LeftMiddle, 20, 0, 40);
            plate.Box.Label(
                "Label", "FAMILY AUL", TextRole.Caption, 24, LeftMiddle, new(20 + key + 16, 0), 260, alignment: TextAlignment.Left);
        }
        return plate.Tappable(game.OpenHome);
    }

    private void ShowHome(bool showing)
    {
        homePanel.Owner.SetActive(showing);
        // The search is repeated at each call until it succeeds. Without a diorama the panel still
        // works.
        if (aul == null) aul = AulDiorama.Find();
        if (aul != null)
        {
            if (showing)
            {
                aul.Show(MetaSave.Current);
                aul.Focus((int)homeBuilding, snap: false);
            }
            else aul.Hide();
        }
        if (showing) RefreshHome();
    }

    private void RefreshHome()
    {
        var save = MetaSave.Current;
        LocalizedText.Set(homeStones, $"{save.Stones} stone");
        LocalizedText.Set(homeGlory, $"{save.Glory} glory");
        LocalizedText.Set(homeValor, $"{save.Valor} valor");
        UiFactory.FitAlike(16, 26, homeStones, homeGlory, homeValor);
        for (var i = 0; i < buildingPlates.Length; i++)
        {
            var lines = MetaCatalog.Of((MetaBuilding)i).ToList();
            // Adds up the levels of all upgrade lines of a building. Two lines at 2 of 5 and 1 of
            // 3 read as "level 3 of 8".
            LocalizedText.Set(buildingLevels[i], $"level {lines.Sum(line => save.Level(line.Id))} of {lines.Sum(static line => line.MaxLevel)}");
            // While the deeds are open no building is marked, although homeBuilding still
            // remembers which one was shown last.
            var selected = !homeDeeds && i == (int)homeBuilding;
            StoneBronzeUiTheme.Apply(buildingPlates[i], selected ? Surface.SelectedCard : Surface.Card);
            buildingPlates[i].EdgeScale = 1.25f;
            buildingNames[i].Colour = selected ? UiFactory.Chalk : UiFactory.Ink;
            buildingLevels[i].Colour = selected ? new(.86f, .83f, .74f) : UiFactory.MutedInk;
        }
        StoneBronzeUiTheme.Apply(deedsPlate, homeDeeds ? Surface.SelectedCard : Surface.Card);
        deedsPlate.EdgeScale = 1.25f;
        deedsPlateName.Colour = homeDeeds ? UiFactory.Chalk : UiFactory.Ink;
        ShowDeedParts(homeDeeds);
        // The kinsmen belong to the tower, so their plate goes away for the other buildings and
        // for the deeds.
        kinPlate.Owner.SetActive(!homeDeeds && homeBuilding == MetaBuilding.Tower);
        if (homeDeeds) RefreshDeeds(save);
        else RefreshUpgrades(save);
    }

    /// <summary>
    /// Changes the shared save, writes it out and then redraws, so that the labels show the number
    /// that was stored.
    /// </summary>
    private void StepKinsmen(int by)
    {
        var save = MetaSave.Current;
        save.StepKinsmen(by);
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul: kinsmen taken {save.Kinsmen} of {save.KinsmenMax}");
        RefreshHome();
    }

    private void UpdateHomeKeys()
    {
        if (!homePanel.Owner.Active) return;
        // Adding i to the first key relies on the digit keys having consecutive values, in the
        // main row and on the keypad.
        for (var i = 0; i < buildingPlates.Length; i++)
            if (Input.Down(Key.Digit1 + i) || Input.Down(Key.Keypad1 + i)) SelectBuilding((MetaBuilding)i);
        if (Input.Down(Key.Digit4) || Input.Down(Key.Keypad4)) SelectDeeds(deedTab, deedPage);
        // A redraw can hide the selected button. Choosing another one gives the D-pad a place to
        // move from.
        if (!IsSelectedIn(homePanel)) SelectSomethingUseful();
        var pad = GamepadMap.DPad;
        // Moves when the reading changes and is longer than .5, as .25 is compared with the
        // square. The larger axis wins: (.6, .8) becomes one step up, and a tie goes to the
        // vertical.
        if (pad != lastPad && pad.LengthSquared() > .25f)
            Focus.Move(MathF.Abs(pad.X) > MathF.Abs(pad.Y) ? new(MathF.Sign(pad.X), 0) : new(0, MathF.Sign(pad.Y)));
        // Stored even when nothing moved, so letting go of the pad makes the same direction count
        // again.
        lastPad = pad;
        FollowSelection(homePanel);
    }

    /// <summary>What can be bought right now, else the building that is shown.</summary>
    private void SelectSomethingUseful()
    {
        // Takes the first visible row whose buy button can be pressed. Hidden rows are skipped, as
        // they may keep an old state.
        var affordable = Array.Find(upgradeRows, static row => row.Plate.Owner.ActiveSelf && row.BuyButton.Interactable);
        Focus.Selected = affordable is not null ? affordable.BuyButton
            : homeDeeds ? deedsPlate.Get<Button>() : buildingPlates[(int)homeBuilding].Get<Button>();
    }

    private IEnumerable<(string Name, Box Region)> HomeRegions() =>
    [
        ("aul-plaque", homePlaque.Box), .. buildingPlates.Select(static (plate, i) => ($"aul-{BuildingNames[i]}", plate.Box)),
        ("aul-upgrades", upgradePanel.Box), ("aul-deeds", deedsPlate.Box), ("aul-back", homeBack.Box),
    ];
}
