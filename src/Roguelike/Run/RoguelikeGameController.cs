namespace Roguelike.Run;

/// <summary>Controls a run: its state, its hero and its result. Each scene has one.</summary>
public sealed partial class RoguelikeGameController : Component
{
    private const string BestWaveKey = "Roguelike.BestWave";

    /// <summary>Whether the title opens the home village at once after the scene has been loaded anew.</summary>
    private static bool homeOnLoad;

    /// <summary>Seconds of real time at which the present state began.</summary>
    private double stateChangedAt;

    private int networkWave;
    private (int Ulmars, int Thralls) networkKills;
    private float damageDealt;

    /// <summary>Raised when a run is ready to be shown, but not on a machine without a screen. The interface listens to it.</summary>
    public static event Action<RoguelikeGameController>? Shown;

    public event Action? OnGameOver;

    public event Action<RunState>? OnStateChanged;

    public event Action<PlayerController?>? OnHeroChanged;

    public PlayerController? Hero { get; set; }

    public WaveManager? Waves { get; set; }

    public RunState State { get; private set; }

    /// <summary>The damage that the player's hero has done. In a shared run it is the number in the party's table.</summary>
    public float DamageDealt => Hero != null && Hero.Get<CoopRunStats>() is { } report ? report.Damage : damageDealt;

    /// <summary>Seconds that the run has lasted, without pauses. A guest counts from his arrival, until the host tells the party's time.</summary>
    public double RunSeconds { get; private set; }

    public int WavesCleared { get; private set; }

    /// <summary>Whether no earlier run got so far.</summary>
    public bool IsNewBest { get; private set; }

    public bool IsGameOver => State == RunState.GameOver;

    public int UlmarsKilled => Math.Max(networkKills.Ulmars, Waves != null ? Waves.UlmarsKilled : 0);

    public int ThrallsKilled => Math.Max(networkKills.Thralls, Waves != null ? Waves.ThrallsKilled : 0);

    /// <summary>On a guest's machine: decides how much of what the host reports for this run counts.</summary>
    public GuestRewardLimits RewardLimits { get; } = new();

    public int BestWave => Preferences.GetInt(BestWaveKey, 0);

    public int CurrentWave => Math.Max(networkWave, Waves != null ? Waves.WaveNumber : 0);

    private static bool FreeCursor => DeveloperSettings.Cursor.Is("free");

