using Application.Leaderboards;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Battlefield.Accounts;

/// <summary>
/// Turns leaderboards into English texts to show. Content/Localization/RankedUI.json has a template for each form of line, which must match
/// it letter for letter, or the line stays English.
/// </summary>
public static class LeaderboardPresentationPolicy
{
    public static LeaderboardPresentationModel Project(LeaderboardReadModel model, PlayerId ownIdentity)
    {
        ArgumentNullException.ThrowIfNull(model);
        return new(
            TitleOf(model.Mode),
            model.Available,
            [
                .. model.Entries.Select((entry, place) => new LeaderboardRowPresentation(
                    $"{place + 1}. {entry.PlayerName} — {FormatScore(model.Mode, entry)}", entry.PlayerId == ownIdentity)),
            ],
            model.OwnEntry is { } own ? $"You: {own.PlayerName} — {FormatScore(model.Mode, own)}" : "",
            model.Available ? "" : model.Message);
    }

    public static string TitleOf(LeaderboardMode mode) => mode == LeaderboardMode.Pvp ? "PvP Leaderboard" : "PvE Leaderboard";

    private static string FormatScore(LeaderboardMode mode, LeaderboardEntry entry) =>
        mode == LeaderboardMode.Pvp ? $"{entry.Score}  ({entry.Wins}W/{entry.Losses}L)" : $"{entry.Score} waves";
}

/// <summary>A leaderboard as it is shown.</summary>
/// <param name="OwnEntry">The player's own line; empty while he isn't on the board.</param>
/// <param name="Status">Why the board is unavailable; otherwise empty.</param>
public sealed record LeaderboardPresentationModel(
    string Title, bool Available, IReadOnlyList<LeaderboardRowPresentation> Rows, string OwnEntry, string Status);

/// <summary>A line of a leaderboard, highlighted if it is the player's own.</summary>
public readonly record struct LeaderboardRowPresentation(string Text, bool Highlighted);
