using Content.Skin.Pieces;
using Engine.Text;
using Varrow.Accounts;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>The first picture of the game, and everything that one chooses there.</summary>
internal sealed class TitlePanel
{
    /// <summary>In the middle stands what is written; the hero stands in the free quarter at the right.</summary>
    private const float Aside = 30, Lowered = 25;

    /// <summary>On an upright screen the menu fills the width below the languages, and the hero stands under it.</summary>
    private const float MenuWidth = 1120, MenuTop = 500, LanguagesHeight = 130;

    /// <summary>The button of the account, where there is one, has the corner to itself.</summary>
    private static readonly Vector2 AccountCorner = new(40, 32), AccountSize = new(320, 90);

    private readonly RoguelikeGameController game;
    private readonly HeldDevice device;
    private readonly List<Button> buttons = [];
    private readonly LanguageSwitch languages;
    private readonly Box menu, words, safe;
    private readonly Label best, notice;
    private readonly SceneObject noticePlate;
    private readonly Label? partyStatus;

    /// <param name="openTrials">What the logo hides.</param>
    /// <param name="openMatch">Where one arms for a match.</param>
    public TitlePanel(
        Box canvas, RoguelikeGameController game, UlmarUiSkin skin, HeldDevice device, Action openTrials, Action openMatch)
    {
        (this.game, this.device) = (game, device);
        Root = canvas.Backdrop("TitlePanel", .72f);
        Root.Get<Image>()!.Sprite = skin.Veil;
        menu = Root.Group("Menu").Place(Centre, Centre, default, default);
        _ = new TrialSecret(menu.Sprite("Logo", skin.Logo, Centre, new(0, 370), new(1040, 260)).Box, openTrials);
        safe = Root.Group("SafeArea");
        var intro = menu.Plate("Intro", Surface.Panel, Centre, Centre, new(0, 144), new(1000, 172), 1.25f);
        intro.Frame(UiFactory.Edges.None);
        words = intro.Box.Group("Words");
        words.Label("Subtitle", "Giants of the old tales have come down from the mountains.", TextRole.Body, 28, Top, new(0, -44), 900);
        words.Label("Subtitle2", "Cut them down. Claim their treasure. Survive.", TextRole.Body, 28, Top, new(0, -84), 900, UiFactory.MutedInk);
        best = words.Label("Best", "", TextRole.Caption, 22, Top, new(0, -128), 600, UiFactory.Moss);

        var prompt = menu.Plate("PromptPlate", Surface.Primary, Centre, Centre, RowLeft, RowCell, 1.6f);
        var begin = prompt.Box.Label(
            "Prompt", Touch ? "TAP TO BEGIN" : "PRESS ANY KEY", TextRole.Caption, 26, Centre, default, RowCell.X - 60,
            StoneBronzeUiTheme.ActionLight);
        Root.Add<PulseText>().Bind(begin);
        var version = Root.Label("Version", "", TextRole.Small, 24, BottomRight, new(-56, 36), 460, UiFactory.MutedInk, TextAlignment.Right);
        LocalizedText.SetLiteral(version, BuildStamp.Label);
        buttons.Add(BuildHomeButton());
        languages = new(Root, "TitleLanguage", TopRight, Touch ? new(-210, -70) : new(-150, -50), .7f);
        buttons.AddRange(languages.Buttons);
        var plate = Root.Plate("Notice", Surface.Card, TopLeft, TopLeft, new(24, -24), new(420, 108), 1.6f);
        notice = plate.Box.Label("Text", "", TextRole.Body, 21, Centre, default, 370, UiFactory.Blood);
        notice.Style = notice.Style with { Wraps = true };
        notice.Box.Extra = new(370, 84);
        notice.BestFit(15);
        noticePlate = plate.Owner;
        ClassSwitch();
        DifficultySwitch();
        if (Touch) partyStatus = BuildPartyRow(openMatch);
        else
        {
            TitleLegend.Build(menu, device);
            BuildPartyCorner(openMatch);
        }
        Entrance.On(Root, 0, seconds: .5f);
        Root.Owner.SetActive(false);
    }

