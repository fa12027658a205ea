namespace Roguelike.Run;

public enum RunState
{
    Title, Playing, Paused, GameOver, Home,
}
