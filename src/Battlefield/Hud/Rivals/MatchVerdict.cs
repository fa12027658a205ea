using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>Says in one line who has won a match and how.</summary>
public static class MatchVerdict
{
    /// <param name="loser">Name of the player whose village fell last; empty for the player at this machine.</param>
    /// <param name="fate">How that village fell.</param>
    public static string DescribeEnd(string loser, VillageFate fate) => (loser.Length == 0, fate) switch
    {
        (true, VillageFate.GaveUp) => "You gave up",
        (true, VillageFate.Abandoned) => "You didn't come back in time",
        (true, _) => "Your last house has burned down",
        (_, VillageFate.GaveUp) => $"{loser} gave up",
        (_, VillageFate.Abandoned) => $"{loser} didn't come back in time",
        _ => $"{loser} has no houses left",
    };
}
