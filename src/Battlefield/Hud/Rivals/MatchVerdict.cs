using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>Who has won a match and by what, and why it wasn't the player, each in one line.</summary>
public static class MatchVerdict
{
    /// <summary>Why a village fell to the last night's fire, and another didn't.</summary>
    public const string Outlasted = "The last night spares whoever has most houses, then most gold";

    /// <summary>Whoever keeps gold for so many has saved at the wrong time.</summary>
    private const int Hoard = 10;

    /// <summary>Of so many who were sent one must have fallen before that is worth a word.</summary>
    private const int Many = 4;

    /// <param name="loser">Whose village fell last; empty when it is the player's.</param>
    /// <param name="fate">How that village fell.</param>
    public static string How(string loser, VillageFate fate) => (loser.Length == 0, fate) switch
    {
        (true, VillageFate.GaveUp) => "You gave up",
        (true, VillageFate.Abandoned) => "You didn't come back in time",
        (true, VillageFate.Burnt) => "The last night took your last house",
        (true, _) => "Your last house has burned down",
        (_, VillageFate.GaveUp) => $"{loser} gave up",
        (_, VillageFate.Abandoned) => $"{loser} didn't come back in time",
        _ => $"{loser} has no houses left",
    };

    /// <summary>What the winner did better, the gravest first.</summary>
    /// <param name="affordable">How many more people the loser's purse would have paid.</param>
    /// <param name="isUnharmed">Whether the winner has lost no house.</param>
    public static string Why(VillageDeeds loser, VillageDeeds winner, int affordable, bool isUnharmed) =>
        affordable >= Hoard ? $"You had the gold for {affordable} more people"
        : loser.Towers < winner.Towers ? "More towers brought your rival more gold and more people"
        : isUnharmed ? "Your rival didn't lose a single house. Attack sooner"
        : 5 * loser.Sent < 4 * winner.Sent ? "Your rival sent more people than your towers could stop"
        : Many * loser.Fallen > loser.Sent && loser.Fallen * winner.Sent > winner.Fallen * loser.Sent ? "Too many of your people fell on the way"
        : "Your rival got more people to the houses";
}
