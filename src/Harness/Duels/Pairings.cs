using Application.Game.Lobby;

namespace Harness.Duels;

internal static class Pairings
{
    /// <summary>
    /// Returns the plans and the seed of each match. With two sides, every plan meets every other one from both sides. With more, plans
    /// are drawn for the places, and each draw is played from every place.
    /// </summary>
    public static IEnumerable<(string[] Plans, int Seed)> Of(string arena, string[] plans, int seeds)
    {
        if (HasTwoSides(arena))
            return
                from seed in Enumerable.Range(1, seeds)
                from one in plans
                from other in plans
                where one != other || plans.Length == 1
                select (PvPArenaCatalog.IsFourSlot(arena) ? new[] { one, one, other, other } : [one, other], seed);
        return (
            from draw in Enumerable.Range(1, seeds * plans.Length)
            let seats = Draw(plans, draw)
            from turn in Enumerable.Range(0, seats.Length)
            select (new[] { seats[turn..], seats[..turn] }.SelectMany(static part => part).ToArray(), draw))
            // With equal plans, each turn would be the same match.
            .DistinctBy(static match => (string.Join('|', match.Item1), match.draw));
    }

    public static bool HasTwoSides(string arena) => arena is PvPArenaCatalog.Duel or PvPArenaCatalog.TwoVsTwo;

    private static string[] Draw(string[] plans, int seed)
    {
        Random dice = new(seed);
        return [.. Enumerable.Range(0, 4).SelectMany(_ => plans).OrderBy(_ => dice.Next()).Take(4)];
    }
}
