namespace Samples.Puzzle;

public enum GameState
{
    Playing = 0,

    /// <summary>Won or lost, until a new game begins.</summary>
    GameOver = 1,

    WaitingForMoveToEnd = 2,
}
