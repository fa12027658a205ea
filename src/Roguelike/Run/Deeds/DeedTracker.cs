namespace Roguelike.Run;

/// <summary>Watches what one hero does in a run, and credits his deeds.</summary>
[OnlyOne]
public sealed class DeedTracker : Component
{
    private static readonly List<DeedTracker> Live = [];
    private static int partyFalls;

    private readonly Queue<double> thrallKills = new();
    private readonly Dictionary<string, int> pending = [];
    private readonly HashSet<string> doneThisRun = [];
    private PlayerController hero = null!;
    private HealthComponent? health;
    private WaveManager? waves;
    private RoguelikeGameController? game;
    private WoundWatch wounds;
    private bool hurtThisArena, kinsmanFought;

    /// <summary>Arenas cleared in a row: by this hero without losing health, and by the party with no hero falling.</summary>
    private int cleanStreak, bandStreak;

    /// <summary>Perfect dodges in this arena.</summary>
    private int arenaDodges;

    /// <summary>The party's falls in this run, as they were counted when the last wave was cleared.</summary>
    private int fallsAtLastClear;

    /// <summary>The hero's best values in this run, for the log.</summary>
    private int bestCleanStreak, bestWindow, bestArenaDodges, bestHeavy;

    public static void Attach(PlayerController hero)
    {
        if (hero.Get<DeedTracker>() == null) hero.Add<DeedTracker>().Bind(hero);
    }

    public static void ResetRun() => partyFalls = 0;

    /// <summary>Credits a deed to every hero of the party.</summary>
    public static void PartyDeed(string id, int amount)
    {
        foreach (var tracker in Live.ToArray()) tracker.Credit(id, amount);
    }

    protected override void OnDestroy()
    {
        if (!Live.Remove(this)) return;
        MeleeStrike.KillingBlow -= HandleKillingBlow;
        AbrekAmbusher.Slain -= HandleAmbusherSlain;
        if (health != null)
        {
            health.OnHealthChanged -= HandleHealth;
            health.OnDeath -= HandleFall;
        }
        if (waves != null)
        {
            waves.OnWaveStarted -= HandleWaveStarted;
            waves.OnWaveCleared -= HandleWaveCleared;
            waves.OnGiantFell -= HandleGiantFell;
        }
        if (game != null) game.OnStonesBanked -= Flush;
    }

    private void Bind(PlayerController bound)
    {
        hero = bound;
        health = Get<HealthComponent>();
        game = Find.First<RoguelikeGameController>();
        waves = game != null ? game.Waves : Find.First<WaveManager>();
        Live.Add(this);
        var events = HeroEvents.For(Owner);
        events.PerfectDodged += HandlePerfectDodge;
        events.HeavyStruck += HandleHeavyStruck;
        events.RaisedPartner += HandleRaisedPartner;
        if (health != null)
        {
            wounds = new(health);
            health.OnHealthChanged += HandleHealth;
            health.OnDeath += HandleFall;
        }
        if (waves != null)
        {
            waves.OnWaveStarted += HandleWaveStarted;
            waves.OnWaveCleared += HandleWaveCleared;
            waves.OnGiantFell += HandleGiantFell;
        }
        // Stones are also banked when a player gives up the run or closes the window.
        if (game != null) game.OnStonesBanked += Flush;
        MeleeStrike.KillingBlow += HandleKillingBlow;
        AbrekAmbusher.Slain += HandleAmbusherSlain;
        Log.Info($"[Roguelike] deeds: tracking {hero.Name} on {RunDifficulty.Name(RunDifficulty.Current)}");
    }

    private void HandleHealth(float current)
    {
        if (wounds.Look(health!) > .001f) hurtThisArena = true;
    }

    private void HandleFall() => partyFalls++;

    private void HandlePerfectDodge()
    {
        bestArenaDodges = Math.Max(bestArenaDodges, ++arenaDodges);
        if (arenaDodges >= DeedCatalog.DancerDodges) Credit(DeedCatalog.Dancer, 1);
    }

