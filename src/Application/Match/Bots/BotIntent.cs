namespace Application.Match.Bots;

public enum BotIntent
{
    None = 0,
    Defend = 1,
    Expand = 2,
    Upgrade = 3,
    Attack = 4,
}
