namespace Roguelike.Run;

/// <summary>
/// Composes a wave: spends a budget on foes, who are drawn at random by weight, and splits them into surges. Bosses' waves aren't
/// composed.
/// </summary>
public static class SpawnDirector
{
    /// <summary>Factor of the budget in a camp of giants.</summary>
    private const float CampBonus = 1.2f;

    private const int MostGiants = 4;

    private static readonly int RankCount = Enum.GetValues<FoeRank>().Length;

    /// <summary>Returns what the foes of a wave may cost in all. A plain thrall costs 1.</summary>
    /// <param name="tier">Tier of difficulty, from 1.</param>
    public static float Budget(int wave, int tier, bool camp, int heroes)
    {
        var firstWave = (camp ? CampBonus : 1) * WaveManager.PartyPackScale(heroes) * WaveManager.Tuned(BalanceNumbers.DirectorBudget, 30)
            * RunDifficulty.Start(tier);
        // Added for each later wave, as a share of the first one's budget.
        var growth = WaveManager.Tuned(BalanceNumbers.DirectorGrowth, .82f) * RunDifficulty.Growth(tier);
        return firstWave * (growth * (wave - 1) + 1);
    }

    /// <summary>Returns the foes of a wave in the order in which they were drawn. A camp always begins with an elite giant.</summary>
    /// <param name="tier">Tier of difficulty, from 1.</param>
    /// <param name="packSize">Number of melee foes for whom one drummer may come.</param>
    public static List<FoeKind> Muster(int wave, int tier, Random rng, bool camp, int heroes, int packSize, out float budget)
    {
        budget = Budget(wave, tier, camp, heroes);
        Purse purse = new(budget, wave, packSize);
        if (camp) purse.Take(FoeKind.EliteGiant);
        Span<float> rankWeights = stackalloc float[RankCount], kindWeights = stackalloc float[FoeKind.All.Count];
        while (true)
        {
            // First a rank is drawn, then one of its kinds, in both cases only from those that the purse still allows.
            for (var i = 0; i < RankCount; i++) rankWeights[i] = purse.AllowsAny((FoeRank)i) ? WeightOf((FoeRank)i, tier) : 0;
            var rank = Draw(rankWeights, rng);
            if (rank < 0) return purse.Picks;
            for (var i = 0; i < kindWeights.Length; i++)
            {
                var candidate = FoeKind.All[i];
                kindWeights[i] = candidate.Rank == (FoeRank)rank && purse.Allows(candidate) ? candidate.Weight : 0;
            }
            var kind = FoeKind.All[Draw(kindWeights, rng)];
            for (var i = 0; i < kind.GroupSize && purse.Allows(kind); i++) purse.Take(kind);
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
    /// Splits a wave so that later surges are larger, giants are spread out and no surge has more melee foes than the cap. An abrek
    /// belongs to no surge and is left out: <see cref="WaveManager"/> sends him by himself.
    /// </summary>
    public static List<List<FoeKind>> Surges(IReadOnlyList<FoeKind> muster, int meleeCap)
    {
        List<FoeKind> giants = [.. muster.Where(static kind => kind.IsGiant)],
            others = [.. muster.Where(static kind => kind.Rank is FoeRank.Basic or FoeRank.Elite)];
        meleeCap = Math.Max(meleeCap, 1);
        // Nine foes or more come in at least three surges, fewer in a single one if the cap allows it.
        var count = others.Count >= 9 ? Math.Max((int)MathF.Ceiling(others.Count(static kind => kind.IsMelee) / (float)meleeCap), 3) : 1;
        while (true)
        {
            var surges = Split(giants, others, count);
            if (count >= others.Count || surges.TrueForAll(surge => surge.Count(static kind => kind.IsMelee) <= meleeCap)) return surges;
            count++;
        }
    }

    /// <summary>Describes foes in one line for the log.</summary>
    public static string Describe(IReadOnlyCollection<FoeKind> picks)
    {
        var parts = FoeKind.All.Where(static kind => !kind.IsGiant).Select(kind => (kind.ShortName, Count: picks.Count(pick => pick == kind)))
            .Where(static part => part.Count > 0).Select(static part => $"{part.Count} {part.ShortName}").ToList();
        int giants = picks.Count(static pick => pick.IsGiant), elite = giants - picks.Count(static pick => pick == FoeKind.Giant);
        if (giants > 0) parts.Add($"{giants} giant" + (elite > 0 ? $" ({elite} elite)" : ""));
        return string.Join(", ", parts);
    }

    private static float WeightOf(FoeRank rank, int tier) => rank switch
    {
        FoeRank.Basic => 1,
        FoeRank.Elite => .15f,
        FoeRank.Champion => RunDifficulty.ChampionWeight(tier),
        FoeRank.Lurker => .07f,
    };

    /// <summary>Splits the foes of a wave into this many surges.</summary>
    private static List<List<FoeKind>> Split(List<FoeKind> giants, List<FoeKind> others, int count)
    {
        List<List<FoeKind>> surges = [.. Enumerable.Range(0, count).Select(static _ => new List<FoeKind>())];
        // The first giant comes at once, and the last one in the last surge.
        for (var i = 0; i < giants.Count; i++)
            surges[i == 0 ? 0 : (int)MathF.Round(i * (count - 1f) / (giants.Count - 1))].Add(giants[i]);
        // The other foes stand in a row, of which each surge gets a longer piece than the one before: from .8 for the first to 1.3 for
        // the last.
        var ends = new float[count];
        var length = 0f;
        for (var i = 0; i < count; i++)
        {
            length += count == 1 ? 1 : .8f + .5f * i / (count - 1);
            ends[i] = length;
        }
        for (var i = 0; i < others.Count; i++)
        {
            var position = (i + .5f) / others.Count * length;
            var surge = 0;
            while (surge < count - 1 && position >= ends[surge]) surge++;
            surges[surge].Add(others[i]);
        }
        return surges;
    }

    /// <summary>What is left of a wave's budget, and the rules for the foes on which it may be spent.</summary>
    private sealed class Purse(float budget, int wave, int packSize)
    {
        private float remaining = budget;

        public List<FoeKind> Picks { get; } = [];

        public void Take(FoeKind kind)
        {
            Picks.Add(kind);
            remaining -= kind.Cost;
        }

        public bool AllowsAny(FoeRank rank)
        {
            foreach (var kind in FoeKind.All)
                if (kind.Rank == rank && Allows(kind)) return true;
            return false;
        }

        /// <summary>Whether one more foe of this kind may come.</summary>
        public bool Allows(FoeKind kind)
        {
            // Something must be left over after a giant, so that it never comes quite alone.
            if (wave < kind.FirstWave || remaining < kind.Cost + (kind.IsGiant ? 1 : 0)) return false;
            if (kind.IsGiant) return Picks.Count(static pick => pick.IsGiant) < MostGiants;
            if (kind == FoeKind.Drummer)
            {
                // There is one drummer from the start, and another for each full pack of melee foes.
                var fullPacks = Picks.Count(static pick => pick.IsMelee) / Math.Max(packSize, 1);
                return Picks.Count(static pick => pick == FoeKind.Drummer) < fullPacks + 1;
            }
            // Only one abrek lurks in a wave.
            return kind.Rank != FoeRank.Lurker || !Picks.Contains(kind);
        }
    }
}
