using System.Numerics;
using Engine;
using Engine.Input;
using Samples.Puzzle;

namespace Samples.Tests;

public sealed class PuzzleTests : IDisposable
{
    private const float Frame = 1 / 50f;

    private readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public PuzzleTests()
    {
        (Clock.FixedFrameSeconds, Preferences.File) = (Frame, Path.Combine(folder, "preferences.json"));
        PuzzleScene.Register();
        Open();
    }

    private static GameManager Puzzle => Find.First<GameManager>()!;

    private static string Numbers => string.Join(' ', Board.Cells.Select(static cell => Puzzle.Board[cell]));

    public void Dispose()
    {
        Clock.FixedFrameSeconds = 0;
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(1024, 1024, true)]
    [InlineData(8, 16, false)]
    public void A_game_that_has_ended_stays_as_it_is_until_a_new_one_begins(int last, int beside, bool won)
    {
        // Only these two neighbours are equal, and there is room for one new stone.
        foreach (var cell in Board.Cells) Puzzle.Set(cell, 32 << (cell.Row * 2 + cell.Column) % 5);
        Puzzle.Set(new(0, 0), 0);
        Puzzle.Set(new(0, 1), last);
        Puzzle.Set(new(0, 2), beside);
        List<bool> ends = [];
        Puzzle.Ended += ends.Add;
        Press(Key.Left);
        Assert.Equal([won], ends);
        var numbers = Numbers;
        foreach (var key in (ReadOnlySpan<Key>)[Key.Right, Key.Up, Key.Left, Key.Down]) Press(key);
        Assert.Equal((GameState.GameOver, numbers), (Puzzle.State, Numbers));
        Assert.Single(ends);
        Puzzle.NewGame();
        Run(.7f);
        Assert.Equal((GameState.Playing, 14), (Puzzle.State, Puzzle.Board.Empty.Count()));
    }

    [Fact]
    public void A_record_is_there_after_the_next_start_and_only_a_better_score_replaces_it()
    {
        Find.First<ScoreTracker>()!.Score = 120;
        Open();
        Find.First<ScoreTracker>()!.Score = 80;
        Open();
        Preferences.File = Preferences.File;
        Assert.Equal(120, ScoreTracker.HighScore);
    }

    [Fact]
    public void A_sound_that_there_is_not_plays_silently()
    {
        var sounds = Find.First<PuzzleSoundManager>()!;
        sounds.Play("mergeTile");
        Game.StepUntil(PuzzleSoundManager.Prepare);
        Run(.1f);
        sounds.Play("nobody made this");
        sounds.ToggleFx();
        Assert.False(sounds.FxEnabled);
    }

    [Theory]
    [InlineData(60, -50, .2f, MoveDirection.Right)]
    [InlineData(60, 50, .2f, MoveDirection.Up)]
    [InlineData(-60, 50, .2f, MoveDirection.Left)]
    [InlineData(-60, -50, .2f, MoveDirection.Down)]
    [InlineData(0, 50, .2f, null)]
    [InlineData(90, -90, 1.6f, null)]
    public void A_quick_swipe_pushes_along_the_board_as_it_is_seen(float right, float up, float seconds, MoveDirection? expected)
    {
        foreach (var cell in Board.Cells) Puzzle.Set(cell, cell == new Cell(1, 1) ? 2 : 0);
        Vector2 from = new(400, 300);
        Input.Touch(1, from, down: true);
        Run(seconds);
        Input.Touch(1, from + new Vector2(right, up), down: false);
        Run(.3f);
        Cell? goal = expected switch
        {
            MoveDirection.Right => new(1, 3), MoveDirection.Left => new(1, 0), MoveDirection.Up => new(0, 1),
            MoveDirection.Down => new(3, 1), _ => new(1, 1),
        };
        Assert.Equal(2, Puzzle.Board[goal.Value]);
        Assert.Equal(expected is null ? 15 : 14, Puzzle.Board.Empty.Count());
    }

    private static void Open()
    {
        Game.Load(PuzzleScene.Name);
        Run(.1f);
    }

    private static void Press(Key key)
    {
        Input.Press(key, down: true);
        Input.Press(key, down: false);
        Run(.3f);
    }

    private static void Run(float seconds)
    {
        for (var frame = 0; frame < seconds / Frame; frame++) Game.Step();
    }
}
