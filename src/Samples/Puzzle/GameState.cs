namespace Samples.Puzzle;

public enum GameState
{
    Playing = 0,

    /// <summary>The game was won or lost, and no new one has begun.</summary>
    GameOver = 1,

    WaitingForMoveToEnd = 2,
}
