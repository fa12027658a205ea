using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>All that a soak run checks once a second.</summary>
internal static class SoakChecks
{
    public static readonly (string Name, Action<Findings> Ask)[] All = PartySeat.IsWanted ? PartyChecks.All :
    [
        .. BattleChecks.All,
        .. LeftoverChecks.All,
        .. MatchChecks.All,
        .. WorldChecks.All,
        .. RunChecks.All,
    ];
}
