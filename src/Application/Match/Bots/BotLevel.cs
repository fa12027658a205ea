namespace Application.Match.Bots;

/// <summary>How well a bot plays. Whoever gives it a place chooses.</summary>
public enum BotLevel
{
    Easy = 0,
    Fair = 1,
    Hard = 2,
}
