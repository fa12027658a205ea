using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films fights at sixty whole pictures a second, as the player sees them and from the side, so that they can be joined into videos.
/// </summary>
internal sealed class AnimationVideo(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private const float Man = 2.4f;

    private static readonly Vector3 Mark = StageKit.HeroMark, Along = Vector3.UnitX;

    /// <summary>Foes to film, with their distance from the hero at first, and what turns them into a special kind.</summary>
    private static readonly (string Kind, string Action, float Distance, float Seconds, float Height, Action<SceneObject>? Become)[] Foes =
    [
        ("thrall", "approach-attack", 12, 5, Man, null),
        ("thrall", "shield-approach-attack", 12, 6, Man, static foe => foe.Get<ThrallWarrior>()!.SetKind(FoeKind.Shield)),
        ("giant", "approach-slam", 11, 7.5f, 6, null),
        ("giant", "warlord-slam", 2.6f, 4.5f, 7.2f, static foe => foe.Get<UlmarGiant>()!.ApplyAffix(UlmarAffix.Warlord)),
        ("slinger", "walk-shoot", 22, 6.5f, Man, null),
    ];

    private readonly PlayerController hero = driver.Hero;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        driver.LogEvent("anim video: hero, ally, thrall, giant, slinger");
        var commands = StageKit.Prepare(driver);
        var film = StripFilm.Load(driver, video: true);
        yield return Wait.Seconds(.5f);
        AnimationVideo video = new(driver, film, commands);
        yield return Wait.For(video.Hero());
        yield return Wait.For(video.Kinsman());
        foreach (var (kind, action, distance, seconds, height, transform) in Foes)
        {
            var model = FoeTakes.Spawn(driver, kind, 30);
            StageKit.SetBrain(model, on: false);
            yield return Wait.For(new ClipSurvey(driver, null, kind, model, height).Play());
            model.DestroyNow();
            driver.Hero.SetCameraFacing(270);
            var foe = FoeTakes.Spawn(driver, kind, distance);
            transform?.Invoke(foe);
            StageKit.SnapCamera();
            yield return Wait.For(film.Shoot(kind, action, foe, seconds, null, height, 1));
            if (foe != null) foe.DestroyNow();
            yield return Wait.Seconds(.3f);
        }
        yield return Wait.For(video.Deflection());
        film.Finish("anim video");
        driver.Report.EndReason = "anim video captured";
    }

    private IEnumerator<Wait> Hero()
    {
        StageKit.Place(hero, Mark, Along);
        yield return Wait.For(new ClipSurvey(driver, null, "hero", hero.Owner, Man).Play());
        hero.SetCameraFacing(90);
        var ahead = Vector2.UnitY;
        yield return Wait.For(Film("idle-walk-run-stop", 6.4f, (.6f, () => Go(.12f * ahead)), (3.6f, () => Go(ahead)), (5.4f, () => Go(default))));
        yield return Wait.For(Film("run-turn", 3.2f, (0, () => Go(ahead)), (1.4f, () => Go(-ahead))));
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("dodge", 1.2f, (.15f, () =>
        {
            Go(ahead);
            commands.Pending.Dodge = true;
        }), (.2f, () => Go(default))));
        var dummy = StageKit.SpawnDummy(Mark + 1.7f * Along, -Along);
        film.ShowsSide = false;
        yield return Wait.For(Film(
            "light-combo-heavy", 4.8f, (0, Light), (.35f, Light), (.85f, Light),
            (2.3f, () => (commands.Pending.HeavyAttack, commands.HeavyHeld) = (true, true)), (3.3f, () => commands.HeavyHeld = false)));
        film.ShowsSide = true;
        dummy.DestroyNow();

        void Go(Vector2 stick) => commands.Move = stick;

        void Light() => commands.Pending.LightAttack = true;
    }

    private IEnumerator<Wait> Film(string action, float seconds, params (float, Action)[] moments)
    {
        StageKit.Place(hero, Mark, Along);
        StageKit.SnapCamera();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(film.Shoot("hero", action, hero.Owner, seconds, StageKit.Script(moments), Man, 1));
        commands.Move = default;
        yield return Wait.Seconds(.6f);
    }

    private IEnumerator<Wait> Kinsman()
    {
        if (AllyTakes.Find().OrNull() is not { } ally)
        {
            driver.LogEvent("anim video: no ally in scene");
            yield break;
        }
        StageKit.Place(hero, Mark, Along);
        StageKit.Place(ally, Mark - 2.2f * Along, Along);
        ally.Owner.SetActive(true);
        StageKit.SnapCamera();
        yield return Wait.Seconds(1.2f);
        commands.Move = Vector2.UnitY;
        yield return Wait.For(film.Shoot("ally", "follow-run", ally.Owner, 2.6f, null, Man, 1));
        commands.Move = default;
        yield return Wait.Seconds(.6f);
        ally.Owner.SetActive(false);
    }

    /// <summary>Films a hero who strikes a slinger's missile back in its flight.</summary>
    private IEnumerator<Wait> Deflection()
    {
        // The hero strikes only once, and not at what the last slinger has thrown.
        yield return Wait.For(StageKit.Until(static () => UlmarRock.Active.Count == 0, 2));
        hero.SetCameraFacing(270);
        var slinger = StageKit.SpawnFoe(driver, FighterTemplates.Slinger, 10);
        StageKit.SnapCamera();
        yield return Wait.For(film.Shoot("slinger", "arrow-deflect", hero.Owner, 5, StrikeMissile(), Man, 1));
        slinger.DestroyNow();
        yield return Wait.Seconds(.3f);
    }

    private IEnumerator<Wait> StrikeMissile()
    {
        const float nearEnough = 4.5f;
        UlmarRock? missile;
        while ((missile = UlmarRock.Active.FirstOrDefault(Comes)) == null) yield return Wait.Frame;
        commands.Pending.LightAttack = true;
        yield return Wait.Seconds(.25f);
        var fliesAway = missile != null && Vector3.Dot(Velocity(missile), missile.Transform.Position - hero.Transform.Position) > 0;
        var angle = missile != null ? Angles.Between(missile.Transform.Forward, Velocity(missile)) : -1;
        driver.LogEvent(
            $"arrow deflect: {(fliesAway ? "OK, flying away from the hero" : "FAIL")}, arrow forward vs velocity {angle:0} deg");

        bool Comes(UlmarRock one) => Ground.Distance(one.Transform.Position, hero.Transform.Position) < nearEnough
            && Vector3.Dot(one.Transform.Position - hero.Transform.Position, Velocity(one)) < 0;

        static Vector3 Velocity(UlmarRock one) => one.Get<RigidBody>()!.Velocity;
    }
}
