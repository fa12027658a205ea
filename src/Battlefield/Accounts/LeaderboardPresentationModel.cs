namespace Battlefield.Accounts;

/// <summary>A board as it is shown.</summary>
/// <param name="OwnEntry">Empty while the player isn't on it.</param>
/// <param name="Status">Why there is no board.</param>
public sealed record LeaderboardPresentationModel(
    string Title, bool Available, IReadOnlyList<LeaderboardRowPresentation> Rows, string OwnEntry, string Status);
