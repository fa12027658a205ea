/*
 * Films one kinsman through five takes, from standing idle to his death. FilmAll sets him behind
 * the hero, and each take goes through the local Film to the shared strip film. The takes build on
 * one another, since he fights where the run has left him, and the deadly blow comes last.
 */
using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films a kinsman who follows the hero, fights and falls.</summary>
internal sealed class AllyTakes(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    /// <summary>Returns the kinsman whom all films show.</summary>
    public static AllyFollower? Find()
    {
        // Inactive kinsmen count too, as FilmAll switches the chosen one on itself. Without an
        // Ally_2 the first one found serves, and with none at all the result is null.
        var allies = Engine.Find.All<AllyFollower>(includeInactive: true);
        return Array.FindLast(allies, static one => one.Name == "Ally_2").OrNull() ?? allies.FirstOrDefault();
    }

    public IEnumerator<Wait> FilmAll()
    {
        if (Find().OrNull() is not { } ally)
        {
            driver.LogEvent("anim strips: no ally in scene");
            yield break;
        }
        StageKit.Place(driver.Hero, StageKit.HeroMark, Vector3.UnitX);
        StageKit.Place(ally, StageKit.HeroMark - new Vector3(2.2f, 0, 0), Vector3.UnitX);
        ally.Owner.SetActive(true);
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(Film("idle", 1.4f));
        // The hero is made to run, and the kinsman is filmed as he follows. The command lasts
        // until it is cleared after the take.
        commands.Move = Vector2.UnitX;
        yield return Wait.For(Film("follow-run", 2.2f));
        commands.Move = default;
        yield return Wait.Seconds(1.2f);
        var dummy = StageKit.SpawnDummy(ally.Transform.Position + 1.6f * Vector3.UnitX, -Vector3.UnitX);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("attack", 2.6f));
        dummy.Destroy();
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Film("hit", 1.1f, StageKit.Strike(ally.Owner, 6, .15f)));
        yield return Wait.For(Film("death", 2.4f, StageKit.Strike(ally.Owner, 1e7f, .1f)));
        ally.Owner.SetActive(false);

        IEnumerator<Wait> Film(string action, float seconds, IEnumerator<Wait>? drive = null) =>
            film.Shoot("ally", action, ally.Owner, seconds, drive);
    }
}
