namespace Roguelike.Run;

/// <summary>
/// Paces a run. It builds the arena, calls the wave, counts it out, opens the hoard and leads on to the next, until every
/// hero has fallen. Only the host and a lone player run it.
/// </summary>
public sealed partial class WaveManager : Component
{
    private const int BossEvery = 8, MapLength = 16;

    private readonly List<Foe> alive = [];
    private int pendingThralls, pendingSlingers, pendingGiants, toldPending = -1;
    private double lastReinforcedAt;
    private bool campAhead, running;
    private RewardChest? lastChest;
    private ArenaMapDirector? mapDirector;

    /// <summary>The wave and how many giants open it.</summary>
    public event Action<int, int>? OnWaveStarted;

    public event Action<int>? OnWaveCleared;

    public event Action<UlmarGiant>? OnGiantFell;

    public event Action<string>? OnRewardGranted;

    public event Action<Vector3>? OnChestUnsealed;

    public event Action<int>? OnCountdownTick;

    /// <summary>On a client: how many foes the host still has in store.</summary>
    public static int RemotePendingFoes { get; set; }

    /// <summary>Tries an earlier mix of foes.</summary>
    public static bool OldEnemyMix { get; set; }

    /// <summary>An affix that the first giant of each wave gets, for trying it out.</summary>
    public static UlmarAffix? ForcedAffix { get; set; }

    /// <summary>What every thrall wears, for trying it out.</summary>
    public static FoeKind? ForcedThrallVariant { get; set; }

    public Template? AllyTemplate { get; set; }

    public Template? ChestTemplate { get; set; }

    public Transform? ArenaCenter { get; set; }

    public PlayerController? Hero { get; set; }

    public float SpawnRadius { get; set; } = 20;

    public float InterWaveDelay { get; set; } = 3;

    public float BaseUlmarHealth { get; set; } = 280;

    public float BaseUlmarDamage { get; set; } = 22;

    public float BaseUlmarSpeed { get; set; } = 2.4f;

    public float HealthGrowthPerWave { get; set; } = .18f;

    public float DamageGrowthPerWave { get; set; } = .12f;

    public float WaveClearHealFraction { get; set; } = .2f;

    public int WaveNumber { get; private set; }

    public int UlmarsKilled { get; private set; }

    public int ThrallsKilled { get; private set; }

    public int TotalKilled => UlmarsKilled + ThrallsKilled;

    /// <summary>Foes on the field and foes still to come; the wave is over when none is left.</summary>
    public int AliveCount => alive.Count + PendingCount;

    /// <summary>Foes of this wave who haven't come yet.</summary>
    public int PendingCount => pendingThralls + pendingSlingers + pendingGiants;

    public static bool IsBossWave(int wave) => wave > 0 && wave % BossEvery == 0;

    public static bool IsMapEnd(int wave) => wave > 0 && wave % MapLength == 0;

    public static bool AllHeroesDead()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (!hero.IsDead) return false;
        return true;
    }

    /// <summary>How many fight, by which a wave is measured; a lone player always counts as one.</summary>
    public static int LivingHeroes()
    {
        if (RoguelikeNetworkManager.Host is null) return 1;
        var living = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (!hero.IsDead) living++;
        return Math.Max(living, 1);
    }

    /// <summary>Starts the waves, once to a scene.</summary>
    public void Begin()
    {
        if (running) return;
        running = true;
        RunDifficulty.Current = RunDifficulty.Selected;
        Log.Info($"[Roguelike] difficulty: {RunDifficulty.Describe(RunDifficulty.Current)}");
        mapDirector = Find.First<ArenaMapDirector>();
        Run(WaveLoop());
    }

    /// <summary>He has changed sides: he neither holds the wave open nor counts as slain.</summary>
    public void Conscript(Foe? foe)
    {
        if (foe == null) return;
        foe.OnDied -= HandleDeath;
        alive.Remove(foe);
    }

    /// <summary>The wave isn't over before this one has fallen.</summary>
    internal void Enlist(Foe foe)
    {
        foe.OnDied += HandleDeath;
        alive.Add(foe);
    }

    /// <summary>Tells guests how many foes are still to come, whenever that has changed: they add these to the foes that they see.</summary>
    protected override void OnLateUpdate()
    {
        if (toldPending == PendingCount) return;
        toldPending = PendingCount;
        CoopFx.Send(CoopFx.Kind.Reinforcements, default, toldPending, reliable: true);
    }

    private void HandleDeath(Foe foe)
    {
        alive.Remove(foe);
        if (foe is not UlmarGiant giant)
        {
            ThrallsKilled++;
            return;
        }
        UlmarsKilled++;
        OnGiantFell?.Invoke(giant);
    }

    /// <summary>Whoever left the scene without dying must not hold the wave open for ever.</summary>
    private void ForgetVanished() => alive.RemoveAll(static foe => foe == null);
}
