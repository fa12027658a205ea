using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The title screen: the logo, the choice of class and difficulty, and the buttons for everything that starts there.</summary>
internal sealed partial class TitlePanel
{
    /// <summary>Gap between the selectors and the buttons below them.</summary>
    private const float RowGap = 12;

    /// <summary>Distance from the selectors and languages within which a press does nothing.</summary>
    private const float NearMiss = 40;

    /// <summary>Height by which the choice of difficulty grows on an upright phone, where its note may take a second line.</summary>
    private const float SecondLine = 28;

    private readonly RoguelikeGameController game;
    private readonly InputHints device;
    private readonly List<Button> buttons = [];
    private readonly LanguageSwitch languages;
    private readonly Box page, head, menu, words, safe, heroClass;
    private readonly Label best, notice, version;
    private readonly Label? partyStatus;
    private readonly Box noticePlate;
    private readonly (Box Plate, Box Match, Box Join)? party;
    private readonly (Selector Selector, DifficultyEmblem Emblem) difficulty;
    private readonly Box? legend;
    private Box? account;

    /// <param name="openTrials">Called when the player finds the secret places on the logo.</param>
    /// <param name="openMatch">Opens the page where a player prepares for a match.</param>
    public TitlePanel(
        Box canvas, RoguelikeGameController game, UlmarUiSkin skin, InputHints device, Action openTrials, Action openMatch)
    {
        (this.game, this.device) = (game, device);
        Root = canvas.Backdrop("TitlePanel", .72f);
        Root.Get<Image>()!.Sprite = skin.Veil;
        page = Root.Group("Page");
        head = page.Group("Head").Place(Anchor.Middle, Anchor.Middle, default, default);
        menu = page.Group("Menu").Place(Anchor.Middle, Anchor.Middle, default, new(MenuWidth, 0));
        _ = new TrialSecret(head.Sprite("Logo", skin.Logo, Anchor.Middle, new(0, 370), new(1040, 260)).Box, openTrials);
        safe = page.Group("SafeArea");
        var intro = head.Plate("Intro", PlateKind.Panel, Anchor.Middle, Anchor.Middle, new(0, 144), new(MenuWidth, 172), 1.25f);
        intro.Frame(UiFactory.Edges.None);
        words = intro.Box.Group("Words");
        words.Label("Subtitle", "Giants of the old tales have come down from the mountains.", TextRole.Body, 28, Anchor.Top, new(0, -44), 900);
        words.Label(
            "Subtitle2", "Cut them down. Claim their treasure. Survive.", TextRole.Body, 28, Anchor.Top, new(0, -84), 900, UiFactory.MutedInk);
        best = words.Label("Best", "", TextRole.Caption, 22, Anchor.Top, new(0, -128), 600, UiFactory.Moss);

        if (Touch) GuardSelectors();
        var begin = AddHalfPlate("PromptPlate", PlateKind.Primary, 0, ButtonsY).Box
            .Label("Prompt", Touch ? "TAP TO BEGIN" : "PRESS ANY KEY", TextRole.Caption, 26, StoneBronzeUiTheme.ActionLight).OneLine(18);
        begin.Box.Fill(new(30, 0), new(30, 0));
        if (!Touch) device.SetText(begin, "PRESS ANY KEY", "PRESS ANY BUTTON");
        Root.Add<PulseText>().Bind(begin);
        version = page.Label("Version", "", TextRole.World, 24, default, default, 0, UiFactory.Chalk.Faded(.6f), TextAlignment.Right);
        LocalizedText.SetLiteral(version, BuildStamp.Label);
        version.Box.ExtraSize = version.PreferredSize;
        buttons.Add(BuildHomeButton());
        languages = new(page, "TitleLanguage", Anchor.TopRight, default, .7f);
        buttons.AddRange(languages.Buttons);
        AddGuard(languages.Row).Fill(-NearMiss).Reorder(0);
        var plate = page.Plate("Notice", PlateKind.Card, Anchor.TopLeft, Anchor.TopLeft, default, NoticeSize, 1.6f);
        notice = plate.Box.Label("Text", "", TextRole.Body, 21, Anchor.Middle, default, 370, UiFactory.Blood);
        notice.Style = notice.Style with { Wraps = true };
        notice.BestFit(15);
        noticePlate = plate.Box;
        heroClass = ClassSwitch();
        difficulty = DifficultySwitch();
        if (Touch) partyStatus = BuildPartyRow(openMatch);
        else
        {
            legend = TitleLegend.Build(menu, device, ButtonsY - ButtonHeight / 2 - 18);
            party = BuildPartyCorner(openMatch);
        }
        EntranceAnimation.On(Root, 0, seconds: .5f);
        Root.Owner.SetActive(false);
    }

    public Box Root { get; }

