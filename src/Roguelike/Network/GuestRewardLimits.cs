namespace Roguelike.Network;

/// <summary>
/// Limits what a guest's village accepts from a host, whose word is the only proof: never more than the waves through which the guest
/// has lived could have given.
/// </summary>
public sealed class GuestRewardLimits
{
    /// <summary>Seconds that pass at least between the starts of two waves, however strong a party is.</summary>
    private const float MinWaveSeconds = 3;

    /// <summary>Most waves that may follow sooner. Several are reported at once after this machine stood still.</summary>
    private const int MaxEarlyWaves = 5;

    /// <summary>Stones that any wave may give, whatever foes come in it.</summary>
    private const int MinStonesPerWave = 500;

    /// <summary>Waves in a row that some deeds need.</summary>
    private const int Streak = 8;

    private const int FullParty = 4;

    /// <summary>Stones that the boon "Stone for the Tower" sends home for each body, once a hero has all of its stacks.</summary>
    private static readonly int TowerStones = BoonCatalog.ById("tower_stones")!.MaxStacks;

    private static readonly int MostGlory = UltimateBoss.All.Max(static boss => RunDifficulty.Glory(boss.Glory, RunDifficulty.Max));

    private readonly Dictionary<string, int> feats = [];
    private double begunAt = double.NegativeInfinity;
    private int wave, earlyWaves;
    private long stones = MinStonesPerWave;
    private bool gloryTaken;

    /// <summary>The limits of the run that is being played here; null outside of a run.</summary>
    public static GuestRewardLimits? Current => Find.First<RoguelikeGameController>() is { State: not (RunState.Title or RunState.Home) } game
        ? game.RewardLimits
        : null;

    /// <summary>Number of waves through which the guest has lived.</summary>
    public int WavesSurvived { get; private set; }

    /// <summary>Called when a guest comes back to a run, with the number of waves that he had fought in it before.</summary>
    public void Resume(int waves)
    {
        for (var i = 0; i < waves; i++) CountWave();
    }

    /// <summary>Called when the host says that a wave has begun. Throws if waves follow each other too fast.</summary>
    public void Begin(int number, double now)
    {
        wave = number;
        if (now - begunAt < MinWaveSeconds)
        {
            if (++earlyWaves > MaxEarlyWaves) throw new WireException("the host reports waves faster than they can be fought");
            return;
        }
        (begunAt, gloryTaken) = (now, false);
        CountWave();
        foreach (var id in feats.Keys)
            if (DeedCatalog.ById(id)!.Scope == DeedScope.Life) feats.Remove(id);
    }

    /// <summary>
    /// Returns the wave that counts for the guest's record if the run ends in the one reached. Each wave through which he has lived can
    /// raise the record by one.
    /// </summary>
    public int BestWave(int reached, int bestBefore) => Math.Min(reached, MetaSave.AddCapped(bestBefore, WavesSurvived));

    /// <summary>Returns how many of these stones count.</summary>
    public int Stones(int haul) => (int)Math.Min(haul, stones);

    /// <summary>Returns how much of this glory counts. Only the boss at the end of a map gives any, and only once.</summary>
    public int Glory(int amount)
    {
        if (gloryTaken || !WaveManager.IsMapEnd(wave)) return 0;
        gloryTaken = true;
        return Math.Clamp(amount, 0, MostGlory);
    }

    /// <summary>Returns how much of a deed the guest may be credited with.</summary>
    public int LimitDeed(string id, int amount)
    {
        if (DeedCatalog.ById(id) is not { } deed || amount <= 0) return 0;
        var doneBefore = feats.GetValueOrDefault(id);
        var credited = Math.Clamp(amount, 0, Math.Max(MaxDeedAmount(id) - doneBefore, 0));
        feats[id] = doneBefore + credited;
        // A deed of several different feats has a bit for each, and counts one at a time.
        return deed.Distinct && credited > 0 ? amount & -amount : credited;
    }

    /// <summary>
    /// Returns the most stones that a wave can give a full party: when only plain thralls come, and each is killed by a hero who sends
    /// the most stones home.
    /// </summary>
    private static int MaxStones(int wave)
    {
        var thralls = (int)SpawnDirector.Budget(wave, RunDifficulty.Max, camp: true, FullParty);
        return MetaCatalog.Haul(thralls, giants: 0, wavesCleared: 1, TowerStones * thralls);
    }

    private void CountWave()
    {
        WavesSurvived++;
        stones += Math.Max(MaxStones(WavesSurvived), MinStonesPerWave);
    }

    /// <summary>Returns the most that one wave can add to a deed of a lifetime, or a whole run to a deed of its own.</summary>
    private int MaxDeedAmount(string id) => id switch
    {
        DeedCatalog.ThrallBreaker => 250,
        DeedCatalog.UlmarBane => 15,
        DeedCatalog.BrothersHand => 5,
        DeedCatalog.Untouched or DeedCatalog.UnbrokenBand => WavesSurvived >= Streak ? 1 : 0,
        DeedCatalog.ElderFeller => WaveManager.IsMapEnd(wave) ? 3 : 0,
        DeedCatalog.MapsEnd or DeedCatalog.ThreeUlmars => WaveManager.IsMapEnd(wave) ? 1 : 0,
        DeedCatalog.BlindSide or DeedCatalog.LoneWolf => WaveManager.IsBossWave(wave) ? 1 : 0,
        _ => 1,
    };
}
