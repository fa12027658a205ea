namespace Domain.Match.Rankings;

/// <summary>How a player's name is written before anyone sees it.</summary>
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
