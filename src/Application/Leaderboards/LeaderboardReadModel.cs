using Application.Queries;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>A leaderboard as it was last fetched.</summary>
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

/// <summary>One row of a leaderboard.</summary>
public sealed class LeaderboardEntry
{
    public LeaderboardEntry(PlayerId playerId, string playerName, int score, int wins, int losses, DateTimeOffset updatedAt)
    {
        if (playerId.IsEmpty) throw new ArgumentException("Player identity cannot be empty.", nameof(playerId));
        PlayerId = playerId;
        PlayerName = LeaderboardNamePolicy.Normalize(playerName);
        (Score, Wins, Losses) = (Math.Max(0, score), Math.Max(0, wins), Math.Max(0, losses));
        UpdatedAt = updatedAt;
    }

    public PlayerId PlayerId { get; }

    public string PlayerName { get; }

    public int Score { get; }

    public int Wins { get; }

    public int Losses { get; }

    public DateTimeOffset UpdatedAt { get; }
}

public readonly record struct GetLeaderboardQuery(LeaderboardMode Mode) : IQuery<LeaderboardReadModel>;

internal sealed class GetLeaderboardHandler(LeaderboardService service)
    : IQueryHandler<GetLeaderboardQuery, LeaderboardReadModel>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public LeaderboardReadModel Handle(GetLeaderboardQuery query) => service.Read(query.Mode);
}
