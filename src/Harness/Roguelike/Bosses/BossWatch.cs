using System.Numerics;
using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>Sums up each boss wave of a run, and photographs the roads that lead to a great boss.</summary>
internal sealed class BossWatch(RunDriver driver)
{
    public void Subscribe(WaveManager waves) => waves.OnWaveStarted += (wave, _) =>
    {
        if (WaveManager.IsBossWave(wave)) driver.Run(Follow(wave));
        if (wave == 1 && (UltimateRoute.Forced is not null || UltimateRoute.AllRoutes || UltimateRoute.FollowSign is not null))
            driver.Run(FollowTrail());
    };

    private static bool IsRunning(RoguelikeGameController? game) => game != null && !game.IsGameOver;

    private IEnumerator<Wait> Follow(int wave)
    {
        yield return Wait.Seconds(3);
        var kind = WaveManager.IsMapEnd(wave) ? "elder" : "oneeyed";
        var (boss, health) = SceneQuery.All<UlmarGiant>().Select(static giant => (giant, giant.Get<HealthComponent>()))
            .Where(static pair => pair.Item2 != null && !pair.Item2.IsDead).OrderByDescending(static pair => pair.Item2!.MaxHealth).FirstOrDefault();
        if (boss == null || health == null)
        {
            driver.LogEvent($"BOSS WATCH: wave {wave} {kind} not found");
            yield break;
        }
        var smith = boss.Get<PkharmatBoss>();
        kind = UltimateBoss.Of(boss)?.Id ?? kind;
        Fighter ownFighter = new(driver.Hero);
        var partners = SceneQuery.All<PlayerController>().Where(hero => hero != driver.Hero);
        List<Fighter> party = [ownFighter, .. partners.Select(static hero => new Fighter(hero))];
        driver.LogEvent($"BOSS WATCH: wave {wave} {kind} {health.MaxHealth:0} hp, hero {ownFighter.Lowest:0}/{driver.Hero.Health!.MaxHealth:0}");
        var (start, damageBefore, lastDamage) = (Clock.Now, driver.Report.DamageTaken, driver.Report.DamageTaken);
        var (ragingSeconds, ragingDamage) = (0f, 0f);
        while (boss != null && !health.IsDead && IsRunning(driver.Controller))
        {
            if (boss.IsRaging) (ragingSeconds, ragingDamage) = (ragingSeconds + Clock.Delta, ragingDamage + driver.Report.DamageTaken - lastDamage);
            lastDamage = driver.Report.DamageTaken;
            party.ForEach(static fighter => fighter.Update());
            yield return Wait.Frame;
        }
        party.ForEach(static fighter => fighter.Update());
        foreach (var fighter in party) driver.LogEvent($"BOSS PARTY: wave {wave} {fighter.Describe(party.Count)}");
        var isStanding = boss != null && !health.IsDead;
        driver.LogEvent(
            $"BOSS {(isStanding ? "STANDS" : "DOWN")}: wave {wave} {kind} after {Clock.Now - start:0.0}s, "
            + $"hero took {driver.Report.DamageTaken - damageBefore:0}, "
            + $"min hp {ownFighter.Lowest:0}, falls {ownFighter.Falls}, "
            + $"boss hp left {(isStanding ? health.CurrentHealth : 0):0}, raging {ragingSeconds:0.0}s took {ragingDamage:0} "
            + $"({ragingDamage / MathF.Max(.1f, ragingSeconds):0.0}/s)"
            + $"{(smith != null ? $", phase {smith.Phase}, glory this run {MetaProgress.GloryThisRun}" : "")}");
    }

    /// <summary>Photographs the map and a marked gate whenever gates open.</summary>
    private IEnumerator<Wait> FollowTrail()
    {
        var (isCompleteShown, wasOpen) = (false, false);
        while (IsRunning(driver.Controller))
        {
            var (tier, isOpen) = (RouteTrail.Current.Tier, ExitGate.AnyOpen);
            var routes = UltimateRoute.Routes(ArenaMapDirector.RunSeed, tier / RouteMap.TiersPerAct);
            if (routes.Count > 0 && isOpen && !wasOpen)
            {
                RouteMapView.Pinned = true;
                yield return Wait.Seconds(.4f);
                driver.Pictures.Shoot($"epic-routes{routes.Count}-tier{tier}");
                yield return Wait.Frame;
                RouteMapView.Pinned = false;
                yield return Wait.For(ShootGate(tier));
            }
            wasOpen = isOpen;
            if (!isCompleteShown && routes.Any(static route => UltimateRoute.Complete(route, RouteTrail.Visited)))
            {
                isCompleteShown = true;
                yield return Wait.Seconds(.4f);
                driver.Pictures.Shoot("epic-route-complete");
            }
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> ShootGate(int tier)
    {
        var gate = ExitGate.Live.FirstOrDefault(static gate => gate.IsOpen && gate.EpicRoutes.Count > 0);
        if (gate == null) yield break;
        using CameraOverride borrowed = new(gate.Mouth - 6 * gate.Out + 3.2f * Vector3.UnitY, gate.Mouth + .6f * Vector3.UnitY, bare: false);
        yield return Wait.Seconds(.2f);
        driver.Pictures.Shoot($"epic-gate-tier{tier}");
        yield return Wait.Frame;
    }

    /// <summary>Notes the lowest health and the falls of one hero of the party.</summary>
    private sealed class Fighter(PlayerController hero)
    {
        private readonly string name = hero.Name;
        private bool wasDead = hero.IsDead;

        public float Lowest { get; private set; } = hero.Health!.CurrentHealth;

        public int Falls { get; private set; }

        public void Update()
        {
            if (hero == null || hero.Health == null) return;
            Lowest = MathF.Min(Lowest, hero.Health.CurrentHealth);
            if (hero.IsDead && !wasDead) Falls++;
            wasDead = hero.IsDead;
        }

        public string Describe(int party) =>
            $"{(hero != null ? name : "gone")} of {party}, min hp {Lowest:0}/{(hero != null ? hero.Health!.MaxHealth : 0):0}, falls {Falls}";
    }
}
