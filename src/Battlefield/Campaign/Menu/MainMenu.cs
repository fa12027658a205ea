using Battlefield.Campaign.Mountains;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>The main menu: the game's name in stone, its buttons, and a village whose tower carries a signal fire.</summary>
public sealed class MainMenu
{
    /// <summary>Units of the page along the screen's shorter side.</summary>
    private const float ShorterSide = 1080;

    /// <summary>Height of a button, enough for a thumb.</summary>
    private const float ButtonHeight = 120;

    /// <summary>Below the foremost button there are two rows of others, and then the plate with the points.</summary>
    private const float Gap = 16, ForemostHeight = 132, OthersTop = ForemostHeight + Gap;
    private const float PointsTop = OthersTop + 2 * (ButtonHeight + Gap), PointsHeight = 104, ButtonsHeight = PointsTop + PointsHeight;

    /// <summary>The account and leaderboard buttons are hidden until an account service is there.</summary>
    /// <param name="hasWaitingMatch">Whether a match waits for the player to return, so that the way back is the foremost button.</param>
    public MainMenu(float metaPoints, int conquestPoints, bool hasWaitingMatch = false)
    {
        var portrait = Screen.IsPortrait;
        Backdrop.Build(1, VillageProgress.Open, portrait ? new(.3f, .46f) : new(.58f, .2f), portrait ? new(.7f, .66f) : new(.82f, .62f));
        var canvas = UiFactory.Page("Main Menu", portrait ? Screen.Width / ShorterSide : Screen.Height / ShorterSide, 2);
        var shade = canvas.Group("Shade").Add<TextBackdrop>();
        (shade.Colour, shade.Towards) = (new(.05f, .045f, .05f, .72f), portrait ? new(0, -1) : new(-1, 0));
        shade.Box.Span(default, portrait ? new(1, .42f) : new(.56f, 1));

        var column = canvas.Group("Column");
        if (portrait) column.Place(new(.5f, 1), new(.5f, 1), default, new(920, Screen.Height / (Screen.Width / ShorterSide)));
        else column.Place(new(0, 1), new(0, 1), new(110, 0), new(640, ShorterSide));
        var columnWidth = column.ExtraSize.X;
        // On a tall screen the logo stands below the buttons in the corner.
        column.Image("Logo", StoneBronzeUiTheme.Skin.Sprite("logoVarrow"))
            .Box.Place(new(.5f, 1), new(.5f, 1), new(0, portrait ? -164 : -130), new Vector2(1040, 260) * (columnWidth / 1040 * 1.06f));

        var buttons = column.Group("Buttons");
        if (portrait) buttons.Place(new(.5f, 0), new(.5f, 0), new(0, 90), new(820, ButtonsHeight));
        else buttons.Place(new(.5f, 1), new(.5f, 1), new(0, -376), new(columnWidth - 60, ButtonsHeight));
        if (hasWaitingMatch) Return = AddForemost("BACK TO THE MATCH");
        Start = hasWaitingMatch ? AddOther("START", 0, isRight: false) : AddForemost("START");
        Arena = AddOther("ARENA", 0, isRight: true);
        Upgrades = AddOther("UPGRADES", hasWaitingMatch ? 1 : 0, isRight: false);
        Quit = AddOther("QUIT", 1, hasWaitingMatch ? true : null);
        var slate = buttons.Plate("Slate", PlateKind.Ability, 1.7f).Box.Row(PointsTop, PointsHeight, 90, 90);
        var earned = $"Meta Points: {metaPoints:0}\nConquest Points: {conquestPoints}";
        var points = slate.Label("Points", earned, TextRole.Body, portrait ? 30 : 25, StoneBronzeUiTheme.Chalk).BestFit(18);
        points.Style = points.Style with { LineSpacing = 8 };

        Account = AddCornerButton("SIGN IN", 0);
        Leaderboard = AddCornerButton("LEADERBOARD", 1);

        Button AddForemost(string caption)
        {
            var button = buttons.Button(caption, caption, PlateKind.Primary, 42, scale: 1);
            button.Get<Box>()!.Row(0, ForemostHeight);
            return button;
        }

        // A button takes half a row, or all of it if no side is given.
        Button AddOther(string caption, int row, bool? isRight)
        {
            var (button, half) = (buttons.Button(caption, caption, PlateKind.Card, 32), buttons.ExtraSize.X / 2 + Gap / 2);
            button.Get<Box>()!.Row(OthersTop + row * (ButtonHeight + Gap), ButtonHeight, isRight == true ? half : 0, isRight == false ? half : 0);
            return button;
        }

        Button AddCornerButton(string caption, int place)
        {
            var button = canvas.Button(caption, caption, PlateKind.Card, portrait ? 29 : 24);
            var size = portrait ? new Vector2(300, ButtonHeight) : new(250, ButtonHeight);
            button.Get<Box>()!.Place(Vector2.One, Vector2.One, new(-24 - place * (size.X + 14), -24), size);
            button.Owner.SetActive(false);
            return button;
        }
    }

    public Button Account { get; }

    public Button Leaderboard { get; }

    /// <summary>Leads back into the match that waits for the player; null if there is none.</summary>
    public Button? Return { get; }

    public Button Start { get; }

    public Button Upgrades { get; }

    /// <summary>Leads to the arena, where players find opponents.</summary>
    public Button Arena { get; }

    public Button Quit { get; }
}
