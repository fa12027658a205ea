namespace Roguelike.Run;

/// <summary>The fourteen deeds, and how they are earned.</summary>
public static class DeedCatalog
{
    public const string Untouched = "untouched", Hailstorm = "hailstorm", AbrekBane = "abrek_bane", ElderFeller = "elder_feller",
        BlindSide = "one_eyed", MapsEnd = "maps_end", ThreeUlmars = "three_ulmars", ThrallBreaker = "thrall_breaker",
        Dancer = "dancer", ThroughCrowd = "through_crowd", UlmarBane = "ulmar_bane", LoneWolf = "lone_wolf",
        BrothersHand = "brothers_hand", UnbrokenBand = "unbroken_band";

    public const float HailstormSeconds = 10;

    /// <summary>Number of feats for the deeds that must succeed within one run, which <see cref="DeedTracker"/> counts.</summary>
    internal const int UntouchedArenas = 8, HailstormKills = 20, DancerDodges = 12, CrowdHits = 8, UnbrokenArenas = 8;

    /// <summary>Number of times that a deed can be earned: once at each tier of difficulty.</summary>
    public static int Tiers => RunDifficulty.Max;

    public static IReadOnlyList<Deed> All { get; } =
    [
        new(Untouched, "Untouched", "Clear 8 arenas in a row without losing health", Need: UntouchedArenas, Base: 20, DeedScope.Run, DeedCredit.Hero),
        new(Hailstorm, "Hailstorm", "Slay 20 thralls within 10 seconds", HailstormKills, 10, DeedScope.Run, DeedCredit.Hero),
        new(AbrekBane, "Abrek's Bane", "Slay 5 abreks as they pounce on you", 5, 10, DeedScope.Life, DeedCredit.Hero),
        new(ElderFeller, "Elder-Feller", "Fell the Elder Warlord 10 times", 10, 20, DeedScope.Life, DeedCredit.Party),
        new(BlindSide, "Blind Side", "Fell a one-eyed Warlord", 1, 5, DeedScope.Life, DeedCredit.Party),
        new(MapsEnd, "Map's End", "Clear the sixteenth arena", 1, 10, DeedScope.Life, DeedCredit.Party),
        new(ThreeUlmars, "Three Ulmars Fallen", "Fell Pkharmat, Rozer Adodu and Sartal Sarmak", 3, 20, DeedScope.Life, DeedCredit.Party,
            Distinct: true),
        new(ThrallBreaker, "Thrall-Breaker", "Slay 500 thralls", 500, 5, DeedScope.Life, DeedCredit.Hero),
        new(Dancer, "Dancer", "12 perfect dodges in one arena", DancerDodges, 5, DeedScope.Run, DeedCredit.Hero),
        new(ThroughCrowd, "Through the Crowd", "Hit 8 foes with one heavy swing", CrowdHits, 10, DeedScope.Run, DeedCredit.Hero,
            Class: HeroClass.Swordsman),
        new(UlmarBane, "Ulmar Bane", "Slay 20 giants as a Bowman", 20, 5, DeedScope.Life, DeedCredit.Hero, Class: HeroClass.Bowman),
        new(LoneWolf, "Lone Wolf", "Fell a one-eyed Warlord with no kinsman in the run", 1, 10, DeedScope.Run, DeedCredit.Party),
        new(BrothersHand, "Brother's Hand", "Raise a fallen partner 5 times", 5, 5, DeedScope.Life, DeedCredit.Hero, Coop: true),
        new(UnbrokenBand, "Unbroken Band", "Clear 8 arenas in a row with no hero falling", UnbrokenArenas, 20, DeedScope.Run, DeedCredit.Party,
            Coop: true),
    ];

    public static Deed? ById(string? id) => All.FirstOrDefault(deed => deed.Id == id);

    /// <summary>Returns the valor for a tier, counted from 0.</summary>
    public static int Pay(Deed deed, int tier) => RunDifficulty.Valor(deed.Base, tier + 1);

    /// <summary>Returns the hardest of the tiers that were earned, or 0.</summary>
    public static int HighestLevel(int mask)
    {
        for (var level = Tiers; level > 0; level--)
            if ((mask & 1 << level - 1) != 0) return level;
        return 0;
    }

    /// <summary>Returns the number of different feats in a mask.</summary>
    public static int Bits(int mask) => BitOperations.PopCount((uint)mask);

    /// <summary>Returns how far a deed has come at the next tier.</summary>
    public static int Progress(MetaSave.DeedEntry? entry, Deed deed)
    {
        if (entry is null) return 0;
        var progress = entry.Progress[Math.Min(HighestLevel(entry.Tiers), Tiers - 1)];
        return Math.Min(deed.Distinct ? Bits(progress) : progress, deed.SaveNeed);
    }

    /// <summary>Credits a feat, and returns the deeds that are earned by it. A feat at a hard tier counts at every easier one as well.</summary>
    /// <param name="amount">Number of feats, or one bit for each if only different ones count.</param>
    public static List<EarnedDeed> Add(MetaSave? save, string id, int amount, int level)
    {
        List<EarnedDeed> earned = [];
        var deed = ById(id);
        if (save is null || amount <= 0 || deed is null) return earned;
        var entry = save.Deed(id, create: true)!;
        for (var tier = 0; tier < RunDifficulty.Clamp(level); tier++)
        {
            ref var progress = ref entry.Progress[tier];
            progress = deed.Distinct ? progress | amount : Math.Min(MetaSave.AddCapped(progress, amount), deed.SaveNeed);
            if ((deed.Distinct ? Bits(progress) : progress) < deed.SaveNeed || (entry.Tiers & 1 << tier) != 0) continue;
            entry.Tiers |= 1 << tier;
            var pay = Pay(deed, tier);
            save.Valor = MetaSave.AddCapped(save.Valor, pay);
            save.ValorEarned = MetaSave.AddCapped(save.ValorEarned, pay);
            earned.Add(new(deed, tier + 1, pay));
        }
        return earned;
    }

    /// <summary>Records a kill, and returns whether enough foes have fallen within the last seconds.</summary>
    public static bool WindowReached(Queue<double> kills, double now, int need, float seconds)
    {
        kills.Enqueue(now);
        while (kills.Peek() < now - seconds - .0001f) kills.Dequeue();
        return kills.Count >= need;
    }
}
