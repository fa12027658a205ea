using Application.Game.Lobby;

namespace Harness.Duels;

/// <summary>Sums up the results of many matches.</summary>
internal static class Report
{
    public static void Write(Result[] results, TextWriter to)
    {
        foreach (var arena in results.GroupBy(static result => result.Arena)) Write(arena.Key, [.. arena], to);
    }

    private static void Write(string arena, Result[] matches, TextWriter to)
    {
        var plans = matches.SelectMany(static match => match.Plans).Distinct().ToArray();
        to.WriteLine($"{arena}: {matches.Length} matches");
        to.WriteLine();
        if (Pairings.HasTwoSides(arena))
        {
            to.WriteLine($"| won by \\ against | {string.Join(" | ", plans)} | all |");
            to.WriteLine($"|---|{string.Concat(plans.Select(static _ => "---|"))}---|");
            foreach (var plan in plans)
            {
                var shares = plans.Select(other => plan == other ? "–" : Share(matches, plan, other));
                to.WriteLine($"| {plan} | {string.Join(" | ", shares)} | {Share(matches, plan, null)} |");
            }
        }
        else foreach (var plan in plans) to.WriteLine($"- {plan}: {Share(matches, plan, null)} %");
        var decided = matches.Where(static match => match.Winner >= 0).ToArray();
        to.WriteLine();
        var byPlace = matches[0].Plans.Select((_, place) => decided.Count(match => match.Winner == place));
        to.WriteLine($"- won by place: {string.Join(", ", byPlace)}; without a winner: {matches.Length - decided.Length}");
        Say("minutes", matches.Select(static match => match.Seconds / 60));
        Say("minutes until a house burns", matches.Select(static match => match.FirstFire / 60));
        Say("minutes until a village falls", matches.Select(static match => match.FirstFall / 60));
        Say("changes of the lead", matches.Select(static match => (double)match.LeadChanges));
        Say("seconds from a clear lead to the end", decided.Select(static match => match.Known));
        Say("most fighters", matches.Select(static match => (double)match.MaxFighters));

        void Say(string label, IEnumerable<double> values)
        {
            var sorted = values.Order().ToArray();
            if (sorted.Length > 0)
                to.WriteLine(
                    $"- {label}: median {sorted[sorted.Length / 2]:F1}, half of them {sorted[sorted.Length / 4]:F1} to "
                    + $"{sorted[sorted.Length * 3 / 4]:F1}, all {sorted[0]:F1} to {sorted[^1]:F1}");
        }
    }

    /// <summary>
    /// Returns the percentage of matches that a plan won, against another one or against all. A match without a winner counts half for
    /// each side.
    /// </summary>
    private static string Share(Result[] matches, string plan, string? opponent)
    {
        double won = 0, played = 0;
        foreach (var match in matches.Where(match => match.Plans.Distinct().Count() > 1 && (opponent is null || match.Plans.Contains(opponent))))
            for (var place = 0; place < match.Plans.Length; place++)
            {
                if (match.Plans[place] != plan) continue;
                played++;
                won += match.Winner < 0 ? .5 : IsOnWinningSide(match, place) ? 1 : 0;
            }
        return played > 0 ? $"{100 * won / played:F0}" : "";
    }

    private static bool IsOnWinningSide(Result match, int place) =>
        PvPArenaCatalog.TeamForSlot(match.Arena, place) == PvPArenaCatalog.TeamForSlot(match.Arena, match.Winner);
}
