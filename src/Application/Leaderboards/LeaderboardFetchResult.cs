namespace Application.Leaderboards;

/// <summary>What the backend answers to whoever asks for a board.</summary>
public sealed class LeaderboardFetchResult
{
    private LeaderboardFetchResult(
        bool available, IEnumerable<LeaderboardEntry>? entries, LeaderboardEntry? ownEntry, string? message) =>
        (Available, Entries, OwnEntry, Message) = (available, Arguments.Copy(entries), ownEntry, message ?? "");

    public bool Available { get; }

    public IReadOnlyList<LeaderboardEntry> Entries { get; }

    /// <summary>The player's own row, wherever on the board it stands.</summary>
    public LeaderboardEntry? OwnEntry { get; }

    public string Message { get; }

    public static LeaderboardFetchResult Found(IEnumerable<LeaderboardEntry>? entries, LeaderboardEntry? ownEntry) =>
        new(true, entries, ownEntry, "");

    public static LeaderboardFetchResult Unavailable(string? message) => new(false, null, null, message);
}