    /// <summary>The button that keys and pads reach first.</summary>
    public Button FirstButton => buttons[0];

    private static bool Touch => TouchControls.Enabled;

    private static Vector2 SelectorSize => new(MenuWidth, Touch ? 76 : 64);

    private static float ButtonHeight => Touch ? 100 : 68;

    /// <summary>Middles of the menu's rows: the choice of class, that of difficulty, and the buttons below them.</summary>
    private static float ClassY => Touch ? 8 : 14;

    private static float DifficultyY => ClassY - SelectorSize.Y - 8;

    private static float ButtonsY => DifficultyY - SelectorSize.Y / 2 - RowGap - ButtonHeight / 2;

    private static (float, float) SelectorLetters => Touch ? (30, 21) : (24, 17);

    /// <summary>Shows or hides the title. Its view has the mountains behind the hero; when he sets out, the camera rises behind him.</summary>
    public void Show(bool showing)
    {
        Root.Owner.SetActive(showing);
        Frame();
        if (!showing) return;
        DressHero();
        LocalizedText.Set(best, game.BestWave >= 1 ? $"Best run: wave {game.BestWave}" : "");
        // Without the line for the best run, the other two are centred.
        words.Position = new(0, game.BestWave >= 1 ? 0 : -22);
        // Reads the village's record, since only that shows whether a part of it is damaged.
        _ = MetaSave.Current;
        var trouble = !Preferences.CanSave ? "Your progress can't be saved. Is the disk full?"
            : MetaSave.WasKeptAside || Preferences.WasKeptAside
                ? "Part of your village's record couldn't be read. The old file was kept." : "";
        LocalizedText.Set(notice, trouble);
        noticePlate.Owner.SetActive(trouble.Length > 0);
    }

    /// <summary>Called every frame. Shows how the search for a party is going.</summary>
    public void Refresh()
    {
        if (partyStatus != null)
        {
            LocalizedText.Set(partyStatus, game.CoopStatus);
            partyStatus.Box.Parent!.Owner.SetActive(game.CoopStatus.Length > 0);
        }
        // While the account's dialog is open, keys and pads mustn't press the buttons behind it.
        Root.Get<FadeGroup>()!.Interactable = !RoguelikeAccountDialog.AnyOpen;
    }

    public void RefreshLanguage() => languages.Refresh();

    public void AddAccount(Action open)
    {
        var entry = safe.Plate("AccountEntry", PlateKind.Card, 1.6f);
        account = entry.Box;
        entry.Box.Label("Label", "Zevrin account", TextRole.Body, 28, Anchor.Middle, default, 280).BestFit(23);
        buttons.Add(entry.Tappable(open));
    }

    /// <summary>
    /// Adds an area that ignores presses. A press that just misses a choice would otherwise start a run, and with the wrong one.
    /// </summary>
    private static Box AddGuard(Box parent)
    {
        var guard = parent.Image("FxGuard", null, Colour.Clear);
        guard.TakesPointers = true;
        return guard.Box;
    }

    /// <summary>Lays one such area behind both selectors, since a thumb misses more than their arrows.</summary>
    private void GuardSelectors()
    {
        var (above, below) = (ClassY + SecondLine + SelectorSize.Y / 2 + NearMiss, DifficultyY - SelectorSize.Y / 2 - RowGap);
        var guard = AddGuard(menu).Place(Anchor.Middle, Anchor.Middle, new(0, (above + below) / 2), new(0, above - below));
        guard.SpanWidth(0, 1);
        guard.ExtraSize = guard.ExtraSize with { X = 2 * NearMiss };
    }

    /// <summary>Adds a plate that takes half of the menu's width.</summary>
    /// <param name="leftShare">Share of the menu's width at which the plate begins.</param>
    private Image AddHalfPlate(string name, PlateKind surface, float leftShare, float y)
    {
        var plate = menu.Plate(name, surface, Anchor.Middle, Anchor.Middle, new(0, y), new(0, ButtonHeight), 1.6f);
        plate.Box.SpanWidth(leftShare, leftShare + Half);
        return plate;
    }

    private Button BuildHomeButton()
    {
        var plate = AddHalfPlate("HomeButton", PlateKind.Card, 1 - Half, ButtonsY);
        if (Touch) plate.Box.Label("Label", "FAMILY AUL", TextRole.Caption, 32).OneLine(20).Box.Fill(new(20, 0), new(20, 0));
        else LocalizedText.Set(AddTextBesideKey(plate, "Tab", 260), "FAMILY AUL");
        return plate.Tappable(game.OpenHome);
    }

