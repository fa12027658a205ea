namespace Roguelike.Run;

/// <summary>
/// Practice against one great boss: straight to the end of a map, with a loadout of boons and a village of the player's choice.
/// Nothing is won or lost for good.
/// </summary>
public sealed partial class BossTrial : Component
{
    private const int MapEnd = WaveManager.MapLength;

    /// <summary>Seconds from the boss's death until the result is shown, in which he can be seen falling.</summary>
    private const float FallSeconds = 3;

    private RoguelikeGameController game = null!;
    private int boss, aul;
    private string buffs = "none";
    private string? previousWave;
    private UltimateBoss? previousForced;
    private bool previousRoutes, ended;
    private HealthComponent? bossHealth;
    private double fightStart = -1;

    public static BossTrial? Current { get; private set; }

    public static bool Active => Current != null;

    /// <summary>Whether the boss fell.</summary>
    public bool Won { get; private set; }

    private static string Difficulty => RunDifficulty.MetalName(RunDifficulty.Current).ToLowerInvariant();

    private string Trial => $"boss={BossIds[boss]} class={HeroClasses.Selected} buffs={buffs} aul={AulIds[aul]} difficulty={Difficulty}";

    /// <summary>Begins a trial, from the title only. The chosen village replaces the player's own until the trial is over.</summary>
    public static void Begin(RoguelikeGameController? game, int boss, IReadOnlyDictionary<string, int> picks, int aul)
    {
        // A player who has asked to join a party must come to it with his own village.
        if (game == null || game.State != RunState.Title || Active || RoguelikeNetworkManager.IsNetworkActive) return;
        var trial = Current = game.Add<BossTrial>();
        List<string> added = [];
        var plan = Plan(picks, added);
        (trial.game, trial.boss, trial.aul) = (game, boss, aul);
        trial.buffs = Describe(plan.CountBy(static boon => boon.Id).ToDictionary());
        trial.StartAtMapEnd();
        MetaSave.Borrow(AulPreset(aul));
        game.OnGameOver += trial.HandleGameOver;
        if (game.Waves != null) game.Waves.OnWaveStarted += trial.HandleWaveStarted;
        game.StartRun();
        List<string?> unavailable = [];
        var granted = RewardPool.GrantInOrder(game.Hero, plan, unavailable);
        Log.Info(
            $"{LogMarkers.Trial} start {trial.Trial}: granted [{string.Join(',', granted)}]"
            + (added.Count > 0 ? $" auto-added [{string.Join(',', added)}]" : "")
            + (unavailable.Count > 0 ? $" unavailable [{string.Join(',', unavailable)}]" : "")
            + $"; aul {MetaSave.Current.Describe()}");
    }

    protected override void OnDestroy()
    {
        if (!ReferenceEquals(Current, this)) return;
        Current = null;
        MetaSave.Restore();
        DeveloperSettings.Wave.Set(previousWave);
        (UltimateRoute.Forced, UltimateRoute.Enabled) = (previousForced, previousRoutes);
        if (game != null && game.Waves != null) game.Waves.OnWaveStarted -= HandleWaveStarted;
    }

    /// <summary>Lets the run begin at the map's end, where the chosen boss waits.</summary>
    private void StartAtMapEnd()
    {
        (previousWave, previousForced, previousRoutes) = (DeveloperSettings.Wave.Text, UltimateRoute.Forced, UltimateRoute.Enabled);
        DeveloperSettings.Wave.Set($"{MapEnd}");
        UltimateRoute.Forced = UltimateBoss.ById(BossIds[boss]);
        if (boss == 0) UltimateRoute.Enabled = false;
    }

    private void HandleWaveStarted(int wave, int giants)
    {
        if (wave == MapEnd && bossHealth == null) Run(Watch());
    }

    private IEnumerator<Wait> Watch()
    {
        yield return Wait.Seconds(1);
        while (bossHealth == null && !ended)
        {
            bossHealth = SceneQuery.All<UlmarGiant>().Select(static giant => giant.Get<HealthComponent>())
                .Where(static health => health != null && !health.IsDead).MaxBy(static health => health!.MaxHealth);
            yield return Wait.Frame;
        }
        fightStart = Clock.Now;
        while (!ended && bossHealth != null && !bossHealth.IsDead) yield return Wait.Frame;
        if (ended) yield break;
        Won = true;
        Finish("win");
        yield return Wait.Seconds(FallSeconds);
        game.TriggerGameOver();
    }

    private void HandleGameOver()
    {
        if (!ended) Finish("loss");
        // Kinsmen may yet slay the boss's last followers, which mustn't earn stones for the player's own village.
        if (game.Waves != null) game.Waves.StopRoutines();
        MetaSave.Restore();
    }

    private void Finish(string result)
    {
        ended = true;
        var hero = game.Hero != null && game.Hero.Health != null ? game.Hero.Health.CurrentHealth : 0;
        var bossHealthLeft = fightStart < 0 ? -1 : bossHealth == null || bossHealth.IsDead ? 0 : bossHealth.CurrentHealth;
        var time = fightStart < 0 ? 0 : (float)(Clock.Now - fightStart);
        Log.Info($"{LogMarkers.Trial} {Trial} result={result} time={time:0} heroHpLeft={hero:0} bossHpLeft={bossHealthLeft:0}");
    }
}