    private void HandleHeavyStruck(int struck)
    {
        bestHeavy = Math.Max(bestHeavy, struck);
        if (struck >= DeedCatalog.CrowdHits) Credit(DeedCatalog.ThroughCrowd, 1);
    }

    private void HandleRaisedPartner() => Credit(DeedCatalog.BrothersHand, 1);

    private void HandleKillingBlow(CombatTargetComponent attacker, CombatTargetComponent victim)
    {
        if (attacker != hero.Targetable) return;
        if (victim.Get<ThrallWarrior>() != null && victim.Get<AbrekAmbusher>() == null)
        {
            Count(DeedCatalog.ThrallBreaker);
            var reached = DeedCatalog.WindowReached(thrallKills, Clock.Now, DeedCatalog.HailstormKills, DeedCatalog.HailstormSeconds);
            bestWindow = Math.Max(bestWindow, thrallKills.Count);
            if (reached) Credit(DeedCatalog.Hailstorm, 1);
        }
        if (Hostiles.IsGiant(victim)) Count(DeedCatalog.UlmarBane);
    }

    private void HandleAmbusherSlain(PlayerController? prey, CombatTargetComponent? slayer, bool pouncing)
    {
        if (pouncing && prey == hero && slayer == hero.Targetable) Credit(DeedCatalog.AbrekBane, 1);
    }

    private void HandleGiantFell(UlmarGiant giant)
    {
        if (giant.IsElder) Credit(DeedCatalog.ElderFeller, 1);
    }

    internal void HandleWaveStarted(int wave, int giants)
    {
        arenaDodges = 0;
        kinsmanFought |= SceneQuery.All<AllyFollower>().Length > 0;
    }

    internal void HandleWaveCleared(int wave)
    {
        cleanStreak = hurtThisArena ? 0 : cleanStreak + 1;
        hurtThisArena = false;
        bestCleanStreak = Math.Max(bestCleanStreak, cleanStreak);
        if (cleanStreak >= DeedCatalog.UntouchedArenas) Credit(DeedCatalog.Untouched, 1);
        if (WaveManager.IsMapEnd(wave)) Credit(DeedCatalog.MapsEnd, 1);
        else if (WaveManager.IsBossWave(wave))
        {
            Credit(DeedCatalog.BlindSide, 1);
            if (!kinsmanFought) Credit(DeedCatalog.LoneWolf, 1);
        }
        bandStreak = SceneQuery.All<PlayerController>().Length > 1 && partyFalls == fallsAtLastClear ? bandStreak + 1 : 0;
        fallsAtLastClear = partyFalls;
        if (bandStreak >= DeedCatalog.UnbrokenArenas) Credit(DeedCatalog.UnbrokenBand, 1);
        Flush();
        Log.Info(
            $"[Roguelike] deeds tally {hero.Name}: wave {wave}, best10s {bestWindow} thralls, clean streak {cleanStreak} "
            + $"(best {bestCleanStreak}), dodges/arena max {bestArenaDodges}, heavy max {bestHeavy} hit, band streak {bandStreak}");
    }

    private void Count(string id) => pending[id] = pending.GetValueOrDefault(id) + 1;

    private void Flush()
    {
        foreach (var (id, amount) in pending) Credit(id, amount);
        pending.Clear();
    }

    private void Credit(string id, int amount)
    {
        if (DeedCatalog.ById(id) is not { } deed || BossTrial.Active) return;
        if (deed.Class is { } requiredClass && requiredClass != hero.Class) return;
        if (deed.Scope == DeedScope.Run && !doneThisRun.Add(id)) return;
        if (hero.RemotePlayer.OrNull() is { } remotePlayer) remotePlayer.TargetDeedProgress(id, amount, RunDifficulty.Current);
        else MetaProgress.EarnDeed(id, amount, RunDifficulty.Current);
    }
}
