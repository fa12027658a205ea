using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>Says in one line each who has won a match and how, and why the player lost it.</summary>
public static class MatchVerdict
{
    /// <summary>Explains why the last night's fire ended one village and spared another.</summary>
    public const string SuddenDeathReason = "The last night spares whoever has most houses, then most gold";


    /// <summary>Losses count as the reason only if more than one in this many of the loser's warriors has fallen.</summary>
    private const int LossDivisor = 4;

    /// <param name="loser">Name of the player whose village fell last; empty for the player at this machine.</param>
    /// <param name="fate">How that village fell.</param>
    public static string DescribeEnd(string loser, VillageFate fate) => (loser.Length == 0, fate) switch
    {
        (true, VillageFate.GaveUp) => "You gave up",
        (true, VillageFate.Abandoned) => "You didn't come back in time",
        (true, VillageFate.Burnt) => "The last night took your last house",
        (true, _) => "Your last house has burned down",
        (_, VillageFate.GaveUp) => $"{loser} gave up",
        (_, VillageFate.Abandoned) => $"{loser} didn't come back in time",
        _ => $"{loser} has no houses left",
    };

    /// <summary>Returns the most important thing that the winner did better.</summary>
    /// <param name="affordable">Number of further warriors that the loser's gold would have paid for.</param>
    /// <param name="isUnharmed">Whether the winner has lost no house.</param>
    public static string ExplainDefeat(VillageDeeds loser, VillageDeeds winner, int affordable, bool isUnharmed) =>
        affordable >= DefeatReason.HoardedWarriors ? $"You had the gold for {affordable} more people"
        : loser.Towers < winner.Towers ? "More towers brought your rival more gold and more people"
        : isUnharmed ? "Your rival didn't lose a single house. Attack sooner"
        : 5 * loser.Sent < 4 * winner.Sent ? "Your rival sent more people than your towers could stop"
        : LossDivisor * loser.Fallen > loser.Sent && loser.Fallen * winner.Sent > winner.Fallen * loser.Sent
            ? "Too many of your people fell on the way"
        : "Your rival got more people to the houses";
}
