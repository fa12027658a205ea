namespace Samples.Puzzle;

/// <summary>Runs the puzzle: moves stones, adds new ones, counts the score, and ends the game.</summary>
public sealed class GameManager : Component
{
    /// <summary>Number of new stones of which one, on average, is a 4.</summary>
    private const int FourIn = 10;

    private const float ClickSeconds = .5f;

    private readonly Tile[,] tiles = new Tile[Board.Size, Board.Size];
    private bool isLeaving;

    public event Action? Moved;

    /// <summary>Raised when the game has ended, with true if it was won.</summary>
    public event Action<bool>? Ended;

    public Board Board { get; } = new();

    public GameState State { get; private set; } = GameState.Playing;

    /// <summary>Seconds in which a stone slides to the next cell; 0 for none.</summary>
    public float Delay { get; set; } = .03f;

    /// <summary>The tile of a cell. The scene sets all of them.</summary>
    public Tile this[Cell cell]
    {
        get => tiles[cell.Row, cell.Column];
        set => tiles[cell.Row, cell.Column] = value;
    }

    private ScoreTracker Score => Add<ScoreTracker>();

    private PuzzleSoundManager Sounds => Add<PuzzleSoundManager>();

    /// <summary>Pushes all stones to one side, unless stones still slide or the game has ended.</summary>
    public void Move(MoveDirection direction)
    {
        if (State != GameState.Playing) return;
        State = GameState.WaitingForMoveToEnd;
        Sounds.Play("moveTile");
        Moved?.Invoke();
        Run(Push(direction));
    }

    /// <summary>Puts a new stone into a random empty cell.</summary>
    public void Generate()
    {
        Cell[] empty = [.. Board.Empty];
        if (empty.Length == 0) return;
        var cell = empty[Chance.Whole(0, empty.Length)];
        Set(cell, Chance.Whole(0, FourIn) == 0 ? 4 : 2);
        this[cell].PlayAppearAnimation();
    }

    /// <summary>Starts a new game after the click has been heard.</summary>
    public void NewGame()
    {
        if (isLeaving) return;
        isLeaving = true;
        Sounds.Play("clickButton");
        Run(Leave());
    }

    /// <summary>Puts a stone with a number into a cell.</summary>
    public void Set(Cell cell, int number) => this[cell].Number = Board[cell] = number;

    protected override void OnStart()
    {
        (Screen.FrameRate, Screen.VerticalSync) = (60, 0);
        Generate();
        Generate();
    }

    private IEnumerator<Wait> Push(MoveDirection direction)
    {
        var changed = false;
        foreach (var slides in Board.Push(direction))
        {
            changed = true;
            for (var passed = 0f; passed < Delay; passed += Clock.Delta)
            {
                foreach (var (from, to, _) in slides)
                    this[from].Transform.LocalPosition = Vector3.Lerp(this[from].Home, this[to].Home, passed / Delay);
                yield return Wait.Frame;
            }
            foreach (var (from, to, merges) in slides)
            {
                this[from].Transform.LocalPosition = this[from].Home;
                this[to].Eat(this[from]);
                if (!merges) continue;
                Sounds.Play("mergeTile");
                Score.Score += this[to].Number;
            }
        }
        if (changed) Generate();
        if (Board.HasGoal) End(won: true);
        else if (!Board.CanMove) End(won: false);
        else State = GameState.Playing;
    }

    private void End(bool won)
    {
        State = GameState.GameOver;
        Sounds.Play(won ? "gameWin" : "gameOver");
        Score.SaveRecord();
        Ended?.Invoke(won);
    }

    private IEnumerator<Wait> Leave()
    {
        yield return Wait.Seconds(ClickSeconds);
        Game.Load(Owner.Scene.Name);
    }
}
