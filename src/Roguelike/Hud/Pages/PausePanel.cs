using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The page of a paused run, with the settings.</summary>
internal sealed class PausePanel
{
    private const float KeyLeft = 80, KeyHeight = 46;

    /// <summary>A touch screen has four rows of large buttons: to resume, to abandon, and for graphics and languages.</summary>
    private const float TouchRowY = -300, TouchRowsApart = 130;

    private readonly LanguageSwitch languages;
    private readonly Label note;

    public PausePanel(Box canvas, RoguelikeGameController game, InputHints device)
    {
        var touch = TouchControls.Enabled;
        Root = canvas.Backdrop("PausePanel", .55f);
        // There may be cards below this page, and a tap beside it must not choose one.
        Root.Get<Image>()!.TakesPointers = true;
        float height = touch ? 810 : 650, middle = touch ? 0 : 45;
        var plate = Root.Plate("Slab", PlateKind.ModalPanel, Anchor.Middle, Anchor.Middle, new(0, middle), new(760, height));
        plate.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        var slab = plate.Box;
        var version = Root.Label("Version", "", TextRole.Small, 24, Anchor.Middle, new(0, middle - height / 2 - 30), 460, UiFactory.Chalk.Faded(.6f));
        LocalizedText.SetLiteral(version, BuildStamp.Label);
        float titleY = touch ? -122 : -150, ruleY = titleY - 64;
        slab.Label("Paused", "PAUSED", TextRole.Heading, 72, Anchor.Top, new(0, titleY), 400);
        slab.Flank(Anchor.Top, 220, titleY);
        slab.Rule("Divider", Anchor.Top, new(0, ruleY), 440);
        note = slab.Label("Note", "", TextRole.Body, 24, Anchor.Top, new(0, ruleY - 29), 520, UiFactory.MutedInk).BestFit(18);
        if (touch)
        {
            AddBigButton(slab, "Resume", "Resume", TouchRowY, PlateKind.Primary, game.Resume);
            AddBigButton(slab, "Abandon", "Abandon the run", TouchRowY - TouchRowsApart, PlateKind.Card, game.Restart);
        }
        else
        {
            var resume = AddRow(slab, "Resume", "—  resume", -290, game.Resume);
            var width = device.AddKeyOrButton(resume, ("Esc", KeyLeft), ("Start", KeyLeft), Anchor.Left, 0, KeyHeight).ExtraSize.X;
            var or = resume.Label("Or", "/", TextRole.Body, 26, Anchor.Left, new(KeyLeft + width + 16, 0), 20, UiFactory.MutedInk);
            device.ShowWithKeys(or.Box, resume.KeyCap("Enter", Anchor.Left, KeyLeft + width + 40, 0, KeyHeight).Cap.Box);
            var abandon = AddRow(slab, "Abandon", "—  abandon the run", -370, game.Restart, needsAim: true);
            // No button of a pad does this, so the player selects the row with the D-pad.
            device.AddKeyOrButton(abandon, ("Q", KeyLeft), ("D-pad + Ⓐ", KeyLeft), Anchor.Left, 0, KeyHeight);
        }
        GraphicsSwitch(slab, touch ? TouchRowY - 2 * TouchRowsApart : -452, touch);
        languages = new(slab, "PauseLanguage", Anchor.Top, new(0, touch ? TouchRowY - 3 * TouchRowsApart : -560), 1);
        EntranceAnimation.On(Root, 0);
        EntranceAnimation.On(slab);
        Root.Owner.SetActive(false);
    }

    public Box Root { get; }

    /// <param name="fighting">Whether the game goes on behind the page, since only the host can pause it.</param>
    public void Show(bool open, bool fighting)
    {
        Root.Owner.SetActive(open);
        LocalizedText.Set(note, fighting ? "The fight goes on" : "");
    }

    public void RefreshLanguage() => languages.Refresh();

    /// <summary>Adds a row that names an action beside its keys. All of the row can be pressed.</summary>
    private static Box AddRow(Box slab, string name, string does, float y, Action onTap, bool needsAim = false)
    {
        var strip = slab.Image(name, null, Colour.Clear);
        strip.Box.Place(Anchor.Top, Anchor.Middle, new(0, y), new(580, 66));
        var words = strip.Box.Group("Words");
        words.Label("Does", does, TextRole.Body, 28, Anchor.Left, new(290, 0), 280, alignment: TextAlignment.Left).BestFit(20);
        var button = strip.Tappable(onTap);
        (button.Lifted, button.NeedsAim) = (words, needsAim);
        return words;
    }

    private static void AddBigButton(Box slab, string name, string label, float y, PlateKind surface, Action onTap)
    {
        var plate = slab.Plate(name, surface, Anchor.Top, Anchor.Middle, new(0, y), new(480, 110), 1.4f);
        plate.Box.Label("Label", label, TextRole.Caption, 30, Anchor.Middle, default, 440, StoneBronzeUiTheme.TextOn(surface)).BestFit(18);
        plate.Tappable(onTap);
    }

    private static void GraphicsSwitch(Box slab, float y, bool touch)
    {
        Selector selector = null!;
        selector = new(slab, "Graphics", Anchor.Top, new(0, y), new(600, touch ? 100 : 84), touch ? (32, 23) : (26, 19), textWidth: 360, Step);
        selector.Name.BestFit(16);
        Step(0);

        void Step(int by)
        {
            if (by != 0) GraphicsSetting.Choice = GraphicsSetting.Step(GraphicsSetting.Choice, by);
            selector.Show(GraphicsSetting.Name(GraphicsSetting.Choice), GraphicsSetting.Note(GraphicsSetting.Choice));
        }
    }
}
