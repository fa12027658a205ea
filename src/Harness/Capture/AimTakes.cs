/*
 * Films three takes of a bowman's aim, each as numbered pictures in its own folder, with a line in
 * the log for every third frame. FilmAll places the hero and three dummies, then gives Film a
 * routine of inputs, which the driver runs while Film captures. The routines act only through the
 * shared commands, by holding the attack button and turning the view. The film object serves just
 * for its root folder.
 */
using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films what a bowman's player sees while he aims, turns to another foe, and shoots.</summary>
internal sealed class AimTakes(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private const int Wide = 960, High = 540, LogEvery = 3;

    private readonly PlayerController hero = driver.Hero;

    public IEnumerator<Wait> FilmAll()
    {
        if (hero.Class != HeroClass.Bowman)
        {
            driver.LogEvent("bow aim strips: the hero is not a Bowman (run with class=bowman); skipped");
            yield break;
        }
        PlaceHero(90);
        // The headings fit the turns of the takes. From a yaw of 90 the hero looks at the foe
        // ahead, and a turn of 55 degrees ends at 145, where the foe aside stands. The next take
        // turns from 60 by 30, which ends at 90 on the foe ahead.
        var (nearFoe, foeAhead, foeAside) = (Foe(60, 7), Foe(90, 10), Foe(145, 9));
        yield return Wait.Seconds(1);
        yield return Wait.For(Film("aim", 4.4f, Aim(2, 55, .6f, 3.2f)));
        nearFoe.DestroyNow();
        PlaceHero(60);
        // Nothing takes the skill away again, so the plain take has to come before this.
        hero.Owner.Add<FireArrowsSkill>();
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("fire-full", 2.8f, Aim(.5f, 30, .3f, 1.9f)));
        hero.SetCameraFacing(60);
        yield return Wait.Seconds(.4f);
        yield return Wait.For(Film(
            "fire-quick", 1.8f, StageKit.Script((.1f, () => commands.AttackDown = true), (.18f, () => commands.AttackDown = false))));
        foeAhead.DestroyNow();
        foeAside.DestroyNow();
    }

    private void PlaceHero(float yaw)
    {
        StageKit.Place(hero, StageKit.HeroMark, Vector3.UnitX);
        hero.SetCameraFacing(yaw);
        StageKit.SnapCamera();
    }

    private SceneObject Foe(float heading, float distance)
    {
        // Heading 0 is along +Z. The dummy looks the opposite way, back at the hero's mark.
        var direction = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, heading));
        return StageKit.SpawnDummy(StageKit.HeroMark + distance * direction, -direction);
    }

    /// <summary>Holds the attack button, and turns the view by some degrees meanwhile.</summary>
    private IEnumerator<Wait> Aim(float turnStart, float turnDegrees, float turnSeconds, float releaseTime)
    {
        driver.LogEvent(
            $"bow aim slide: {turnDegrees / TouchControls.AimDegreesPerMm:0.0} mm in {turnSeconds:0.00} s "
            + $"({TouchControls.AimDegreesPerMm:0.##} deg/mm) from t={turnStart:0.0}");
        // The clock starts before the short wait, so the times of the turn and the release include
        // it. A release at 3.2 s holds the button for about 3.1 s.
        var startedAt = Clock.Now;
        yield return Wait.Seconds(.1f);
        commands.AttackDown = true;
        for (float elapsed; (elapsed = (float)(Clock.Now - startedAt)) < releaseTime;)
        {
            // Each frame adds its share of the turn. 55 degrees in 0.6 s are about 92 degrees a
            // second, or 1.5 in a frame of 1/60 s.
            if (elapsed >= turnStart && elapsed < turnStart + turnSeconds)
                commands.Pending.CameraYawDelta += turnDegrees / turnSeconds * Clock.Delta;
            yield return Wait.Frame;
        }
        commands.AttackDown = false;
    }

    private IEnumerator<Wait> Film(string take, float seconds, IEnumerator<Wait> actions)
    {
        var folder = Path.Combine(film.Root, "bowaim", take);
        Directory.CreateDirectory(folder);
        using RenderTarget target = new(Wide, High, "Aim");
        var driving = driver.Run(actions);
        // The count of frames alone sets the length of a take, at 60 for a second: 4.4 s give 264
        // frames, however far the actions have come.
        for (var frame = 0; frame < MathF.Ceiling(seconds * 60); frame++)
        {
            yield return Wait.EndOfFrame;
            var camera = Camera.Main!;
            if (frame % LogEvery == 0) driver.LogEvent($"bow aim {take} #{frame:D3} t={frame / 60f:0.00}: {Describe(camera)}");
            if (Platform.Current.HasGraphics) camera.Save(target, Path.Combine(folder, $"game_{frame:D3}.png"));
        }
        // Actions that outlast the film are cut off here, perhaps before their own release, so the
        // button is let go as well. Otherwise the next take would begin with it held.
        driving.Stop();
        commands.AttackDown = false;
    }

    private string Describe(Camera view)
    {
        var (drawShare, target) = (hero.AimDraw, hero.AimTarget);
        var targetText = target == null ? "none" : $"{target.Name}@{Ground.Yaw(target.Position - hero.Transform.Position):0}";
        // A negative draw is reported with an arc of 0, without asking for the arc of such a shot.
        return $"draw {drawShare:0.00} arc {(drawShare < 0 ? 0 : BowShot.ArcDegrees(drawShare)):0} deg, view yaw {hero.CameraYaw:0}, "
            + $"facing {Ground.Yaw(hero.Transform.Forward):0}, fov {view.FieldOfView:0.0}, prey {targetText}";
    }
}
