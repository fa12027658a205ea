namespace Domain.Match.Rankings;

/// <summary>Shortens players' names for leaderboards, and replaces empty ones.</summary>
public static class LeaderboardNamePolicy
{
    public const int MaximumLength = 24;

    public static string Normalize(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var name = value.Trim();
        return name == "" ? "Player" : name[..Math.Min(name.Length, MaximumLength)];
    }
}
