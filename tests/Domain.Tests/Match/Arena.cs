using Domain.Match.Challenge;
using SharedKernel.Identifiers;

namespace Domain.Tests.Match;

/// <summary>Players and villages that several tests of matches share.</summary>
internal static class Arena
{
    public static readonly PlayerId Host = PlayerId.Parse("host");
    public static readonly PlayerId Guest = PlayerId.Parse("guest");
    public static readonly PlayerId Bot = PlayerId.Parse("bot");

    /// <summary>Returns a slot for each team, named after the team and its place: A1, B2.</summary>
    public static ChallengeRosterSlot[] Slots(params string[] teams) =>
        [.. teams.Select((team, i) => new ChallengeRosterSlot(CatalogId.Parse($"{team}{i + 1}"), CatalogId.Parse(team)))];
}