    /// <summary>Adds a button's name behind its key. With a pad in use, the key is hidden and the name is centred.</summary>
    private Label AddTextBesideKey(Image plate, string key, float width)
    {
        var cap = plate.Box.KeyCap(key, Anchor.Left, 20, 0, 40).Cap.Box;
        device.ShowWithKeys(cap);
        var name = plate.Box.Label("Label", "", TextRole.Caption, 24, Anchor.Left, default, width);
        device.Changed += Lay;
        Lay();
        return name;

        void Lay()
        {
            name.Style = name.Style with { Alignment = device.IsPad ? TextAlignment.Centre : TextAlignment.Left };
            if (device.IsPad) name.Box.Place(Anchor.Middle, Anchor.Middle, default, name.Box.ExtraSize);
            else name.Box.Place(Anchor.Left, Anchor.Left, new(20 + cap.ExtraSize.X + 16, 0), name.Box.ExtraSize);
        }
    }

    private Box ClassSwitch()
    {
        Selector selector = null!;
        selector = new(menu, "Class", Anchor.Middle, new(0, ClassY), SelectorSize, SelectorLetters, textWidth: 640, Step);
        selector.Slab.SpanWidth(0, 1);
        buttons.AddRange(selector.Arrows);
        Step(0);
        return selector.Slab;

        void Step(int by)
        {
            if (by != 0) HeroClasses.Selected = HeroClasses.Step(HeroClasses.Selected, by);
            var traits = HeroClasses.Of(HeroClasses.Selected);
            selector.Show(traits.Name, traits.Note);
            DressHero();
        }
    }

    /// <summary>Gives the hero on the title the class that is chosen.</summary>
    private void DressHero()
    {
        if (game.Hero != null && game.Hero.Class != HeroClasses.Selected) game.Hero.SetClass(HeroClasses.Selected);
    }

    private (Selector, DifficultyEmblem) DifficultySwitch()
    {
        (Selector selector, DifficultyEmblem emblem) = (null!, null!);
        selector = new(menu, "Difficulty", Anchor.Middle, new(0, DifficultyY), SelectorSize, SelectorLetters, textWidth: 500, Step);
        selector.Slab.SpanWidth(0, 1);
        buttons.AddRange(selector.Arrows);
        emblem = new SceneObject("Emblem", selector.Slab.Transform).Add<DifficultyEmblem>();
        Step(0);
        return (selector, emblem);

        void Step(int by)
        {
            if (by != 0)
            {
                RunDifficulty.Selected = RunDifficulty.Step(RunDifficulty.Selected, by);
                emblem.Pulse();
            }
            var tier = RunDifficulty.Selected;
            selector.Show(RunDifficulty.Name(tier), RunDifficulty.Note(tier));
            selector.Name.Colour = Colour.Mix(RunDifficulty.Metal(tier), Colour.Black, .4f);
            emblem.SetTier(tier, RunDifficulty.Metal(tier));
        }
    }

    /// <summary>Adds the corner for parties and matches on a machine with a keyboard.</summary>
    private (Box Plate, Box Match, Box Join) BuildPartyCorner(Action openMatch)
    {
        var corner = safe.Group("Party");
        var join = JoinBox.Create(corner, game, game.Join).Get<Box>()!;
        var match = corner.Plate("Pvp", PlateKind.Card, 1.6f);
        LocalizedText.SetLiteral(AddTextBesideKey(match, "P", 200), MenuParts.Match);
        buttons.Add(match.Tappable(openMatch));
        return (corner, match.Box, join);
    }

    /// <summary>
    /// Adds the buttons for parties and matches on a touch screen. Returns the label that tells how the search for a party is going.
    /// </summary>
    private Label BuildPartyRow(Action openMatch)
    {
        float partyY = ButtonsY - ButtonHeight - 22, matchY = partyY - ButtonHeight - 20;
        buttons.InsertRange(0,
        [
            Entry("Host", "HOST", 0, partyY, () => game.StartCoop(host: true)),
            Entry("Join", "JOIN", 1 - Half, partyY, game.JoinByDiscovery), Entry("Pvp", "", (1 - Half) / 2, matchY, openMatch),
        ]);
        // The text couldn't be read on bare grass, so it gets a plate.
        var plate = menu.Plate("CoopStatus", PlateKind.Card, Anchor.Middle, Anchor.Middle, new(0, matchY - 80), new(0, 50), 1.6f);
        plate.Box.SpanWidth(.1f, .9f);
        var status = plate.Box.Label("Text", "", TextRole.Small, 26).OneLine(16);
        status.Box.Fill(new(20, 0), new(20, 0));
        return status;

        Button Entry(string name, string label, float leftShare, float y, Action onTap)
        {
            var plate = AddHalfPlate(name, PlateKind.Card, leftShare, y);
            var words = plate.Box.Label("Label", label, TextRole.Caption, 32, Anchor.Middle, default, 240);
            if (label.Length == 0) LocalizedText.SetLiteral(words, MenuParts.Match);
            return plate.Tappable(onTap);
        }
    }
}
