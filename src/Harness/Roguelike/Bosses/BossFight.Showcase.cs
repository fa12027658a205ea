using System.Numerics;
using Harness.Capture;

namespace Harness.Roguelike;

internal static partial class BossFight
{
    /// <summary>Takes the smith through his phases, and photographs each phase and each new attack.</summary>
    private static IEnumerator<Wait> ShowSmith(RunDriver driver, UlmarGiant giant, float seconds)
    {
        var (hero, smith, bossHealth) = (driver.Hero, giant.Get<PkharmatBoss>()!, giant.Get<HealthComponent>()!);
        hero.Health!.SetCurrentAndMaxHealth(100_000, 100_000);
        var filming = Switches.BossVideo.On ? driver.Run(Film(driver, giant)) : null;
        if (filming is not null)
        {
            StageKit.Place(hero, giant.Transform.Position + 11 * giant.Transform.Forward, -giant.Transform.Forward);
            yield return Wait.For(StageKit.Until(static () => UlmarRock.Active.Count > 0, 9));
            yield return Wait.Seconds(2);
        }
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        var (start, shownPhase, shownWindup, isRingShown, isRainShown) = (Clock.Now, 0, Windup.Strike, false, false);
        while (Clock.Now - start < seconds && giant != null && !bossHealth.IsDead)
        {
            var elapsed = (float)(Clock.Now - start);
            var healthShare = elapsed < 20 ? 1 : elapsed < 40 ? .6f : elapsed < 58 ? .3f : .01f;
            if (bossHealth.CurrentHealth > healthShare * bossHealth.MaxHealth + 1 && giant.Get<DamageReceiverComponent>() is { } receiver)
                receiver.ApplyDamage(new(bossHealth.CurrentHealth - healthShare * bossHealth.MaxHealth));
            if (elapsed > 2.5f && smith.Phase != shownPhase)
            {
                shownPhase = smith.Phase;
                yield return Wait.Seconds(1.2f);
                driver.Pictures.Shoot($"pkharmat-phase{shownPhase}");
            }
            if (!giant.IsWindingUp) shownWindup = Windup.Strike;
            else if (giant.Windup != shownWindup)
            {
                shownWindup = giant.Windup;
                yield return Wait.Seconds(shownWindup == Windup.Throw ? .25f : .6f);
                driver.Pictures.Shoot($"pkharmat-windup-k{shownWindup:D}-p{smith.Phase}");
            }
            if (!isRingShown && Find.First<FireRingWave>() != null)
            {
                isRingShown = true;
                yield return Wait.Seconds(.6f);
                driver.Pictures.Shoot("pkharmat-fire-ring");
            }
            if (!isRainShown && smith.Phase >= 3 && UlmarRock.Active.Count >= 3)
            {
                isRainShown = true;
                driver.Pictures.Shoot("pkharmat-fireball-rain");
            }
            yield return Wait.Frame;
        }
        filming?.Stop();
        driver.LogEvent(
            $"pkharmat showcase: {Clock.Now - start:0}s, phase {smith.Phase}, boss hp {bossHealth.CurrentHealth:0}/{bossHealth.MaxHealth:0}, "
            + $"hero took {100_000 - hero.Health.CurrentHealth:0}");
        if (!bossHealth.IsDead) yield break;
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

    /// <summary>Films what the player sees, and the giant from the side, with thirty pictures a second.</summary>
    private static IEnumerator<Wait> Film(RunDriver driver, UlmarGiant giant)
    {
        var (views, height) = (new StripCamera(), 1.8f * giant.Transform.Scale.Y);
        var folder = Directory.CreateDirectory(Path.Combine(driver.OutputDirectory, "video", "pkharmat")).FullName;
        for (var frame = 0;; frame++)
        {
            yield return Wait.EndOfFrame;
            if (giant == null) yield break;
            views.Film(Path.Combine(folder, $"game_{frame:D4}.jpg"));
            views.FilmSide(Path.Combine(folder, $"side_{frame:D4}.jpg"), giant.Transform.Position + height / 2 * Vector3.UnitY, height);
            yield return Wait.Frame;
            yield return Wait.Frame;
        }
    }
}
