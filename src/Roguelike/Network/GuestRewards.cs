namespace Roguelike.Network;

/// <summary>
/// What a guest's village takes from his host, whose word is all that there is for it: never more than the waves through which the
/// guest has lived could have given.
/// </summary>
public sealed class GuestRewards
{
    /// <summary>However strong a party is, no wave follows sooner on the last.</summary>
    private const float ShortestWave = 3;

    private const int MostStones = 500, MostKills = 250, MostFeats = 10;

    private static readonly int MostGlory = UltimateRoute.All.Max(static boss => RunDifficulty.Glory(boss.Glory, RunDifficulty.Max));

    private readonly Dictionary<string, int> feats = [];
    private float begunAt = float.NegativeInfinity;
    private int wave, lived;
    private bool gloryTaken;

    /// <summary>Those of the run that is being played here; outside of a run there are none.</summary>
    public static GuestRewards? Now => Find.First<RoguelikeGameController>() is { State: not (RunState.Title or RunState.Home) } game
        ? game.FromHost
        : null;

    /// <summary>The host says that a wave has begun.</summary>
    public void Begin(int number, float now)
    {
        if (now - begunAt < ShortestWave) return;
        (begunAt, wave, gloryTaken) = (now, number, false);
        lived++;
        feats.Clear();
    }

    /// <summary>The wave that counts for his record when the run ends in that one.</summary>
    public int BestWave(int reached, int before) => Math.Min(reached, MetaSave.Sum(before, lived));

    public int Stones(int haul) => Math.Min(haul, MostStones * (lived + 1));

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
        // Of different feats each is told by itself.
        if (deed.Distinct) return amount & -amount;
        var done = feats.GetValueOrDefault(id);
        var credited = Math.Min(amount, (id is DeedCatalog.ThrallBreaker ? MostKills : MostFeats) - done);
        feats[id] = done + credited;
        return credited;
    }
}
