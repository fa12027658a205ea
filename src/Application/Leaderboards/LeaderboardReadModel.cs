using Domain.Match.Rankings;

namespace Application.Leaderboards;

/// <summary>A board as it was fetched last.</summary>
public sealed class LeaderboardReadModel(
    LeaderboardMode mode,
    bool available,
    IEnumerable<LeaderboardEntry>? entries,
    LeaderboardEntry? ownEntry,
    string? message)
{
    public LeaderboardMode Mode { get; } = mode;

    public bool Available { get; } = available;

    public IReadOnlyList<LeaderboardEntry> Entries { get; } = Arguments.Copy(entries);

    public LeaderboardEntry? OwnEntry { get; } = ownEntry;

    public string Message { get; } = message ?? "";
}
