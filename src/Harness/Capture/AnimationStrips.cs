/*
 * Plays the films that the switch's words ask for, one after another. Play prepares one set of
 * commands and one strip film, which the chosen acts share, and closes the film once they are
 * through. The table decides the order, whatever the order of the words.
 */
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films the movements of heroes and foes. Each gets its pictures, and measurements in strips.json.</summary>
internal static class AnimationStrips
{
    /// <summary>The films in their order, by the words that ask for them. "all" asks for the usual ones.</summary>
    private static readonly (string Word, bool IsUsual, Func<RunDriver, StripFilm, ScriptedCommands, IEnumerator<Wait>> Film)[] Acts =
    [
        ("hero", true, static (driver, film, commands) => new HeroTakes(driver, film, commands).FilmAll()),
        ("ally", true, static (driver, film, commands) => new AllyTakes(driver, film, commands).FilmAll()),
        ("giant", true, static (driver, film, _) => new FoeTakes(driver, film, "giant").FilmAll()),
        ("thrall", true, static (driver, film, _) => new FoeTakes(driver, film, "thrall").FilmAll()),
        ("slinger", true, static (driver, film, _) => new FoeTakes(driver, film, "slinger").FilmAll()),
        ("bossface", false, static (driver, film, _) => new BossFaceTakes(driver, film).FilmAll()),
        ("reach", false, static (driver, film, commands) => new ReachSurvey(driver, film, commands).Play()),
        ("dodge", false, static (driver, film, commands) => new HeroTakes(driver, film, commands).Dodges()),
        ("guard", false, static (driver, film, commands) => new HeroTakes(driver, film, commands).GuardAndPush()),
        ("coat", false, static (driver, film, commands) => new HeroTakes(driver, film, commands).CoatRun()),
        ("bowaim", false, static (driver, film, commands) => new AimTakes(driver, film, commands).FilmAll()),
        ("bowman", false, static (driver, film, commands) => new BowTakes(driver, film, commands).FilmAll()),
        ("hero", true, static (driver, film, commands) => new HeroTakes(driver, film, commands).Death()),
    ];

    /// <summary>
    /// "hero" stands twice in the table, for the takes at the start and for the death at the end,
    /// but is listed once.
    /// </summary>
    public static IEnumerable<string> Words => Acts.Select(static act => act.Word).Distinct();

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var wanted = SettingValues.Split(Switches.AnimStrip.Word);
        var filmsUsual = wanted.Contains("1") || wanted.Contains("all");
        driver.LogEvent($"anim strips: {(filmsUsual ? "all actors" : Switches.AnimStrip.Word)}");
        var commands = StageKit.Prepare(driver);
        var film = StripFilm.Load(driver);
        yield return Wait.Seconds(.5f);
        // A word plays every act that bears it, so "hero" alone gives both its takes and, last,
        // its death. "all" or "1" plays the six usual acts, and a word such as "bowaim" beside it
        // adds that act in its place, before the death. A word that the table lacks plays nothing
        // and raises no error here. Each act ends before the next begins, because they steer the
        // same hero.
        foreach (var (word, isUsual, act) in Acts)
            if (wanted.Contains(word) || filmsUsual && isUsual) yield return Wait.For(act(driver, film, commands));
        film.Finish("anim strips");
        driver.Report.EndReason = "anim strips captured";
    }
}
