using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Samples.Puzzle;

/// <summary>The interface over the board: the score, two buttons, and the result.</summary>
public sealed class PuzzlePage : Component
{
    private const float Edge = 28, PlateHeight = 108;

    private static readonly Vector2 Left = new(0, 1), Right = Vector2.One;

    private GameManager game = null!;
    private Box page = null!;
    private Label sound = null!;
    private FadeGroup? hint;
    private (int Width, int Height) builtFor;
    private bool hasMoved;

    public void Show(GameManager manager) => game = manager;

    protected override void OnStart()
    {
        game.Ended += ShowResult;
        game.Moved += () => hasMoved = true;
        Build();
    }

    protected override void OnUpdate()
    {
        if (builtFor != (Screen.Width, Screen.Height)) Build();
        if (hint != null && hasMoved) hint.Alpha = Smooth.Toward(hint.Alpha, 0, 2 * Clock.RealDelta);
    }

    private void Build()
    {
        if (page != null) page.Owner.Destroy();
        builtFor = (Screen.Width, Screen.Height);
        page = UiFactory.Page("Puzzle", MathF.Min(Screen.Width, Screen.Height) / 1080f, order: 1);
        var score = game.Get<ScoreTracker>()!;
        score.ScoreLabel = AddNumber("SCORE", 0);
        score.HighScoreLabel = AddNumber("BEST", 1);
        // Writes the present score to the new labels.
        score.Score += 0;
        var again = page.Button("New game", "New game", PlateKind.Primary, 36, game.NewGame, 1.2f);
        again.Get<Box>()!.Place(Right, Right, new(-Edge), new(300, PlateHeight));
        var mute = page.Button("Sound", "", PlateKind.Card, 30, ToggleSound);
        mute.Get<Box>()!.Place(Right, Right, new(-Edge, -Edge - PlateHeight - 16), new(300, 84));
        sound = mute.Owner.GetInChildren<Label>()!;
        ShowSound();
        if (!hasMoved) ShowInstructions();
        if (game.State == GameState.GameOver) ShowResult(game.Board.HasGoal);
    }

    /// <summary>Shows how to play, until the first move.</summary>
    private void ShowInstructions()
    {
        var plate = page.Plate("Hint", PlateKind.Ability, new(.5f, 0), new(.5f, 0), new(0, Edge), new(880, 84), 1.8f);
        plate.Box.Label("Text", "Slide stones with the arrow keys or a swipe. Matching stones merge.", TextRole.Body, 28, StoneBronzeUiTheme.Chalk)
            .OneLine(18).Box.Fill(new(28, 0), new(28, 0));
        hint = plate.Add<FadeGroup>();
    }

    private Label AddNumber(string caption, int index)
    {
        const float width = 270;
        var plate = page.Plate(
            caption, PlateKind.Ability, Left, Left, new(Edge, -Edge - index * (PlateHeight + 16)), new(width, PlateHeight), 1.5f).Box;
        plate.Label("Caption", caption, TextRole.Caption, 26, StoneBronzeUiTheme.Chalk.Faded(.7f), TextAlignment.Left).OneLine(18)
            .Box.Fill(new(28, 0), new(150, 0));
        var number = plate.Label("Number", "", TextRole.Heading, 50, StoneBronzeUiTheme.Chalk, TextAlignment.Right).OneLine(26);
        number.Box.Fill(new(110, 0), new(28, 0));
        return number;
    }

    private void ToggleSound()
    {
        game.Get<PuzzleSoundManager>()!.ToggleFx();
        ShowSound();
    }

    private void ShowSound() => LocalizedText.Set(sound, game.Get<PuzzleSoundManager>()!.FxEnabled ? "Sound: on" : "Sound: off");

    private void ShowResult(bool won)
    {
        var panel = Dialog.Open(page, "End", new(760, 620)).Panel;
        panel.Label("Title", won ? "Victory!" : "Game Over", TextRole.Heading, 84).BestFit(48).Box.Row(70, 110, 80, 80);
        panel.Rule("Rule", new(.5f, 1), new(0, -204), 420);
        panel.Label("Score", "SCORE", TextRole.Caption, 30, UiFactory.MutedInk).Box.Row(236, 40, 80, 80);
        LocalizedText.SetLiteral(panel.Label("Number", "", TextRole.Heading, 92).BestFit(48), $"{game.Get<ScoreTracker>()!.Score}");
        panel.Transform.Child("Number")!.Get<Box>()!.Row(280, 116, 80, 80);
        panel.Button("New game", "New game", PlateKind.Primary, 44, game.NewGame, 1.1f).Get<Box>()!.Row(440, 116, 76, 76);
    }
}
