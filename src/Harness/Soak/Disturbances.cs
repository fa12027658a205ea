using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>All that simulated players do at random in a soak run.</summary>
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