    public Box Root { get; }

    /// <summary>The one that keys and pads come to first.</summary>
    public Button FirstButton => buttons[0];

    private static bool Touch => TouchControls.Enabled;

    private static bool IsUpright => Screen.Height > Screen.Width;

    private static Vector2 RowLeft => Touch ? new(-255, -176) : new(-255, -136);

    private static Vector2 RowCell => Touch ? new(490, 100) : new(490, 68);

    private static Vector2 SelectorSize => new(1000, Touch ? 76 : 64);

    private static (float, float) SelectorLetters => Touch ? (30, 21) : (24, 17);

    /// <summary>The title stands in front of the mountains, and the view rises behind the hero when he sets out.</summary>
    public void Show(bool showing)
    {
        Root.Owner.SetActive(showing);
        Frame();
        if (!showing) return;
        DressHero();
        LocalizedText.Set(best, game.BestWave >= 1 ? $"Best run: wave {game.BestWave}" : "");
        // Without a last line the others stand in the middle.
        words.Position = new(0, game.BestWave >= 1 ? 0 : -22);
        _ = MetaSave.Current;
        var trouble = !Preferences.CanSave ? "Your progress can't be saved. Is the disk full?"
            : MetaSave.WasKeptAside ? "Not all of your village's record could be read. The old record is kept." : "";
        LocalizedText.Set(notice, trouble);
        noticePlate.SetActive(trouble.Length > 0);
    }

    /// <summary>Follows the shape of the screen, and keeps what stands in a corner inside the part that can be seen.</summary>
    public void Layout(Vector4 area)
    {
        (safe.AnchorLow, safe.AnchorHigh) = (new(area.X, area.Y), new(area.Z, area.W));
        var page = Root.Size;
        var scale = IsUpright ? page.X / MenuWidth : 1;
        menu.Scale = new(scale);
        menu.Position = new(0, IsUpright ? page.Y / 2 - LanguagesHeight - MenuTop * scale : 0);
        Root.Get<Image>()!.Enabled = !IsUpright;
        Frame();
    }

    /// <summary>Every frame.</summary>
    public void Refresh()
    {
        if (partyStatus != null) LocalizedText.Set(partyStatus, game.CoopStatus);
    }

    public void RefreshLanguage() => languages.Refresh();

    public void AddAccount(Action open)
    {
        var entry = safe.Plate("AccountEntry", Surface.Card, BottomLeft, BottomLeft, AccountCorner, AccountSize, 1.6f);
        entry.Box.Label("Label", "Zevrin account", TextRole.Body, 28, Centre, default, 280).BestFit(23);
        buttons.Add(entry.Tappable(open));
    }

    private void Frame()
    {
        var view = Find.First<ThirdPersonCamera>(includeInactive: true);
        if (view != null) (view.Lowered, view.Aside) = !Root.Owner.Active ? (0, 0) : (Lowered, IsUpright ? 0 : Aside);
    }

    private Button BuildHomeButton()
    {
        var plate = menu.Plate("HomeButton", Surface.Card, Centre, Centre, RowLeft with { X = 255 }, RowCell, 1.6f);
        if (Touch) plate.Box.Label("Label", "FAMILY AUL", TextRole.Caption, 32, Centre, default, 430);
        else LocalizedText.Set(BesideKey(plate, "Tab", 260), "FAMILY AUL");
        return plate.Tappable(game.OpenHome);
    }

    /// <summary>What a plate is called, behind its key. Whoever holds a pad sees no key, and the name in the middle.</summary>
    private Label BesideKey(Image plate, string key, float width)
    {
        var cap = plate.Box.KeyCap(key, LeftMiddle, 20, 0, 40).Cap.Box;
        device.OnlyWithKeys(cap);
        var name = plate.Box.Label("Label", "", TextRole.Caption, 24, LeftMiddle, default, width);
        device.Changed += Lay;
        Lay();
        return name;

        void Lay()
        {
            name.Style = name.Style with { Alignment = device.IsPad ? TextAlignment.Centre : TextAlignment.Left };
            if (device.IsPad) name.Box.Place(Centre, Centre, default, name.Box.Extra);
            else name.Box.Place(LeftMiddle, LeftMiddle, new(20 + cap.Extra.X + 16, 0), name.Box.Extra);
        }
    }

