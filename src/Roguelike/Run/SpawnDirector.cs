namespace Roguelike.Run;

/// <summary>Composes a wave: spends a budget on foes, drawn by weight, and splits them into surges.</summary>
public static class SpawnDirector
{
    private const float CampBonus = 1.2f;
    private const int GiantCap = 4;

    private static readonly Card[] Cards =
    [
        new(1, 1, Category.Basic, 6, 6, "thrall"),
        new(2, 5, Category.Basic, 1, 3, "chain-bound"),
        new(2, 3, Category.Basic, 1, 3, "shield"),
        new(3, 3, Category.Basic, 1, 3, "slinger"),
        new(4, 4, Category.Basic, 1, 3, "pyro"),
        new(5, 3, Category.Elite, 1, 2, "blood-sworn"),
        new(2, 4, Category.Basic, .5f, 3, "drummer"),
        new(20, 7, Category.Special, 1, 1, "abrek"),
        new(15, 1, Category.Champion, 3, 1, ""),
        new(22.5f, 2, Category.Champion, 1.5f, 1, ""),
        new(37.5f, 5, Category.Champion, 1, 1, ""),
    ];

    private static readonly float[] ChampionWeights = [.45f, .35f, 1, 1];

    public enum Unit
    {
        Thrall, ChainBound, Shield, Slinger, Pyromaniac, BloodSworn, Drummer, Abrek, Giant, EliteGiant, DualGiant,
    }

    public enum Category
    {
        Basic, Elite, Champion, Special,
    }

    public static float Cost(Unit unit) => Cards[(int)unit].Cost;

    public static int UnlockWave(Unit unit) => Cards[(int)unit].Unlock;

    public static bool IsGiant(Unit unit) => unit >= Unit.Giant;

    public static bool IsMelee(Unit unit) => unit < Unit.Abrek && unit != Unit.Slinger;

    public static float Budget(int wave, int level, bool camp, int heroes) =>
        (camp ? CampBonus : 1) * WaveManager.PartyPackScale(heroes) * WaveManager.Tuned(Levers.DirectorBudget, 30)
        * RunDifficulty.Start(level)
        * (WaveManager.Tuned(Levers.DirectorGrowth, .82f) * RunDifficulty.Growth(level) * (wave - 1) + 1);

    /// <summary>The foes of a wave in the order they were drawn.</summary>
    public static List<Unit> Muster(int wave, int level, Random rng, bool camp, int heroes, int packSize, out float budget)
    {
        budget = Budget(wave, level, camp, heroes);
        Purse purse = new(budget, wave, packSize);
        if (camp) purse.Take(Unit.EliteGiant);
        Span<float> categories = stackalloc float[4], units = stackalloc float[Cards.Length];
        while (true)
        {
            for (var i = 0; i < categories.Length; i++)
                categories[i] = purse.AnyOpen((Category)i) ? WeightOf((Category)i, level) : 0;
            var category = Draw(categories, rng);
            if (category < 0) return purse.Picks;
            for (var i = 0; i < units.Length; i++)
                units[i] = Cards[i].Category == (Category)category && purse.IsOpen((Unit)i) ? Cards[i].Weight : 0;
            var unit = (Unit)Draw(units, rng);
            for (var i = 0; i < Cards[(int)unit].Group && purse.IsOpen(unit); i++) purse.Take(unit);
        }
    }

    /// <summary>A weighted index, or -1 when nothing weighs anything. Takes one number from the stream.</summary>
    public static int Draw(ReadOnlySpan<float> weights, Random rng)
    {
        var sum = 0f;
        foreach (var weight in weights) sum += weight;
        if (sum <= 0) return -1;
        var at = sum * (float)rng.NextDouble();
        var last = -1;
        for (var i = 0; i < weights.Length; i++)
        {
            if (weights[i] <= 0) continue;
            if (at < weights[i]) return i;
            at -= weights[i];
            last = i;
        }
        return last;
    }

    /// <summary>
    /// Splits a wave so that later surges are larger, giants are spread out and no surge has more melee foes than the cap.
    /// </summary>
    public static List<List<Unit>> Surges(IReadOnlyList<Unit> muster, int cap)
    {
        List<Unit> giants = [.. muster.Where(IsGiant)], rest = [.. muster.Where(static unit => unit < Unit.Abrek)];
        cap = Math.Max(cap, 1);
        var count = rest.Count >= 9 ? Math.Max((int)MathF.Ceiling(rest.Count(IsMelee) / (float)cap), 3) : 1;
        while (true)
        {
            var surges = Split(giants, rest, count);
            if (count >= rest.Count || surges.TrueForAll(surge => surge.Count(IsMelee) <= cap)) return surges;
            count++;
        }
    }

    /// <summary>One line for the log.</summary>
    public static string Describe(IReadOnlyCollection<Unit> picks)
    {
        var parts = picks.Where(static unit => !IsGiant(unit)).GroupBy(static unit => unit).OrderBy(static kind => kind.Key)
            .Select(static kind => $"{kind.Count()} {Cards[(int)kind.Key].Name}").ToList();
        int giants = picks.Count(IsGiant), elite = picks.Count(static unit => unit > Unit.Giant);
        if (giants > 0) parts.Add($"{giants} giant" + (elite > 0 ? $" ({elite} elite)" : ""));
        return string.Join(", ", parts);
    }

    private static float WeightOf(Category category, int level) => category switch
    {
        Category.Basic => 1,
        Category.Elite => .15f,
        Category.Champion => ChampionWeights[RunDifficulty.Clamp(level) - 1],
        _ => .07f,
    };

    private static List<List<Unit>> Split(List<Unit> giants, List<Unit> rest, int count)
    {
        List<List<Unit>> surges = [.. Enumerable.Range(0, count).Select(static _ => new List<Unit>())];
        for (var i = 0; i < giants.Count; i++)
            surges[i == 0 ? 0 : (int)MathF.Round(i * (count - 1f) / (giants.Count - 1))].Add(giants[i]);
        var ends = new float[count];
        var total = 0f;
        for (var i = 0; i < count; i++) ends[i] = total += count == 1 ? 1 : .8f + .5f * i / (count - 1);
        for (var i = 0; i < rest.Count; i++)
        {
            var place = (i + .5f) / rest.Count * total;
            var surge = 0;
            while (surge < count - 1 && place >= ends[surge]) surge++;
            surges[surge].Add(rest[i]);
        }
        return surges;
    }

    private readonly record struct Card(float Cost, int Unlock, Category Category, float Weight, int Group, string Name);

    /// <summary>What is left to spend, and what it may still be spent on.</summary>
    private sealed class Purse(float budget, int wave, int packSize)
    {
        private float left = budget;

        public List<Unit> Picks { get; } = [];

        public void Take(Unit unit)
        {
            Picks.Add(unit);
            left -= Cost(unit);
        }

        public bool AnyOpen(Category category)
        {
            for (var i = 0; i < Cards.Length; i++)
                if (Cards[i].Category == category && IsOpen((Unit)i)) return true;
            return false;
        }

        public bool IsOpen(Unit unit)
        {
            // A giant must leave something over, so that it never comes quite alone.
            if (wave < UnlockWave(unit) || left < Cost(unit) + (IsGiant(unit) ? 1 : 0)) return false;
            return unit switch
            {
                >= Unit.Giant => Picks.Count(IsGiant) < GiantCap,
                Unit.Drummer => Picks.Count(static pick => pick == Unit.Drummer) < Picks.Count(IsMelee) / Math.Max(packSize, 1) + 1,
                Unit.Abrek => !Picks.Contains(Unit.Abrek),
                _ => true,
            };
        }
    }
}
