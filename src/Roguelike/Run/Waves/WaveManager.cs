namespace Roguelike.Run;

/// <summary>
/// Paces a run. It builds the arena, sends the wave and waits for its end, opens the hoard and leads on to the next arena, until every
/// hero has fallen. It runs only on the host, or for a player alone.
/// </summary>
public sealed partial class WaveManager : Component
{
    /// <summary>Number of waves from one boss to the next, and from one map's end to the next.</summary>
    internal const int BossEvery = 8, MapLength = 16;

    private readonly List<Foe> alive = [];
    private int pendingThralls, pendingSlingers, pendingGiants, sentPending = -1;
    private double lastReinforcedAt;
    private bool campAhead, running;
    private RewardChest? lastChest;
    private ArenaMapDirector? mapDirector;

    /// <summary>Raised with the number of the wave and the number of giants that open it.</summary>
    public event Action<int, int>? OnWaveStarted;

    public event Action<int>? OnWaveCleared;

    public event Action<UlmarGiant>? OnGiantFell;

    public event Action<string>? OnRewardGranted;

    public event Action<Vector3>? OnChestUnsealed;

    public event Action<int>? OnCountdownTick;

    /// <summary>On a guest's machine: number of foes that the host has yet to send.</summary>
    public static int RemotePendingFoes { get; set; }

    /// <summary>Whether an earlier mix of foes is used, to try it out.</summary>
    public static bool OldEnemyMix { get; set; }

    /// <summary>Affix that the first giant of each wave gets, to try it out.</summary>
    public static UlmarAffix? ForcedAffix { get; set; }

    /// <summary>Kind that every thrall has, to try it out.</summary>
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

    /// <summary>Number of foes on the field and still to come. The wave is over when none is left, not even a body on the ground.</summary>
    public int AliveCount => alive.Count + PendingCount;

    /// <summary>Number of foes who are still to be beaten, without those who have fallen.</summary>
    public int UnbeatenCount
    {
        get
        {
            var count = PendingCount;
            foreach (var foe in alive)
                if (foe != null && !foe.IsDead) count++;
            return count;
        }
    }

    /// <summary>Number of this wave's foes who haven't come yet.</summary>
    public int PendingCount => pendingThralls + pendingSlingers + pendingGiants;

    public static bool IsBossWave(int wave) => wave > 0 && wave % BossEvery == 0;

    public static bool IsMapEnd(int wave) => wave > 0 && wave % MapLength == 0;

    public static bool AllHeroesDead()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (!hero.IsDead) return false;
        return true;
    }

    /// <summary>Returns the number of living heroes, by which a wave is measured. A lone player always counts as one.</summary>
    public static int LivingHeroes()
    {
        if (RoguelikeNetworkManager.Host is null) return 1;
        var living = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (!hero.IsDead) living++;
        return Math.Max(living, 1);
    }

    /// <summary>Starts the waves. Only the first call in a scene counts.</summary>
    public void Begin()
    {
        if (running) return;
        running = true;
        RunDifficulty.Current = RunDifficulty.Selected;
        Log.Info($"[Roguelike] difficulty: {RunDifficulty.Describe(RunDifficulty.Current)}");
        mapDirector = Find.First<ArenaMapDirector>();
        Run(WaveLoop());
    }

    /// <summary>Called when a foe has changed sides, so that he neither keeps the wave going nor counts as slain.</summary>
    public void Conscript(Foe? foe)
    {
        if (foe == null) return;
        foe.OnDied -= HandleDeath;
        alive.Remove(foe);
    }

    /// <summary>Adds a foe to the wave, which isn't over before he has fallen.</summary>
    internal void Enlist(Foe foe)
    {
        foe.OnDied += HandleDeath;
        alive.Add(foe);
    }

    /// <summary>
    /// Tells guests how many foes are still to come, whenever that has changed. Their machines add these to the foes that they see.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (sentPending == PendingCount) return;
        sentPending = PendingCount;
        CoopFx.Send(CoopFx.Kind.Reinforcements, default, sentPending, reliable: true);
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

    /// <summary>Forgets foes who have left the scene without dying, since they would keep the wave going for ever.</summary>
    private void RemoveVanished() => alive.RemoveAll(static foe => foe == null);
}
