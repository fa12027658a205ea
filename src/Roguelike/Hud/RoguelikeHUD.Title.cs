/*
 * Builds the title screen once, hidden, and lets ShowTitle switch it on and off, along with the
 * camera's view behind it. The class, difficulty and graphics rows work alike: Selector draws the
 * row and is given a local Step, which changes a shared setting by a direction and writes the
 * labels again; Step(0) only writes them. The language plates of every row gather in
 * languageButtons, so RefreshLanguageSwitches can mark the current language in all of them at
 * once.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private readonly List<Button> titleButtons = [];
    /// <summary>
    /// Holds the plates row after row, each row in the order of UiLanguages.All;
    /// RefreshLanguageSwitches depends on that order.
    /// </summary>
    private readonly List<Image> languageButtons = [];
    private Box titlePanel = null!, titleWords = null!;
    private Label titleBest = null!, titleNotice = null!;
    private Image titleNoticePlate = null!;

    /// <summary>
    /// A cell 490 wide centred at -255 runs from -500 to -10, the left half of a row as wide as the
    /// 1000 of the selectors.
    /// </summary>
    private static Vector2 TitleRowLeft => Touch ? new(-255, -176) : new(-255, -136);

    private static Vector2 TitleRowCell => Touch ? new(490, 100) : new(490, 68);

    private static float SelectorHeight => Touch ? 76 : 64;

    private static float SelectorNameSize => Touch ? 30 : 24;

    private static float SelectorNoteSize => Touch ? 21 : 17;

    /// <summary>In the middle stands what is written; the hero stands in the free quarter at the right.</summary>
    private const float TitleAside = 30;

    private void BuildTitle(Box parent)
    {
        titlePanel = MenuBackdrop(parent, "TitlePanel", .72f);
        titlePanel.Get<Image>()!.Sprite = skin.Veil;
        BuildTrialSecret(titlePanel.Sprite("Logo", skin.Logo, Centre, new(0, 370), new(1040, 260)).Box);
        var intro = titlePanel.Plate("Intro", Surface.Panel, Centre, Centre, new(0, 144), new(1000, 172), 1.25f);
        intro.Frame(UiFactory.Edges.None);
        titleWords = intro.Box.Group("Words");
        titleWords.Label(
            "Subtitle", "Giants of the old tales have come down from the mountains.", TextRole.Body, 28, Top, new(0, -44), 900);
        titleWords.Label(
            "Subtitle2", "Cut them down. Claim their treasure. Survive.", TextRole.Body, 28, Top, new(0, -84), 900, UiFactory.MutedInk);
        titleBest = titleWords.Label("Best", "", TextRole.Caption, 22, Top, new(0, -128), 600, UiFactory.Moss);

        var prompt = titlePanel.Plate("PromptPlate", Surface.Primary, Centre, Centre, TitleRowLeft, TitleRowCell, 1.6f);
        var begin = prompt.Box.Label(
            "Prompt", Touch ? "TAP TO BEGIN" : "PRESS ANY KEY", TextRole.Caption, 26, Centre, default, TitleRowCell.X - 60,
            StoneBronzeUiTheme.ActionLight);
        titlePanel.Add<PulseText>().Bind(begin);
        var version = titlePanel.Label(
            "Version", "", TextRole.Small, 24, BottomRight, new(-56, 36), 460, UiFactory.MutedInk, TextAlignment.Right);
        LocalizedText.SetLiteral(version, BuildStamp.Label);
        titleButtons.Add(BuildHomeButton(titlePanel));
        LanguageSwitch(titlePanel, "TitleLanguage", TopRight, Touch ? new(-210, -70) : new(-150, -50), .7f);
        // Takes in all language plates built so far, so LanguageSwitch has to come first.
        titleButtons.AddRange(languageButtons.Select(static plate => plate.Get<Button>()!));
        titleNoticePlate = titlePanel.Plate("Notice", Surface.Card, TopLeft, TopLeft, new(24, -24), new(420, 108), 1.6f);
        titleNotice = titleNoticePlate.Box.Label("Text", "", TextRole.Body, 21, Centre, default, 370, UiFactory.Blood);
        titleNotice.Style = titleNotice.Style with { Wraps = true };
        titleNotice.Box.Extra = new(370, 84);
        titleNotice.BestFit(15);
        ClassSwitch();
        DifficultySwitch();
        if (!Touch) BuildLegend();
        BuildPartyEntry();
        Entrance.On(titlePanel, 0, seconds: .5f);
        titlePanel.Owner.SetActive(false);
    }

    /// <summary>The title stands in front of the mountains, and the view rises behind the hero when he sets out.</summary>
    private void ShowTitle(bool showing)
    {
        titlePanel.Owner.SetActive(showing);
        var view = Find.First<ThirdPersonCamera>(includeInactive: true);
        // The camera may be missing or inactive; it is searched for on each call, and hiding the
        // title sets both values back to 0.
        if (view != null) (view.Lowered, view.Aside) = showing ? (25, TitleAside) : (0, 0);
        if (!showing) return;
        var best = game.BestWave;
        LocalizedText.Set(titleBest, best >= 1 ? $"Best run: wave {best}" : "");
        // Without a last line the others stand in the middle.
        titleWords.Position = new(0, best >= 1 ? 0 : -22);
        // Read only for what the getter does; the value is dropped. It stands before the check of
        // WasKeptAside, so that the record has been asked for by then.
        _ = MetaSave.Current;
        // One notice at most: a failure to save goes before a record that was kept aside, and an
        // empty text hides the plate.
        var notice = !Preferences.CanSave ? "Your progress can't be saved. Is the disk full?"
            : MetaSave.WasKeptAside ? "Not all of your village's record could be read. The old record is kept." : "";
        LocalizedText.Set(titleNotice, notice);
        titleNoticePlate.Owner.SetActive(notice.Length > 0);
    }

    private void BuildLegend()
    {
        var legend = titlePanel.Plate("Controls", Surface.Panel, Centre, Top, new(0, -188), new(1000, 344), 1.25f);
        legend.Frame(UiFactory.Edges.None);
        legend.Box.Label("Heading", "CONTROLS", TextRole.Caption, 24, Top, new(0, -42), 300);
        legend.Box.Rule("Divider", Top, new(0, -70), 380);
        (string Key, string Does)[][] rows =
        [
            [("WASD", "move"), ("Mouse", "look"), ("Space", "dodge"), ("Esc", "pause")],
            [("LMB J", "light combo"), ("LMB K", "heavy (hold)"), ("RMB Ctrl", "guard"), ("MMB Tab", "lock on")],
            [("Q E", "camera"), ("F G V R T", "abilities"), ("H J", "co-op"), ("L", "language")],
        ];
        // One x for each place in a row, so a row can hold four hints at most; a fifth would run
        // past the end and throw. The rows lie at -116, -172 and -228, above the gamepad line at
        // -300.
        ReadOnlySpan<float> columns = [52, 270, 548, 766];
        for (var row = 0; row < rows.Length; row++)
            for (var i = 0; i < rows[row].Length; i++)
                legend.Box.KeyHint(rows[row][i].Key, rows[row][i].Does, TopLeft, columns[i], -(116 + 56 * row), 38, 21);
        var pad = legend.Box.Label(
            "Gamepad",
            "Gamepad: X or RT light, hold heavy · right stick aims a held bow · LT guard · LT + X push · A dodge · Y B RB LB D-pad right skills · "
            + "R3 lock on · Back map & upgrades",
            TextRole.Small, 20, Top, new(0, -300), 900, UiFactory.MutedInk);
        pad.BestFit(16);
        pad.Style = pad.Style with { Wraps = true };
        pad.Box.Extra = new(900, 52);
    }

    private void ClassSwitch()
    {
        // Step is handed over before Selector returns the labels, so they are declared first; Step
        // must not run until they are assigned.
        Label name = null!, note = null!;
        (_, name, note) = Selector(
            titlePanel, "Class", Centre, new(0, Touch ? 8 : 14), new(1000, SelectorHeight), SelectorNameSize, SelectorNoteSize, 640, 0, Step,
            titleButtons);
        Step(0);

        void Step(int by)
        {
            // The choice is shared: the trial panel reads the same HeroClasses.Selected for its
            // upgrades.
            if (by != 0) HeroClasses.Selected = HeroClasses.Step(HeroClasses.Selected, by);
            LocalizedText.Set(name, HeroClasses.Name(HeroClasses.Selected));
            LocalizedText.Set(note, HeroClasses.Note(HeroClasses.Selected));
        }
    }

    private void DifficultySwitch()
    {
        var height = SelectorHeight;
        Label name = null!, note = null!;
        DifficultyEmblem emblem = null!;
        (var slab, name, note) = Selector(
            titlePanel, "Difficulty", Centre, new(0, Touch ? -76 : -58), new(1000, height), SelectorNameSize, SelectorNoteSize, 500, 40, Step,
            titleButtons);
        // Step writes to the emblem as well, so it has to exist before the first Step(0).
        emblem = new SceneObject("Emblem", slab.Transform).Add<DifficultyEmblem>();
        emblem.Box.Place(Centre, Centre, new(-250, 0), new(.78f * height));
        Step(0);

        void Step(int by)
        {
            if (by != 0)
            {
                RunDifficulty.Selected = RunDifficulty.Step(RunDifficulty.Selected, by);
                // No swell on the first fill, nor while the HUD is inactive.
                if (IsActiveAndEnabled) Run(Pulse(emblem.Box));
            }
            var tier = RunDifficulty.Selected;
            LocalizedText.Set(name, RunDifficulty.Name(tier));
            name.Colour = Colour.Mix(RunDifficulty.Metal(tier), Colour.Black, .4f);
            LocalizedText.Set(note, RunDifficulty.Note(tier));
            emblem.SetTier(tier, RunDifficulty.Metal(tier));
        }
    }

    /// <summary>A quick swell.</summary>
    private static IEnumerator<Wait> Pulse(Box target)
    {
        // Over .25 seconds the angle runs from 0 to π: the size is 1 at the start, 1.25 at .125
        // seconds and back near 1 at the end.
        for (var time = 0f; time < .25f; time += Clock.RealDelta)
        {
            target.Scale = new(1 + .25f * MathF.Sin(4 * MathF.PI * time));
            yield return Wait.Frame;
        }
        // The loop stops at the first frame at or past .25, so the last scale it set can be a
        // little off 1.
        target.Scale = Vector2.One;
    }

    private void GraphicsSwitch(Box slab, float y)
    {
        Label name = null!, note = null!;
        (_, name, note) = Selector(
            slab, "Graphics", Top, new(0, y), new(600, Touch ? 100 : 84), Touch ? 32 : 26, Touch ? 23 : 19, 360, 0, Step, null);
        name.BestFit(16);
        Step(0);

        void Step(int by)
        {
            if (by != 0) GraphicsSetting.Choice = GraphicsSetting.Step(GraphicsSetting.Choice, by);
            LocalizedText.Set(name, GraphicsSetting.Name(GraphicsSetting.Choice));
            LocalizedText.Set(note, GraphicsSetting.Note(GraphicsSetting.Choice));
        }
    }

    private void LanguageSwitch(Box parent, string name, Vector2 anchor, Vector2 at, float scale)
    {
        var button = (Touch ? new Vector2(132, 88) : new(96, 56)) * scale;
        // Each plate takes its width plus a gap of 10, less the gap after the last. At scale .7
        // without touch a plate is 67.2 wide, so three would need 3 × 77.2 - 10 = 221.6.
        var row = new SceneObject(name, parent.Transform).Add<Box>().Place(anchor, Centre, at, new(UiLanguages.All.Count * (button.X + 10) - 10, button.Y));
        for (var i = 0; i < UiLanguages.All.Count; i++)
        {
            var language = UiLanguages.All[i];
            var shown = language.Code().ToUpperInvariant();
            var plate = row.Plate(shown, Surface.Card, LeftMiddle, LeftMiddle, new((button.X + 10) * i, 0), button, 1.6f);
            var code = plate.Box.Label("Code", "", TextRole.Caption, (Touch ? 36 : 26) * scale);
            code.Style = code.Style with { Wraps = false };
            // Set directly and not through LocalizedText: the code reads the same in every
            // language.
            code.Text = shown;
            code.Box.Fill();
            plate.Tappable(() => UiLocalization.Select(language));
            languageButtons.Add(plate);
        }
        RefreshLanguageSwitches();
    }

    private void RefreshLanguageSwitches()
    {
        for (var i = 0; i < languageButtons.Count; i++)
        {
            // The remainder turns a place in the joined list into a place in its row: with three
            // languages index 4 is the second. It is compared with the enum's number, so
            // UiLanguages.All has to keep the order of the enum values.
            var surface = i % UiLanguages.All.Count == (int)UiLocalization.Language ? Surface.Primary : Surface.Card;
            StoneBronzeUiTheme.ApplyButton(languageButtons[i].Get<Button>(), surface);
            languageButtons[i].EdgeScale = 1.6f;
        }
    }
}
