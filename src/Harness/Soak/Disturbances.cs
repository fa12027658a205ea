using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>All that players of a soak run do at random.</summary>
internal static class Disturbances
{
    public static readonly Disturbance[] All = PartySeat.IsWanted ? PartyDisturbances.All :
    [
        .. BattleDisturbances.All,
        .. CampaignDisturbances.All,
        .. MatchDisturbances.All,
        .. RunDisturbances.All,
    ];
}
