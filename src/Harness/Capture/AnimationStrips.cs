using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films what ROGUELIKE_HARNESS_ANIMSTRIP names: hero, ally, giant, thrall, slinger, dodge, guard, coat, or all. Every action gets its
/// pictures, a sheet of them, and measures in strips.json.
/// </summary>
internal static class AnimationStrips
{
    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var wanted = HarnessVariable.Word("ANIMSTRIP");
        var all = wanted is "1" or "all";
        driver.LogEvent($"anim strips: {(all ? "all actors" : wanted)}");
        var commands = StageKit.Prepare(driver);
        var film = StripFilm.Load(driver);
        yield return Wait.Seconds(.5f);
        HeroTakes hero = new(driver, film, commands);
        if (Wants("hero")) yield return Wait.For(hero.Series());
        if (Wants("ally")) yield return Wait.For(new AllyTakes(driver, film, commands).Series());
        foreach (var kind in new[] { "giant", "thrall", "slinger" })
            if (Wants(kind)) yield return Wait.For(new FoeTakes(driver, film, kind).Series());
        if (wanted.Contains("dodge")) yield return Wait.For(hero.Dodges());
        if (wanted.Contains("guard")) yield return Wait.For(hero.GuardAndPush());
        if (wanted.Contains("coat")) yield return Wait.For(hero.CoatRun());
        if (Wants("hero")) yield return Wait.For(hero.Death());
        film.Finish();
        driver.Report.EndReason = "anim strips captured";

        bool Wants(string word) => all || wanted.Contains(word);
    }
}
