using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films a bowman from outside: how he carries, draws and releases his bow while he stands, walks and is struck.</summary>
internal sealed class BowTakes(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private const float MinWalkSpeed = .5f;

    private static readonly Vector3 Mark = StageKit.HeroMark;

    /// <summary>Directions of the stick while the bowman draws, and where he starts from.</summary>
    private static readonly (string Name, Vector2 Stick, Vector3 From)[] Draws =
    [
        ("walk-draw", new(0, 1), new(-6, 0, 0)), ("strafe-draw", new(1, 0), new(0, 0, 3)), ("backpedal-draw", new(0, -1), default),
        ("strafe-left-draw", new(-1, 0), new(0, 0, -3)), ("diagonal-draw", new(.7f, .7f), new(-4, 0, 3)),
        ("back-diagonal-draw", new(-.7f, -.7f), new(0, 0, -3)), ("orbit-draw", new(1, 0), new(4, 0, 0)),
    ];

    private readonly PlayerController hero = driver.Hero;

    public IEnumerator<Wait> FilmAll()
    {
        var swordsmanHeight = HeadHeight();
        hero.SetClass(HeroClass.Bowman);
        hero.SetCameraFacing(0);
        PlaceHero();
        yield return Wait.Seconds(.5f);
        film.ShowsFront = true;
        var shots = driver.Run(TellShots());
        yield return Wait.For(Compare(swordsmanHeight));
        yield return Wait.For(Film("idle", 1.4f));
        foreach (var (gait, stick) in new[] { ("walk", .4f), ("run", 1) })
        {
            PlaceHero();
            commands.Move = new(stick, 0);
            yield return Wait.For(Film(gait, 2));
            commands.Move = default;
            yield return Wait.Seconds(.4f);
        }
        film.ShowsFront = false;
        PlaceHero();
        // A bowman aims where his player looks.
        hero.SetCameraFacing(90);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("draw-hold-release", 2.8f, Shot(1.8f)));
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Film("quick-shot", 1.4f, Shot(.08f)));
        yield return Wait.Seconds(.5f);
        film.AimHeight = 1.35f;
        yield return Wait.For(film.Shoot("bowman", "draw-close", hero.Owner, 2.4f, Shot(1.8f), 1.6f, 2));
        film.AimHeight = null;
        foreach (var (name, stick, from) in Draws) yield return Wait.For(Draw(name, stick, from));
        PlaceHero();
        hero.SetCameraFacing(90);
        yield return Wait.Seconds(.4f);
        film.GameView = true;
        yield return Wait.For(Film("draw-game", 2.2f, Shot(1.2f)));
        film.GameView = false;
        PlaceHero();
        yield return Wait.Seconds(.4f);
        yield return Wait.For(Film("dodge", 1.2f, StageKit.Script(
            (.15f, () => (commands.Move, commands.Pending.Dodge) = (Vector2.UnitX, true)), (.2f, () => commands.Move = default))));
        PlaceHero();
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Film("hit", 1, StageKit.Strike(hero.Owner, 5, .15f)));
        yield return Wait.Seconds(.5f);
        PlaceHero();
        yield return Wait.For(Film("death", 4.4f, StageKit.Strike(hero.Owner, 1e7f, .1f)));
        shots.Stop();
    }

    /// <summary>Films the bowman beside a swordsman, to compare their sizes.</summary>
    private IEnumerator<Wait> Compare(float swordsmanHeight)
    {
        SceneObject swordsman = new("Swordsman");
        swordsman.Transform.Place(Mark - Vector3.UnitX, hero.Transform.Rotation);
        BodyMeshes.Of(HeroClass.Swordsman).AddBody(new SceneObject("Visual", swordsman.Transform).Transform, swordsman.Add<RigAnimator>());
        driver.LogEvent($"bowman: head {HeadHeight():0.00} m up, the swordsman's {swordsmanHeight:0.00} m");
        yield return Wait.For(film.Shoot("bowman", "scale", hero.Owner, .5f, null, 2.8f));
        swordsman.DestroyNow();
    }

    private float HeadHeight() => hero.Transform.PointToLocal(hero.Transform.Descendant("Head")!.Position).Y;

    private void PlaceHero() => StageKit.Place(hero, Mark, Vector3.UnitX);

    private IEnumerator<Wait> Film(string action, float seconds, IEnumerator<Wait>? drive = null) =>
        film.Shoot("bowman", action, hero.Owner, seconds, drive);

    private IEnumerator<Wait> Shot(float holdSeconds) =>
        StageKit.Script((.1f, () => commands.AttackDown = true), (.1f + holdSeconds, () => commands.AttackDown = false));

    /// <summary>Logs for every arrow how the bowman held it when it left.</summary>
    private IEnumerator<Wait> TellShots()
    {
        var (bow, rig, body) = (hero.Owner.GetInChildren<BowmanRig>()!, hero.Get<RigAnimator>()!, hero.Transform);
        var (chest, lastPosture) = (body.Descendant("Spine02")!, "");
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (bow.ArrowNocked)
                lastPosture = $"[{rig.Describe()}], "
                    + $"chest {Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(Ground.Flat(chest.Forward))):0} deg off "
                    + $"his front, the arrow's point at {body.PointToLocal(bow.ArrowTip):0.00}";
            else if (lastPosture.Length > 0)
            {
                driver.LogEvent($"bowman shot: loosed from {lastPosture}");
                lastPosture = "";
            }
        }
    }

    /// <summary>Films a bowman who draws at a foe he has locked on to, and keeps walking.</summary>
    private IEnumerator<Wait> Draw(string name, Vector2 stick, Vector3 offset)
    {
        var dummy = StageKit.SpawnDummy(Mark + new Vector3(9, 0, 0), -Vector3.UnitX);
        StageKit.Place(hero, Mark + offset, Vector3.UnitX);
        hero.LockedTarget = dummy.Get<CombatTargetComponent>();
        yield return Wait.Seconds(1.2f);
        commands.Move = stick;
        yield return Wait.Seconds(.4f);
        film.GameView = film.ShowsFront = true;
        var trace = driver.Run(Trace(name));
        yield return Wait.For(Film(name, 2.4f, Shot(1.6f)));
        trace.Stop();
        film.GameView = film.ShowsFront = false;
        commands.Move = default;
        hero.LockedTarget = null;
        dummy.DestroyNow();
        yield return Wait.Seconds(.4f);
    }

    /// <summary>
    /// Logs by how many degrees the legs are off the way he walks and the arrow off his front, and how fast the foot on the ground
    /// slides sideways.
    /// </summary>
    private IEnumerator<Wait> Trace(string name)
    {
        var body = hero.Transform;
        var (leftLeg, rightLeg, handArrow) = (body.Descendant("LeftUpLeg")!, body.Descendant("RightUpLeg")!, body.Descendant("HandArrow")!);
        Transform[] feet = [body.Descendant("LeftFoot")!, body.Descendant("RightFoot")!];
        var (lastPosition, lastFeet, startedAt, nextLog) = (body.Position, feet.Select(static foot => foot.Position).ToArray(), Clock.Now, 0f);
        var (maxLegAngle, maxArrowAngle, maxSlip) = (0f, 0f, 0f);
        while (true)
        {
            yield return Wait.EndOfFrame;
            var bodyVelocity = Speed(body.Position, lastPosition);
            var plantedFoot = feet[0].Position.Y < feet[1].Position.Y ? 0 : 1;
            var footVelocity = Speed(feet[plantedFoot].Position, lastFeet[plantedFoot]);
            lastPosition = body.Position;
            for (var i = 0; i < feet.Length; i++) lastFeet[i] = feet[i].Position;
            float legAngle = 0, arrowAngle = 0, slip = 0;
            if (bodyVelocity.Length() > MinWalkSpeed)
            {
                // Legs that walk straight back are as right as legs that walk ahead.
                var hipsYaw = Ground.Yaw(Ground.Flat(rightLeg.Position - leftLeg.Position)) - 90;
                legAngle = Angles.Shortest(0, 2 * Angles.Shortest(hipsYaw, Ground.Yaw(bodyVelocity))) / 2;
                slip = Vector3.Cross(bodyVelocity.Unit(), footVelocity).Y;
                (maxLegAngle, maxSlip) = (MathF.Max(maxLegAngle, MathF.Abs(legAngle)), MathF.Max(maxSlip, MathF.Abs(slip)));
            }
            if (handArrow.Owner.ActiveSelf)
            {
                arrowAngle = Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(Ground.Flat(handArrow.Forward)));
                maxArrowAngle = MathF.Max(maxArrowAngle, MathF.Abs(arrowAngle));
            }
            if (Clock.Now - startedAt < nextLog) continue;
            nextLog += .1f;
            driver.LogEvent(
                $"shot trace {name} t={Clock.Now - startedAt:0.0}: {bodyVelocity.Length():0.0} m/s, legs {legAngle:0} deg off the way, "
                + $"arrow {(handArrow.Owner.ActiveSelf ? $"{arrowAngle:0}" : "-")} deg off his front, slip {slip:0.00} m/s; "
                + $"so far legs {maxLegAngle:0}, arrow {maxArrowAngle:0}, slip {maxSlip:0.00}");
        }

        static Vector3 Speed(Vector3 position, Vector3 previous) => Ground.Flat(position - previous) / MathF.Max(Clock.Delta, 1e-4f);
    }
}
