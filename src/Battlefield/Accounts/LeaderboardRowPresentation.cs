namespace Battlefield.Accounts;

/// <summary>A line of a board; the player's own stands out.</summary>
public readonly record struct LeaderboardRowPresentation(string Text, bool Highlighted);
