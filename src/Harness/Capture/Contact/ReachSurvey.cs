using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films blows of a hero, a kinsman and a thrall, and measures how near their blades come to the bodies that they hurt.</summary>
internal sealed class ReachSurvey(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private const float FrameHeight = 3.4f;

    private static readonly Vector3 Mark = StageKit.HeroMark;

    private readonly ReachProbe probe = StageKit.AddObserver<ReachProbe>();

    public IEnumerator<Wait> Play()
    {
        (probe.Tell, film.Reach) = (driver.LogEvent, probe);
        film.GameView = true;
        var dummy = StageKit.SpawnDummy(Mark + 2 * Vector3.UnitX, -Vector3.UnitX);
        foreach (var distance in (float[])[1.7f, 2.2f, 2.8f])
        {
            yield return Wait.For(Blow("combo", distance, 2.4f, commands.Combo()));
            yield return Wait.For(Blow("heavy-tap", distance, 1.6f, commands.Heavy(.1f)));
            yield return Wait.For(Blow("heavy-charged", distance, 2.6f, commands.Heavy(1.7f)));
        }
        yield return Wait.For(Kinsman(dummy));
        dummy.Destroy();
        yield return Wait.For(Thrall());
        film.GameView = false;
        var folder = Directory.CreateDirectory(Path.Combine(driver.OutputDirectory, "strips")).FullName;
        File.WriteAllLines(Path.Combine(folder, "reach.tsv"), probe.Blows);
        File.WriteAllLines(Path.Combine(folder, "reach_frames.tsv"), probe.Frames);
        driver.LogEvent($"contact gaps: {probe.Blows.Count - 1} blows -> {Path.Combine(folder, "reach.tsv")}");

        IEnumerator<Wait> Blow(string action, float distance, float seconds, IEnumerator<Wait> actions)
        {
            StageKit.Place(driver.Hero, Mark, Vector3.UnitX);
            StageKit.Place(dummy.Transform, Mark + distance * Vector3.UnitX, -Vector3.UnitX);
            StageKit.SnapCamera();
            yield return Wait.Seconds(.4f);
            yield return Wait.For(Film(FormattableString.Invariant($"{action}-d{distance:0.0}"), driver.Hero.Owner, dummy, seconds, actions));
            yield return Wait.Seconds(.6f);
        }
    }

    private IEnumerator<Wait> Kinsman(SceneObject dummy)
    {
        if (AllyTakes.Find().OrNull() is not { } ally) yield break;
        StageKit.Place(driver.Hero, Mark, Vector3.UnitX);
        StageKit.Place(dummy.Transform, Mark + 4.5f * Vector3.UnitX, -Vector3.UnitX);
        StageKit.Place(ally, Mark + new Vector3(2, 0, 3), Vector3.UnitX);
        ally.Owner.SetActive(true);
        StageKit.SnapCamera();
        yield return Wait.Seconds(.2f);
        yield return Wait.For(Film("attack", ally.Owner, dummy, 4.6f));
        ally.Owner.SetActive(false);
    }

    private IEnumerator<Wait> Thrall()
    {
        var thrall = StageKit.SpawnFoe(driver, FighterTemplates.Thrall, 5);
        driver.Hero.SetCameraFacing(270);
        StageKit.SnapCamera();
        yield return Wait.For(Film("attack", thrall, driver.Hero.Owner, 5.5f));
        thrall.Destroy();
    }

    private IEnumerator<Wait> Film(string action, SceneObject attacker, SceneObject victim, float seconds, IEnumerator<Wait>? actions = null)
    {
        var attackerKind = attacker == driver.Hero.Owner ? "hero" : attacker.Get<AllyFollower>() != null ? "ally" : "thrall";
        probe.Begin($"{attackerKind}/{action}", attacker, victim);
        yield return Wait.For(film.Shoot(attackerKind, $"reach-{action}", attacker, seconds, actions, FrameHeight, 1));
        probe.End();
    }
}
