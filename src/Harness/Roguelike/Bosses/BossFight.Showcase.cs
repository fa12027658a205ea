namespace Harness.Roguelike;

internal static partial class BossFight
{
    /// <summary>Takes the smith through his phases, and photographs each phase and each new attack.</summary>
    private static IEnumerator<Wait> ShowSmith(RunDriver driver, UlmarGiant giant, float seconds)
    {
        var (hero, smith, boss) = (driver.Hero, giant.Get<PkharmatBoss>()!, giant.Get<HealthComponent>()!);
        hero.Health!.SetCurrentAndMaxHealth(100_000, 100_000);
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        var (start, phase, kind, ring, rain) = (Clock.Now, 0, Windup.Strike, false, false);
        while (Clock.Now - start < seconds && giant != null && !boss.IsDead)
        {
            var t = (float)(Clock.Now - start);
            var share = t < 20 ? 1 : t < 40 ? .6f : t < 58 ? .3f : .01f;
            if (boss.CurrentHealth > share * boss.MaxHealth + 1 && giant.Get<DamageReceiverComponent>() is { } receiver)
                receiver.ApplyDamage(new(boss.CurrentHealth - share * boss.MaxHealth));
            if (t > 2.5f && smith.Phase != phase)
            {
                phase = smith.Phase;
                yield return Wait.Seconds(1.2f);
                driver.Pictures.Shoot($"pkharmat-phase{phase}");
            }
            if (!giant.IsWindingUp) kind = Windup.Strike;
            else if (giant.Windup != kind)
            {
                kind = giant.Windup;
                yield return Wait.Seconds(kind == Windup.Throw ? .25f : .6f);
                driver.Pictures.Shoot($"pkharmat-windup-{kind}-p{smith.Phase}");
            }
            if (!ring && Find.First<FireRingWave>() != null)
            {
                ring = true;
                yield return Wait.Seconds(.5f);
                driver.Pictures.Shoot("pkharmat-fire-ring");
            }
            if (!rain && smith.Phase >= 3 && UlmarRock.Active.Count >= 3)
            {
                rain = true;
                driver.Pictures.Shoot("pkharmat-fireball-rain");
            }
            yield return Wait.Frame;
        }
        driver.LogEvent(
            $"pkharmat showcase: {Clock.Now - start:0}s, phase {smith.Phase}, boss hp {boss.CurrentHealth:0}/{boss.MaxHealth:0}, "
            + $"hero took {100_000 - hero.Health.CurrentHealth:0}");
        if (!boss.IsDead) yield break;
        yield return Wait.Seconds(1.2f);
        driver.Pictures.Shoot("pkharmat-felled");
        yield return Wait.Seconds(2);
        driver.Controller!.TriggerGameOver();
        yield return Wait.Seconds(1.5f);
        driver.Pictures.Shoot("pkharmat-runend");
        yield return Wait.Frame;
        var run = driver.Controller;
        run.ReturnHome();
        while (run != null || !driver.IsReady()) yield return Wait.Frame;
        yield return Wait.Seconds(2.5f);
        driver.Pictures.Shoot("pkharmat-aul");
        yield return Wait.Frame;
    }
}
