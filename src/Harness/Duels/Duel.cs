using Battlefield.Forces;

namespace Harness.Duels;

/// <summary>Plays one match to its end.</summary>
internal static class Duel
{
    /// <summary>
    /// Seconds of game time: the most that a match lasts, and those between two looks at who leads, and between two lines about it.
    /// </summary>
    private const double MaxSeconds = 1500, Look = 5, LogInterval = 30;

    /// <summary>Times that the first side must be worth the second to lead, and to lead so clearly that all know it.</summary>
    private const float LeadFactor = 1.08f, ClearLeadFactor = 1.5f;

    public static Result Play(string arena, string[] plans, int seed, TextWriter? tellsTo = null)
    {
        Arena field = new(arena, seed);
        if (plans.Length != field.Seats.Length) throw new ArgumentException($"{arena} has places for {field.Seats.Length} plans.");
        var leaders = plans.Select(static name => Plan.Of(name)).Select(static plan => (plan.Cadence, Lead: plan.CreateCommander())).ToArray();
        var due = plans.Select(static (_, place) => .25 * place).ToArray();
        double now = 0, nextLook = 0, nextWord = 0, closeUntil = 0;
        var (turns, crowd) = (0, 0);
        CombatTeam? leader = null;
        var began = Clock.Now;
        while ((now = Clock.Now - began) < MaxSeconds && !field.Rules.HasEnded)
        {
            for (var turn = 0; turn < plans.Length; turn++)
            {
                // Turns rotate, so that no village is always the first to act.
                var place = (turn + Clock.Frame) % plans.Length;
                var seat = field.Seats[place];
                if (now < due[place] || !seat.IsAlive || !seat.Foes.Any()) continue;
                due[place] = now + leaders[place].Cadence;
                leaders[place].Lead(seat, now);
            }
            Game.Step();
            if (now < nextLook) continue;
            nextLook += Look;
            crowd = Math.Max(crowd, Find.All<Fighter>().Length);
            var sides = field.Seats.GroupBy(static seat => seat.Village.Team, static seat => seat.Worth)
                .Select(static side => (Team: side.Key, Worth: side.Sum())).OrderByDescending(static side => side.Worth).ToArray();
            if (sides[0].Worth < ClearLeadFactor * sides[1].Worth) closeUntil = now;
            if (sides[0].Team != leader && sides[0].Worth > LeadFactor * sides[1].Worth)
            {
                if (leader is not null) turns++;
                leader = sides[0].Team;
            }
            if (tellsTo is null || now < nextWord) continue;
            nextWord += LogInterval;
            Tell(tellsTo, field, now);
        }
        if (tellsTo is not null) Tell(tellsTo, field, now);
        return new(arena, plans, seed, field.Rules.WinnerIndex, now, turns, now - closeUntil, crowd);
    }

    private static void Tell(TextWriter to, Arena field, double now) =>
        to.WriteLine($"{now,5:F0} s  " + string.Join("  |  ", field.Seats.Select(static seat => seat.ToString())));
}
