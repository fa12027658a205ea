namespace Roguelike.Boons;

/// <summary>
/// Draws the boons that a chest offers. They are of different kinds, and a rare one comes at the latest after a few chests without.
/// </summary>
public static class BoonDraw
{
    /// <summary>Number of chests without a rare boon after which the next one has to offer one.</summary>
    private const int DryStreakFloor = 3;

    /// <summary>Factor for the chances of boons against fire while the party follows the road to the boss of fire.</summary>
    private const float FireTrailWeight = 3;

    private static Random rng = new();
    private static int chestsSinceRare;
    private static bool bumpNextOffer;

    public static void ResetRun(int seed)
    {
        chestsSinceRare = 0;
        bumpNextOffer = false;
        rng = new(seed);
    }

    /// <summary>Has the next offer drawn as if every boon were one rarity more common; common boons are left out.</summary>
    public static void BumpNextOffer() => bumpNextOffer = true;

    /// <summary>Returns up to this many different boons, all of which the hero can take.</summary>
    /// <param name="golden">Whether to offer only the rarest boons that are left.</param>
    /// <param name="rareFloor">Whether to offer only boons that are rare or better, if there are enough of them.</param>
    public static List<BoonDefinition> Draw(PlayerController? hero, int count, bool golden, bool rareFloor)
    {
        var onFireTrail = UltimateRoute.OnLiveTrail(ArenaMapDirector.RunSeed, RouteTrail.Visited);
        if (onFireTrail) Log.Info($"[Roguelike] ember trail live: fire wards drawn x{FireTrailWeight:0}");
        var bumped = bumpNextOffer;
        bumpNextOffer = false;
        if (bumped) Log.Info("[Roguelike] ulmar camp chest: offer drawn one rarity tier up");
        List<Row> pool = [];
        if (hero != null)
            foreach (var boon in BoonCatalog.All)
                if (boon.IsAvailable(hero)) pool.Add(new(boon, Weight(boon, hero, bumped, onFireTrail)));
        if (rareFloor && pool.Count(static row => row.IsRare) >= count)
        {
            pool.RemoveAll(static row => !row.IsRare);
            Log.Info($"[Roguelike] pick of the hoard: {pool.Count} Rare-or-better cards to draw from");
        }
        List<BoonDefinition> picks = [];
        if (golden)
        {
            while (picks.Count < count && pool.Count > 0) picks.Add(TakeBest(pool));
            Log.Info($"[Roguelike] golden hoard offer: {string.Join(" | ", picks.Select(static boon => $"{boon.Rarity} {boon.Id}"))}");
        }
        else
        {
            while (picks.Count < count && pool.Count > 0) picks.Add(TakeNewKind(pool, picks));
            ApplyRarityFloor(picks, pool, hero);
            ApplyOffensePity(picks, pool);
        }
        chestsSinceRare = picks.Exists(static boon => boon.Rarity >= BoonRarity.Rare) ? 0 : chestsSinceRare + 1;
        return picks;
    }

    /// <summary>Returns a boon's chance to be drawn, relative to the others. Each copy that the hero has lowers it.</summary>
    private static float Weight(BoonDefinition boon, BoonContext hero, bool bumped, bool onFireTrail)
    {
        float weight = !bumped ? RarityInfo.Of(boon.Rarity).Weight
            : boon.Rarity == BoonRarity.Common ? 0
            : RarityInfo.Of(boon.Rarity - 1).Weight;
        return weight / (2 * hero.StacksOf(boon.Id) + 1) * (onFireTrail && boon.Tags.HasFlag(BoonTag.Fire) ? FireTrailWeight : 1);
    }

    /// <summary>Draws a row at random, each with the chance that its weight gives it.</summary>
    private static Row Pick(IReadOnlyList<Row> rows)
    {
        var remaining = rows.Sum(static row => row.Weight) * (float)rng.NextDouble();
        foreach (var row in rows)
        {
            remaining -= row.Weight;
            if (remaining <= 0) return row;
        }
        return rows[^1];
    }

    private static BoonDefinition Take(List<Row> pool, Row row)
    {
        pool.Remove(row);
        return row.Boon;
    }

    /// <summary>Takes a boon of the highest rarity that is left.</summary>
    private static BoonDefinition TakeBest(List<Row> pool)
    {
        var highest = pool.Max(static row => row.Boon.Rarity);
        // Boons without any chance can be drawn here as well, since nothing better may be left.
        var candidates = pool.Where(row => row.Boon.Rarity == highest).Select(static row => row with { Weight = MathF.Max(row.Weight, .001f) });
        var chosen = Pick([.. candidates]);
        return Take(pool, pool.Find(row => row.Boon == chosen.Boon));
    }

    /// <summary>Takes a boon of a kind that isn't among the picks yet, if there is any.</summary>
    private static BoonDefinition TakeNewKind(List<Row> pool, List<BoonDefinition> picks)
    {
        var otherKinds = pool.FindAll(row => !picks.Exists(pick => pick.Kind == row.Boon.Kind));
        return Take(pool, Pick(otherKinds.Count > 0 ? otherKinds : pool));
    }

    /// <summary>Returns the rarity that at least one boon of the offer must reach, with the reason for the log, or null.</summary>
    private static (BoonRarity Floor, string Cause)? OwedFloor(PlayerController? hero)
    {
        var isOverdue = chestsSinceRare >= DryStreakFloor;
        var council = hero != null ? hero.Get<MekhkKhelSkill>() : null;
        if (council == null) return isOverdue ? (BoonRarity.Rare, "dry streak") : null;
        return (council.GuaranteedFloor, isOverdue && council.GuaranteedFloor == BoonRarity.Rare ? "dry streak" : "council");
    }

    /// <summary>Replaces the least rare pick if the offer owes a rarer boon than it has. Without a boon that rare, any rare one will do.</summary>
    private static void ApplyRarityFloor(List<BoonDefinition> picks, List<Row> pool, PlayerController? hero)
    {
        if (picks.Count == 0 || OwedFloor(hero) is not { } owed || picks.Exists(boon => boon.Rarity >= owed.Floor)) return;
        var candidates = pool.FindAll(row => row.Boon.Rarity >= owed.Floor);
        if (candidates.Count == 0) candidates = pool.FindAll(static row => row.IsRare);
        if (candidates.Count == 0) return;
        picks[IndexOfLeastRare(picks)] = Take(pool, Pick(candidates));
        Log.Info($"[Roguelike] boon rarity floor applied ({owed.Floor}, {owed.Cause})");
    }

    /// <summary>Replaces the least rare pick by an offensive boon if there is none among them.</summary>
    private static void ApplyOffensePity(List<BoonDefinition> picks, List<Row> pool)
    {
        var offensive = pool.FindAll(static row => row.Boon.IsOffensive);
        if (picks.Count == 0 || picks.Exists(static boon => boon.IsOffensive) || offensive.Count == 0) return;
        picks[IndexOfLeastRare(picks)] = offensive[rng.Next(offensive.Count)].Boon;
        Log.Info(LogMarkers.BoonPity);
    }

    private static int IndexOfLeastRare(List<BoonDefinition> picks) => picks.IndexOf(picks.MinBy(static boon => boon.Rarity)!);

    private readonly record struct Row(BoonDefinition Boon, float Weight)
    {
        public bool IsRare => Boon.Rarity >= BoonRarity.Rare;
    }
}
