namespace Roguelike.Run;

/// <summary>Banks the stones that the run earns.</summary>
public sealed partial class RoguelikeGameController
{
    /// <summary>
    /// Preferences with the seed of the last run that was played as a guest, the stones that it has brought home so far, and the number
    /// of waves fought in it.
    /// </summary>
    private const string GuestRunKey = "Roguelike.GuestRun", GuestStonesKey = "Roguelike.GuestStones", GuestWavesKey = "Roguelike.GuestWaves";

    /// <summary>On a guest's machine: stones that the run has earned, as the host counts them; -1 before the first count.</summary>
    private int relayedHaul = -1;

    public event Action? OnStonesBanked;

    /// <summary>Stones that came home, or -1 until they did.</summary>
    public int StonesKept { get; private set; } = -1;

    /// <summary>Stones of this run that the storeroom has kept so far, wave by wave.</summary>
    public int StonesBanked { get; private set; }

    public int StonesHaul => RoguelikeNetworkManager.IsRemoteClient || relayedHaul >= 0 ? relayedHaul : MetaProgress.RunHaul(this);

    private bool EarnsStones => State is not (RunState.Title or RunState.Home) && !PvpMatch.Active;

    /// <summary>
    /// Called on a guest's machine with the run's haul so far, as the host counts it. A guest who leaves has banked it, and gets none
    /// of it twice when he returns.
    /// </summary>
    public void ReceiveStonesHaul(int haul)
    {
        // The haul only ever grows, and each time it is written to disk.
        if (!EarnsStones || RewardLimits.Stones(haul) <= relayedHaul) return;
        relayedHaul = RewardLimits.Stones(haul);
        if (StonesBanked == 0 && Preferences.GetInt(GuestRunKey, -1) == ArenaMapDirector.RunSeed) StonesBanked = Preferences.GetInt(GuestStonesKey);
        StonesBanked = MetaProgress.Bank(relayedHaul, StonesBanked);
        Preferences.SetInt(GuestRunKey, ArenaMapDirector.RunSeed);
        Preferences.SetInt(GuestStonesKey, StonesBanked);
        Preferences.SetInt(GuestWavesKey, RewardLimits.WavesSurvived);
        Preferences.Save();
        if (IsGameOver) BankStones();
    }

    /// <summary>
    /// Called on a guest's machine when he joins a run in which this wave has begun. If he left it earlier, his record counts the waves
    /// from before as well.
    /// </summary>
    public void ReturnToRun(int wave)
    {
        if (Preferences.GetInt(GuestRunKey, -1) == ArenaMapDirector.RunSeed)
            RewardLimits.Resume(Math.Min(Preferences.GetInt(GuestWavesKey), wave - 1));
    }

    private static void SendHaul(int haul)
    {
        foreach (var hero in SceneQuery.All<PlayerController>()) hero.RemotePlayer.OrNull()?.TargetStonesHaul(haul);
    }

    /// <summary>Banks the stones of a cleared wave at once, so that nothing that stops the machine later can take them away.</summary>
    private void BankWave()
    {
        WavesCleared++;
        if (!EarnsStones) return;
        StonesBanked = MetaProgress.Bank(StonesHaul, StonesBanked);
        SendHaul(StonesHaul);
    }

    private void BankStones()
    {
        if (StonesKept >= 0 || !EarnsStones) return;
        var haul = StonesHaul;
        // A guest waits for the host's count.
        if (haul < 0) return;
        if (!RoguelikeNetworkManager.IsRemoteClient)
            Log.Info(
                $"[Roguelike] stones haul: thralls {ThrallsKilled}, ulmars {UlmarsKilled}, waves cleared {WavesCleared} -> {haul}");
        StonesKept = MetaProgress.Bank(haul, StonesBanked);
        SendHaul(haul);
        OnStonesBanked?.Invoke();
    }
}
