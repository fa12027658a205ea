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
        // Films of the aim leave the view turned, and he walks by it.
        hero.SetCameraFacing(0);
        PlaceHero();
        yield return Wait.Seconds(.3f);
        if (hero.Class != HeroClass.Bowman) yield return Wait.For(Dress());
        film.ShowsFront = true;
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
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("draw-hold-release", 2.4f, Shot(.5f, 1.3f)));
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Film("quick-shot", 1.2f, Shot(.2f, .25f)));
        yield return Wait.Seconds(.5f);
        film.AimHeight = 1.35f;
        yield return Wait.For(film.Shoot("bowman", "draw-close", hero.Owner, 2, Shot(.5f, 1.3f), 1.6f, 2));
        film.AimHeight = null;
        yield return Wait.Seconds(.5f);
        foreach (var (name, stick, from) in Draws) yield return Wait.For(Draw(name, stick, from));
        var dummy = LockOnDummy();
        yield return Wait.Seconds(1.2f);
        film.GameView = true;
        yield return Wait.For(Film("draw-game", 2.2f, Shot(.5f, 1.2f)));
        film.GameView = false;
        hero.LockedTarget = null;
        dummy.DestroyNow();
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
    }

    /// <summary>Gives a hero of another class a bowman's body, and films it beside a swordsman to compare their sizes.</summary>
    private IEnumerator<Wait> Dress()
    {
        var swordsmanHeight = HeadHeight();
        SceneObject swordsman = new("Swordsman");
        swordsman.Transform.Place(Mark - Vector3.UnitX, hero.Transform.Rotation);
        BodyMeshes.Of(HeroClass.Swordsman).AddBody(new SceneObject("Visual", swordsman.Transform).Transform, swordsman.Add<RigAnimator>());
        hero.Dress(HeroClass.Bowman);
        yield return Wait.Seconds(.5f);
        driver.LogEvent(
            $"bowman: head {HeadHeight():0.00} m up, the swordsman's {swordsmanHeight:0.00} m; "
            + $"tip {hero.Owner.GetInChildren<BowmanRig>() != null}");
        yield return Wait.For(film.Shoot("bowman", "scale", hero.Owner, .5f, null, 2.8f));
        swordsman.DestroyNow();
    }

    private float HeadHeight() => hero.Transform.PointToLocal(hero.Transform.Descendant("Head")!.Position).Y;

    private void PlaceHero() => StageKit.Place(hero, Mark, Vector3.UnitX);

    private SceneObject LockOnDummy()
    {
        var dummy = StageKit.SpawnDummy(Mark + new Vector3(9, 0, 0), -Vector3.UnitX);
        hero.LockedTarget = dummy.Get<CombatTargetComponent>();
        return dummy;
    }

    private IEnumerator<Wait> Film(string action, float seconds, IEnumerator<Wait>? drive = null) =>
        film.Shoot("bowman", action, hero.Owner, seconds, drive);

    /// <summary>Lets the body draw, and loose an arrow after some seconds, whatever class its hero has.</summary>
    private IEnumerator<Wait> Shot(float drawSeconds, float looseTime)
    {
        var (rig, bow, body, startedAt) = (hero.Get<RigAnimator>()!, hero.Owner.GetInChildren<BowmanRig>()!, hero.Transform, Clock.Now);
        var (chest, held) = (body.Descendant("Spine02")!, body.Descendant("HandArrow")!);
        yield return Wait.Seconds(.1f);
        rig.Windup(RigAnimator.Action.Throw, drawSeconds);
        yield return Wait.Seconds(drawSeconds + .05f);
        driver.LogEvent(
            $"bowman shot: full draw [{rig.Describe()}] "
            + $"chest {Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(Ground.Flat(chest.Forward))):0} deg, nocked={bow.ArrowNocked}, "
            + $"tip {body.PointToLocal(bow.ArrowTip).Format()} (actor space), "
            + $"along {body.DirectionToLocal(held.Forward).Format()}");
        while (Clock.Now - startedAt < looseTime) yield return Wait.Frame;
        var (arrow, look) = (new SceneObject("Arrow").Add<MeshRenderer>(), held.Owner.Get<MeshRenderer>()!);
        (arrow.Mesh, arrow.Material) = (look.Mesh, look.Material);
        arrow.Transform.Place(held.Position, Rotations.Look(body.Forward));
        rig.Release(contactIn: 0, recover: .45f);
        yield return Wait.Frame;
        driver.LogEvent($"bowman shot: loosed [{rig.Describe()}] nocked={bow.ArrowNocked}");
        for (var until = Clock.Now + .6f; Clock.Now < until;)
        {
            arrow.Transform.Position += 12 * Clock.Delta * body.Forward;
            yield return Wait.Frame;
        }
        arrow.Owner.Destroy();
    }

    /// <summary>Films a bowman who draws at a foe he has locked on to, and keeps walking.</summary>
    private IEnumerator<Wait> Draw(string name, Vector2 stick, Vector3 offset)
    {
        StageKit.Place(hero, Mark + offset, Vector3.UnitX);
        var dummy = LockOnDummy();
        yield return Wait.Seconds(1.2f);
        commands.Move = stick;
        yield return Wait.Seconds(.4f);
        film.GameView = film.ShowsFront = true;
        var trace = driver.Run(Trace(name));
        yield return Wait.For(Film(name, 2.4f, hero.Class != HeroClass.Bowman ? Shot(1, 1.7f) : StageKit.Script(
            (.1f, () => commands.AttackDown = true), (1.7f, () => commands.AttackDown = false))));
        trace.Stop();
        film.GameView = film.ShowsFront = false;
        driver.LogEvent($"bowman {name}: facing {hero.Transform.Forward.Format()}, cadence {hero.Get<RigAnimator>()!.Cadence:0.0}/s");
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
            var hips = Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(Ground.Flat(rightLeg.Position - leftLeg.Position)) - 90);
            float move = 0, legAngle = 0, arrowAngle = 0, slip = 0;
            if (bodyVelocity.Length() > MinWalkSpeed)
            {
                // Legs that walk straight back are as right as legs that walk ahead.
                move = Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(bodyVelocity));
                legAngle = Angles.Shortest(0, 2 * Angles.Shortest(hips, move)) / 2;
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
                $"shot trace {name} t={Clock.Now - startedAt:0.0}: move {move:0} hips {hips:0} legs-off {legAngle:0} "
                + $"arrow {(handArrow.Owner.ActiveSelf ? $"{arrowAngle:0}" : "-")} slip {slip:0.00} m/s, {bodyVelocity.Length():0.0} m/s, "
                + $"facing {Ground.Yaw(body.Forward):0}; so far arrow max {maxArrowAngle:0}, legs max {maxLegAngle:0}, slip max {maxSlip:0.00}");
        }

        static Vector3 Speed(Vector3 position, Vector3 previous) => Ground.Flat(position - previous) / MathF.Max(Clock.Delta, 1e-4f);
    }
}
