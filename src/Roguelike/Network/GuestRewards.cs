namespace Roguelike.Network;

/// <summary>
/// What a guest's village takes from his host, whose word is all that there is for it: never more than the waves through which the
/// guest has lived could have given.
/// </summary>
public sealed class GuestRewards
{
    /// <summary>However strong a party is, no wave follows sooner on the last.</summary>
    private const float ShortestWave = 3;

    /// <summary>Some waves arrive at once when this machine stood still.</summary>
    private const int MostHurried = 5;

    /// <summary>Stones that every wave may give, whatever comes in it.</summary>
    private const int SomeStones = 500;

    private const int Streak = 8, FullParty = 4;

    /// <summary>Stones that the boon "Stone for the Tower" sends home for each body, once a hero has all of its stacks.</summary>
    private static readonly int TowerStones = BoonCatalog.ById("tower_stones")!.MaxStacks;

    private static readonly int MostGlory = UltimateBoss.All.Max(static boss => RunDifficulty.Glory(boss.Glory, RunDifficulty.Max));

    private readonly Dictionary<string, int> feats = [];
    private double begunAt = double.NegativeInfinity;
    private int wave, lived, hurried;
    private long stones = SomeStones;
    private bool gloryTaken;

    /// <summary>Those of the run that is being played here; outside of a run there are none.</summary>
    public static GuestRewards? Now => Find.First<RoguelikeGameController>() is { State: not (RunState.Title or RunState.Home) } game
        ? game.FromHost
        : null;

    /// <summary>The host says that a wave has begun.</summary>
    public void Begin(int number, double now)
    {
        wave = number;
        if (now - begunAt < ShortestWave)
        {
            if (++hurried > MostHurried) throw new WireException("no waves follow each other so fast");
            return;
        }
        (begunAt, gloryTaken) = (now, false);
        lived++;
        stones += Math.Max(MostStones(lived), SomeStones);
        foreach (var id in feats.Keys)
            if (DeedCatalog.ById(id)!.Scope == DeedScope.Life) feats.Remove(id);
    }

    /// <summary>The wave that counts for his record when the run ends in that one.</summary>
    public int BestWave(int reached, int before) => Math.Min(reached, MetaSave.Sum(before, lived));

    public int Stones(int haul) => (int)Math.Min(haul, stones);

    /// <summary>A boss gives it once, at the end of a map.</summary>
    public int Glory(int amount)
    {
        if (gloryTaken || !WaveManager.IsMapEnd(wave)) return 0;
        gloryTaken = true;
        return Math.Clamp(amount, 0, MostGlory);
    }

    /// <summary>How much of a deed he may write down.</summary>
    public int Feat(string id, int amount)
    {
        if (DeedCatalog.ById(id) is not { } deed || amount <= 0) return 0;
        var done = feats.GetValueOrDefault(id);
        var credited = Math.Clamp(amount, 0, MostOf(id) - done);
        feats[id] = done + credited;
        // Of different feats each is told by itself.
        return deed.Distinct && credited > 0 ? amount & -amount : credited;
    }

    /// <summary>
    /// Stones that a wave gives a full party at most: when only plain thralls come, and each falls to a hero who sends the most stones home.
    /// </summary>
    private static int MostStones(int wave)
    {
        var thralls = (int)SpawnDirector.Budget(wave, RunDifficulty.Max, camp: true, FullParty);
        return MetaCatalog.Haul(thralls, giants: 0, wavesCleared: 1, TowerStones * thralls);
    }

    /// <summary>What one wave can add to a deed of a lifetime, and a run to one of its own.</summary>
    private int MostOf(string id) => id switch
    {
        DeedCatalog.ThrallBreaker => 250,
        DeedCatalog.UlmarBane => 15,
        DeedCatalog.BrothersHand => 5,
        DeedCatalog.Untouched or DeedCatalog.UnbrokenBand => lived >= Streak ? 1 : 0,
        DeedCatalog.ElderFeller => WaveManager.IsMapEnd(wave) ? 3 : 0,
        DeedCatalog.MapsEnd or DeedCatalog.ThreeUlmars => WaveManager.IsMapEnd(wave) ? 1 : 0,
        DeedCatalog.BlindSide or DeedCatalog.LoneWolf => WaveManager.IsBossWave(wave) ? 1 : 0,
        _ => 1,
    };
}
