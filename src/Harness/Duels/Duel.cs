using Battlefield.Forces;

namespace Harness.Duels;

/// <summary>Plays one match to its end.</summary>
internal static class Duel
{
    /// <summary>
    /// Seconds of game time: the most that a match lasts, and those between two looks at who leads, and between two lines about it.
    /// </summary>
    private const double MaxSeconds = 1800, Look = 5, LogInterval = 30;

    /// <summary>Times that the first side must be worth the second to lead, and to lead so clearly that all know it.</summary>
    private const float LeadFactor = 1.08f, ClearLeadFactor = 1.5f;

    public static Result Play(string arena, string[] plans, int seed, TextWriter? log = null)
    {
        Arena match = new(arena, seed);
        if (plans.Length != match.Seats.Length) throw new ArgumentException($"{arena} has places for {match.Seats.Length} plans.");
        var commanders = plans.Select(static name => Plan.Of(name)).Select(static plan => (plan.Cadence, Lead: plan.CreateCommander())).ToArray();
        var nextTurns = plans.Select(static (_, place) => .25 * place).ToArray();
        double elapsed = 0, nextLook = 0, nextLog = 0, lastCloseTime = 0;
        double? firstFire = null, firstFall = null;
        var houses = match.Seats.Sum(static seat => seat.HouseHealth);
        var (leadChanges, maxFighters) = (0, 0);
        CombatTeam? leader = null;
        var startedAt = Clock.Now;
        while ((elapsed = Clock.Now - startedAt) < MaxSeconds && !match.Rules.HasEnded)
        {
            for (var turn = 0; turn < plans.Length; turn++)
            {
                // Turns rotate, so that no village is always the first to act.
                var place = (turn + Clock.Frame) % plans.Length;
                var seat = match.Seats[place];
                if (elapsed < nextTurns[place] || !seat.IsAlive || !seat.Foes.Any()) continue;
                nextTurns[place] = elapsed + commanders[place].Cadence;
                commanders[place].Lead(seat, elapsed);
            }
            Game.Step();
            if (elapsed < nextLook) continue;
            nextLook += Look;
            if (match.Seats.Sum(static seat => seat.HouseHealth) < houses) firstFire ??= elapsed;
            if (!Array.TrueForAll(match.Seats, static seat => seat.IsAlive)) firstFall ??= elapsed;
            maxFighters = Math.Max(maxFighters, Find.All<Fighter>().Length);
            var sides = match.Seats.GroupBy(static seat => seat.Village.Team, static seat => seat.Worth)
                .Select(static side => (Team: side.Key, Worth: side.Sum())).OrderByDescending(static side => side.Worth).ToArray();
            if (sides[0].Worth < ClearLeadFactor * sides[1].Worth) lastCloseTime = elapsed;
            if (sides[0].Team != leader && sides[0].Worth > LeadFactor * sides[1].Worth)
            {
                if (leader is not null) leadChanges++;
                leader = sides[0].Team;
            }
            if (log is null || elapsed < nextLog) continue;
            nextLog += LogInterval;
            Tell(log, match, elapsed);
        }
        if (log is not null) Tell(log, match, elapsed);
        return new(arena, plans, seed, match.Rules.WinnerIndex, elapsed, leadChanges, elapsed - lastCloseTime, maxFighters, firstFire ?? elapsed,
            firstFall ?? elapsed);
    }

    private static void Tell(TextWriter output, Arena match, double elapsed) =>
        output.WriteLine($"{elapsed,5:F0} s  " + string.Join("  |  ", match.Seats.Select(static seat => seat.ToString())));
}
