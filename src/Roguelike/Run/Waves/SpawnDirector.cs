namespace Roguelike.Run;

/// <summary>Composes a wave: spends a budget on foes, who are drawn at random by weight, and splits them into surges.</summary>
public static class SpawnDirector
{
    /// <summary>Factor of the budget in a camp of giants.</summary>
    private const float CampBonus = 1.2f;

    private const int GiantCap = 4;

    /// <summary>Weights of champions at each tier of difficulty.</summary>
    private static readonly float[] ChampionWeights = [.45f, .35f, 1, 1];

    /// <summary>Returns what the foes of a wave may cost in all.</summary>
    public static float Budget(int wave, int level, bool camp, int heroes) =>
        (camp ? CampBonus : 1) * WaveManager.PartyPackScale(heroes) * WaveManager.Tuned(BalanceNumbers.DirectorBudget, 30)
        * RunDifficulty.Start(level)
        * (WaveManager.Tuned(BalanceNumbers.DirectorGrowth, .82f) * RunDifficulty.Growth(level) * (wave - 1) + 1);

    /// <summary>Returns the foes of a wave in the order in which they were drawn.</summary>
    public static List<FoeKind> Muster(int wave, int level, Random rng, bool camp, int heroes, int packSize, out float budget)
    {
        budget = Budget(wave, level, camp, heroes);
        Purse purse = new(budget, wave, packSize);
        if (camp) purse.Take(FoeKind.EliteGiant);
        Span<float> ranks = stackalloc float[4], kinds = stackalloc float[FoeKind.All.Count];
        while (true)
        {
            for (var i = 0; i < ranks.Length; i++) ranks[i] = purse.AnyOpen((FoeRank)i) ? WeightOf((FoeRank)i, level) : 0;
            var rank = Draw(ranks, rng);
            if (rank < 0) return purse.Picks;
            for (var i = 0; i < kinds.Length; i++)
                kinds[i] = FoeKind.All[i] is var candidate && candidate.Rank == (FoeRank)rank && purse.IsOpen(candidate) ? candidate.Weight : 0;
            var kind = FoeKind.All[Draw(kinds, rng)];
            for (var i = 0; i < kind.GroupSize && purse.IsOpen(kind); i++) purse.Take(kind);
        }
    }

    /// <summary>Returns a random index by weight, or -1 if no weight is above 0. Draws one random number at most.</summary>
    public static int Draw(ReadOnlySpan<float> weights, Random rng)
    {
        var sum = 0f;
        foreach (var weight in weights) sum += weight;
        if (sum <= 0) return -1;
        var roll = sum * (float)rng.NextDouble();
        var lastPossible = -1;
        for (var i = 0; i < weights.Length; i++)
        {
            if (weights[i] <= 0) continue;
            if (roll < weights[i]) return i;
            roll -= weights[i];
            lastPossible = i;
        }
        return lastPossible;
    }

    /// <summary>
    /// Splits a wave so that later surges are larger, giants are spread out and no surge has more melee foes than the cap.
    /// </summary>
    public static List<List<FoeKind>> Surges(IReadOnlyList<FoeKind> muster, int cap)
    {
        List<FoeKind> giants = [.. muster.Where(static kind => kind.IsGiant)],
            rest = [.. muster.Where(static kind => kind.Rank is FoeRank.Basic or FoeRank.Elite)];
        cap = Math.Max(cap, 1);
        // Fewer than nine come in a single surge.
        var count = rest.Count >= 9 ? Math.Max((int)MathF.Ceiling(rest.Count(static kind => kind.IsMelee) / (float)cap), 3) : 1;
        while (true)
        {
            var surges = Split(giants, rest, count);
            if (count >= rest.Count || surges.TrueForAll(surge => surge.Count(static kind => kind.IsMelee) <= cap)) return surges;
            count++;
        }
    }

    /// <summary>Describes foes in one line for the log.</summary>
    public static string Describe(IReadOnlyCollection<FoeKind> picks)
    {
        var parts = FoeKind.All.Where(static kind => !kind.IsGiant).Select(kind => (kind.Name, Count: picks.Count(pick => pick == kind)))
            .Where(static part => part.Count > 0).Select(static part => $"{part.Count} {part.Name}").ToList();
        int giants = picks.Count(static pick => pick.IsGiant), elite = giants - picks.Count(static pick => pick == FoeKind.Giant);
        if (giants > 0) parts.Add($"{giants} giant" + (elite > 0 ? $" ({elite} elite)" : ""));
        return string.Join(", ", parts);
    }

    private static float WeightOf(FoeRank rank, int level) => rank switch
    {
        FoeRank.Basic => 1,
        FoeRank.Elite => .15f,
        FoeRank.Champion => ChampionWeights[RunDifficulty.Clamp(level) - 1],
        _ => .07f,
    };

    private static List<List<FoeKind>> Split(List<FoeKind> giants, List<FoeKind> rest, int count)
    {
        List<List<FoeKind>> surges = [.. Enumerable.Range(0, count).Select(static _ => new List<FoeKind>())];
        // The first giant comes at once, and the last one in the last surge.
        for (var i = 0; i < giants.Count; i++)
            surges[i == 0 ? 0 : (int)MathF.Round(i * (count - 1f) / (giants.Count - 1))].Add(giants[i]);
        // Each surge has a larger share of the other foes than the one before.
        var ends = new float[count];
        var total = 0f;
        for (var i = 0; i < count; i++) ends[i] = total += count == 1 ? 1 : .8f + .5f * i / (count - 1);
        for (var i = 0; i < rest.Count; i++)
        {
            var position = (i + .5f) / rest.Count * total;
            var surge = 0;
            while (surge < count - 1 && position >= ends[surge]) surge++;
            surges[surge].Add(rest[i]);
        }
        return surges;
    }

    /// <summary>The rest of a wave's budget, and the foes on which it may still be spent.</summary>
    private sealed class Purse(float budget, int wave, int packSize)
    {
        private float remaining = budget;

        public List<FoeKind> Picks { get; } = [];

        public void Take(FoeKind kind)
        {
            Picks.Add(kind);
            remaining -= kind.Cost;
        }

        public bool AnyOpen(FoeRank rank)
        {
            foreach (var kind in FoeKind.All)
                if (kind.Rank == rank && IsOpen(kind)) return true;
            return false;
        }

        public bool IsOpen(FoeKind kind)
        {
            // Something must be left over after a giant, so that it never comes quite alone.
            if (wave < kind.FirstWave || remaining < kind.Cost + (kind.IsGiant ? 1 : 0)) return false;
            if (kind.IsGiant) return Picks.Count(static pick => pick.IsGiant) < GiantCap;
            if (kind == FoeKind.Drummer)
                return Picks.Count(static pick => pick == FoeKind.Drummer)
                    < Picks.Count(static pick => pick.IsMelee) / Math.Max(packSize, 1) + 1;
            return kind.Rank != FoeRank.Lurker || !Picks.Contains(kind);
        }
    }
}
