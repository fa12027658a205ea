namespace Roguelike.Network;

/// <summary>The rules that change when heroes fight each other. They keep no state.</summary>
public static class PvpRules
{
    public const int MaxPlayers = 4, MinPlayers = 2;

    /// <summary>Kills that win a match.</summary>
    public const int KillTarget = 10;

    /// <summary>Number that is added to the port of shared runs, which keeps matches apart from them.</summary>
    public const int PortOffset = 1;

    /// <summary>Seconds for which a hero who has risen again neither deals nor takes damage.</summary>
    public const float WardSeconds = 2;

    /// <summary>Seconds for which a hit counts towards a kill.</summary>
    public const float AssistSeconds = 5;

    public const float MatchSeconds = 360, RespawnSeconds = 4;

    /// <summary>Factor for healing by skills in a match.</summary>
    public const float HealScale = .5f;

    /// <summary>Degrees a second by which an arrow turns toward a hero. Toward foes it turns more, so only heroes can sidestep it.</summary>
    public const float ArrowTurnVersusHero = 15;

    /// <summary>Share of a hero's greatest health that he loses to lasting damage at most in a second.</summary>
    public const float DotCapShare = .04f;

    /// <summary>Metres within which a hidden rival can be glimpsed.</summary>
    public const float ShimmerRange = 3;

    public const string MapName = "arena_henge";

    /// <summary>Keeps these matches apart from shared runs when games search for each other.</summary>
    public const long HandshakeSalt = 0x6F72_7661_6E65_0001;

    /// <summary>Seconds after a push in which a hero isn't pushed again.</summary>
    private const float StaggerProtection = 1;

    /// <summary>Number of boons of each rarity that a fighter may bring.</summary>
    public static IReadOnlyList<int> Budget { get; } = [6, 4, 3, 2];

    /// <summary>Returns how many boons of each rarity there are.</summary>
    public static int[] Spent(IEnumerable<int> rarities)
    {
        var spent = new int[Budget.Count];
        foreach (var rarity in rarities) spent[Tier(rarity)]++;
        return spent;
    }

    public static bool WithinBudget(IEnumerable<int> rarities) => Spent(rarities).Zip(Budget).All(static tier => tier.First <= tier.Second);

    /// <summary>Returns which boons may stay: the first ones of each rarity.</summary>
    public static bool[] Fit(IEnumerable<int> rarities)
    {
        int[] budgetLeft = [.. Budget];
        return [.. rarities.Select(rarity => budgetLeft[Tier(rarity)]-- > 0)];
    }

    public static float ArrowTurnDegrees(bool targetIsHero, float normal) => targetIsHero ? ArrowTurnVersusHero : normal;

    public static bool TakesKnockback(double now, double lastKnockback) => now - lastKnockback >= StaggerProtection;

    /// <summary>Returns how much a lasting damage may do in a second, beside another one that the hero already suffers.</summary>
    public static float CapDot(float perSecond, float otherPerSecond, float maxHealth) =>
        Math.Clamp(perSecond, 0, MathF.Max(0, DotCapShare * maxHealth - MathF.Max(0, otherPerSecond)));

    /// <summary>Returns the seat that struck last, or -1 if that was too long ago.</summary>
    public static int Killer(IReadOnlyList<int> seats, IReadOnlyList<double> hitTimes, double now)
    {
        var lastHit = -1;
        for (var i = 0; i < seats.Count; i++)
            if (IsRecentHit(hitTimes[i], now) && (lastHit < 0 || hitTimes[i] >= hitTimes[lastHit])) lastHit = i;
        return lastHit < 0 ? -1 : seats[lastHit];
    }

    /// <summary>Returns all other seats that struck lately, each once.</summary>
    public static List<int> Assists(IReadOnlyList<int> seats, IReadOnlyList<double> hitTimes, double now, int killer) =>
        [.. seats.Where((seat, i) => IsRecentHit(hitTimes[i], now) && seat != killer && seat >= 0).Distinct()];

    /// <summary>Returns the index of the place whose nearest rival is farthest away over the ground; -1 if there is no place.</summary>
    public static int FarthestSpawn(IReadOnlyList<Vector3> places, IReadOnlyList<Vector3> rivals)
    {
        var (chosen, best) = (-1, -1f);
        for (var i = 0; i < places.Count; i++)
        {
            var nearest = float.PositiveInfinity;
            foreach (var rival in rivals) nearest = MathF.Min(nearest, Ground.DistanceSquared(places[i], rival));
            if (nearest > best) (chosen, best) = (i, nearest);
        }
        return chosen;
    }

    public static bool Over(int topKills, float elapsed, int killTarget, float matchSeconds) =>
        elapsed >= matchSeconds || topKills >= killTarget;

    /// <summary>
    /// Returns the index of the fighter with the most kills and, if they are equal, the fewest deaths; -1 if the leaders are level.
    /// </summary>
    public static int Winner(IReadOnlyList<int> kills, IReadOnlyList<int> deaths)
    {
        var (best, tie) = (-1, false);
        for (var i = 0; i < kills.Count; i++)
        {
            // More kills lead; between equals, the leader's deaths against this fighter's.
            var lead = best < 0 ? 1 : (kills[i], deaths[best]).CompareTo((kills[best], deaths[i]));
            if (lead > 0) (best, tie) = (i, false);
            else tie |= lead == 0;
        }
        return tie ? -1 : best;
    }

    public static bool ConcealedShown(float distance) => distance <= ShimmerRange;

    private static int Tier(int rarity) => Math.Clamp(rarity, 0, Budget.Count - 1);

    private static bool IsRecentHit(double hitTime, double now) => now - hitTime <= AssistSeconds;
}
