namespace Harness.Roguelike;

/// <summary>Photographs the interface in typical moments of a run, and then ends the run.</summary>
internal static class UiTour
{
    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var game = driver.Controller!;
        while (driver.Report.WavesReached < 1) yield return Wait.Frame;
        yield return Wait.RealSeconds(.6f);
        yield return Wait.For(driver.Interface.Shoot("ui-banner"));
        if (driver.Hero.Health.OrNull() is { IsDead: false } health)
        {
            health.SetCurrentAndMaxHealth(.2f * health.MaxHealth, health.MaxHealth);
            yield return Wait.RealSeconds(.5f);
            yield return Wait.For(driver.Interface.Shoot("ui-lowhp"));
            health.ResetToFull();
        }
        yield return Wait.RealSeconds(4);
        yield return Wait.For(driver.Interface.Shoot("ui-hud"));
        var hud = Find.First<RoguelikeHUD>();
        if (hud != null && Platform.Current.HasGraphics && game.State == RunState.Playing)
            foreach (var map in new[] { false, true })
            {
                hud.Boons.Open(map);
                yield return Wait.RealSeconds(.4f);
                if (!map) driver.LogEvent($"ui tour boons view: open={BoonsView.IsOpen} timeScale={Clock.Scale:0.##}");
                yield return Wait.For(driver.Interface.Shoot(map ? "ui-map" : "ui-boons"));
                hud.Boons.Close();
                yield return Wait.RealSeconds(.2f);
            }
        if (game.State == RunState.Playing)
        {
            game.Pause();
            yield return Wait.RealSeconds(.6f);
            yield return Wait.For(driver.Interface.Shoot("ui-pause"));
            game.Resume();
        }
        driver.MarkDone(Switches.UiTour);
        driver.LogEvent("ui tour: ending the run through game over");
        game.TriggerGameOver();
    }
}