    private void ClassSwitch()
    {
        Selector selector = null!;
        selector = new(menu, "Class", Centre, new(0, Touch ? 8 : 14), SelectorSize, SelectorLetters, 640, 0, Step);
        buttons.AddRange(selector.Arrows);
        Step(0);

        void Step(int by)
        {
            if (by != 0) HeroClasses.Selected = HeroClasses.Step(HeroClasses.Selected, by);
            selector.Show(HeroClasses.Name(HeroClasses.Selected), HeroClasses.Note(HeroClasses.Selected));
            DressHero();
        }
    }

    /// <summary>Whoever is chosen stands there.</summary>
    private void DressHero()
    {
        if (game.Hero != null && game.Hero.Class != HeroClasses.Selected) game.Hero.SetClass(HeroClasses.Selected);
    }

    private void DifficultySwitch()
    {
        (Selector selector, DifficultyEmblem emblem) = (null!, null!);
        selector = new(menu, "Difficulty", Centre, new(0, Touch ? -76 : -58), SelectorSize, SelectorLetters, 500, 40, Step);
        buttons.AddRange(selector.Arrows);
        emblem = new SceneObject("Emblem", selector.Slab.Transform).Add<DifficultyEmblem>();
        emblem.Box.Place(Centre, Centre, new(-250, 0), new(.78f * SelectorSize.Y));
        Step(0);

        void Step(int by)
        {
            if (by != 0)
            {
                RunDifficulty.Selected = RunDifficulty.Step(RunDifficulty.Selected, by);
                emblem.Swell();
            }
            var tier = RunDifficulty.Selected;
            selector.Show(RunDifficulty.Name(tier), RunDifficulty.Note(tier));
            selector.Name.Colour = Colour.Mix(RunDifficulty.Metal(tier), Colour.Black, .4f);
            emblem.SetTier(tier, RunDifficulty.Metal(tier));
        }
    }

    private void BuildPartyCorner(Action openMatch)
    {
        var corner = safe.Group("Party");
        if (SupabaseConfig.IsConfigured) corner.Position = new(AccountCorner.X - 24, AccountCorner.Y + AccountSize.Y - 8);
        JoinBox.Create(corner, game, () => game.StartCoop(host: false));
        var plate = corner.Plate("Pvp", Surface.Card, BottomLeft, BottomLeft, new(24, 152), new(300, 68), 1.6f);
        LocalizedText.SetLiteral(BesideKey(plate, "P", 200), MenuParts.Match);
        buttons.Add(plate.Tappable(openMatch));
    }

    /// <summary>On glass. Answers where the search for a party is told.</summary>
    private Label BuildPartyRow(Action openMatch)
    {
        buttons.InsertRange(0,
        [
            Entry("Host", "HOST", new(-255, -298), () => game.StartCoop(host: true)),
            Entry("Join", "JOIN", new(255, -298), game.JoinByDiscovery), Entry("Pvp", "", new(0, -418), openMatch),
        ]);
        return menu.Label("CoopStatus", "", TextRole.Small, 22, Centre, new(0, -498), 900, UiFactory.MutedInk);

        Button Entry(string name, string label, Vector2 at, Action onTap)
        {
            var plate = menu.Plate(name, Surface.Card, Centre, Centre, at, RowCell, 1.6f);
            var words = plate.Box.Label("Label", label, TextRole.Caption, 32, Centre, default, 240);
            if (label.Length == 0) LocalizedText.SetLiteral(words, MenuParts.Match);
            return plate.Tappable(onTap);
        }
    }
}