    /// <summary>Ties the run to a hero: his death ends it, his damage is counted, and the camera follows him.</summary>
    public void BindHero(PlayerController? newHero)
    {
        if (Hero != null && Hero.Health != null)
        {
            Hero.Health.OnDeath -= HandleHeroDeath;
            Hero.OnRevived -= HandleHeroRevived;
        }
        Hero = newHero;
        if (Hero != null && Hero.Health != null)
        {
            Hero.Health.OnDeath += HandleHeroDeath;
            Hero.OnRevived += HandleHeroRevived;
        }
        if (Waves != null) Waves.Hero = Hero;
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null) camera.SetTarget(Hero);
        OnHeroChanged?.Invoke(Hero);
    }

    /// <summary>Begins a run from the title.</summary>
    public void StartRun()
    {
        if (State != RunState.Title) return;
        // A host who answers later mustn't pull the player out of his run.
        if (discovering) StopDiscovery();
        SetState(RunState.Playing);
        MetaProgress.GloryThisRun = MetaProgress.ValorThisRun = 0;
        if (Hero != null) Hero.SetClass(HeroClasses.Selected);
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (PvpMatch.Current != null)
        {
            PvpMatch.Current.Enlist(Hero, 0, PvpMatch.Picks);
            return;
        }
        var arenas = Find.First<ArenaMapDirector>();
        var forced = ArenaMapDirector.ForcedRunSeed;
        if (arenas != null && forced != int.MinValue && forced != ArenaMapDirector.RunSeed)
        {
            arenas.SetRunSeed(forced);
            arenas.BuildForWave(1, force: true);
        }
        BoonDraw.ResetRun(ArenaMapDirector.RunSeed);
        MetaProgress.ApplyRunStart(this);
        if (Waves != null) Waves.Begin();
    }

    public void Pause()
    {
        if (State != RunState.Playing) return;
        if (RoguelikeNetworkManager.IsRemoteClient)
            Log.Info($"[Roguelike] co-op pause: menu up, timeScale={Clock.Scale:0.##}");
        else
            PauseWorld(held: true);
        SetState(RunState.Paused);
    }

    public void Resume()
    {
        if (State != RunState.Paused) return;
        if (!RoguelikeNetworkManager.IsRemoteClient) PauseWorld(held: false);
        SetState(RunState.Playing);
    }

    /// <summary>Whether the present state began no longer ago than this.</summary>
    public bool IsNewerThan(float seconds) => Clock.RealNow - stateChangedAt <= seconds;

    /// <summary>Loads the scene anew. The earnings of a paused run are banked first.</summary>
    public void Restart()
    {
        if (State == RunState.Paused) BankStones();
        GameTime.Reset();
        RoguelikeNetworkManager.StopSession();
        Game.Load(Game.Scene.Name);
    }

    public void ReturnHome()
    {
        homeOnLoad = true;
        Restart();
    }

    public void OpenHome()
    {
        if (State == RunState.Title) SetState(RunState.Home);
    }

    public void CloseHome()
    {
        if (State == RunState.Home) SetState(RunState.Title);
    }

    /// <summary>Ends the run. Only the first call counts.</summary>
    public void TriggerGameOver()
    {
        if (IsGameOver) return;
        KeepRecord();
        SetState(RunState.GameOver);
        JuiceKit.StopWarBed();
        BankStones();
        OnGameOver?.Invoke();
        Vector3 result = new(UlmarsKilled, ThrallsKilled, (float)RunSeconds);
        CoopFx.Send(CoopFx.Kind.GameOver, result, PvpMatch.Active ? 1 : CurrentWave, reliable: true);
    }

    public void SetNetworkWave(int wave) => networkWave = wave;

    /// <summary>On a guest's machine: sets how many foes the party has slain, and how long its run has lasted.</summary>
    public void SetNetworkResult(int ulmars, int thralls, int seconds) => (networkKills, RunSeconds) = ((ulmars, thralls), seconds);

    protected override void OnStart()
    {
        // A player who closes the window during a run still gets its stones.
        Game.Quitting += BankStones;
        MeleeStrike.Hurt += TallyDamage;
        RenderBudget.Apply();
        if (Hero == null) Hero = Find.First<PlayerController>();
        if (Waves == null) Waves = Find.First<WaveManager>();
        if (Hero != null) BindHero(Hero);
        if (Waves != null) Waves.OnWaveCleared += _ => BankWave();
        // Without a screen there is nothing to show.
        if (Platform.Current.HasGraphics) Shown?.Invoke(this);
        Add<HeroGroundRing>();
        Add<LockOnRing>();
        Add<BowAimArc>();
        SetState(RunState.Title);
        if (newsOnLoad.Length > 0) Run(ShowNewsOnLoad());
        if (!homeOnLoad) return;
        homeOnLoad = false;
        OpenHome();
    }

    protected override void OnUpdate()
    {
        if (State == RunState.Playing) RunSeconds += Clock.Delta;
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= BankStones;
        MeleeStrike.Hurt -= TallyDamage;
    }

    private static bool AnyHeroAlive()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (!hero.IsDead) return true;
        return false;
    }

    private static void PauseWorld(bool held)
    {
        GameTime.Hold("pause", held);
        CoopFx.Send(CoopFx.Kind.HostPause, default, held ? 1 : 0, reliable: true);
    }

    private void SetState(RunState state)
    {
        State = state;
        stateChangedAt = Clock.RealNow;
        OnStateChanged?.Invoke(state);
        if (RoguelikeHarness.Active || PlayDevice.IsTouch || FreeCursor) return;
        Cursor.Locked = state == RunState.Playing;
        Cursor.Visible = state != RunState.Playing;
    }

    /// <summary>Keeps a wave that no earlier run has reached as the record.</summary>
    private void KeepRecord()
    {
        Preferences.Refresh();   // includes the record of other windows of the game
        var wave = RoguelikeNetworkManager.IsRemoteClient ? RewardLimits.BestWave(CurrentWave, BestWave) : CurrentWave;
        if (wave <= BestWave || BossTrial.Active || PvpMatch.Active) return;
        // A player who came late into a shared run has lived through fewer waves than it has reached.
        IsNewBest = wave == CurrentWave;
        Preferences.SetInt(BestWaveKey, wave);
        Preferences.Save();
    }

    private void HandleHeroDeath()
    {
        if (IsGameOver) return;
        if (PvpMatch.Active) NewsFeed.Tell("You have fallen", 2);
        else if (RoguelikeNetworkManager.IsNetworkActive && (RoguelikeNetworkManager.IsRemoteClient || AnyHeroAlive()))
        {
            NewsFeed.Tell("You have fallen — your kin fight on", 4);
            if (!RoguelikeNetworkManager.IsRemoteClient) Run(WatchForPartyWipe());
        }
        else TriggerGameOver();
    }

    /// <summary>
    /// Ends the run in the frame in which the last hero falls. The waves end then as well, so nothing would ever come for a player who
    /// joins a moment later.
    /// </summary>
    private IEnumerator<Wait> WatchForPartyWipe()
    {
        while (AnyHeroAlive()) yield return Wait.Frame;
        TriggerGameOver();
    }

    private void HandleHeroRevived()
    {
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null) camera.ReturnTo(Hero);
        NewsFeed.Tell("You rise again!", 2);
        Log.Info($"[Roguelike] camera back on own hero: {(Hero != null ? Hero.Name : "")}");
    }

    private void TallyDamage(CombatTargetComponent attacker, float damage)
    {
        if (Hero != null && attacker == Hero.Targetable) damageDealt += damage;
    }
}
