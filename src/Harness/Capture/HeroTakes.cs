using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films everything that a hero's buttons can make him do, and how he takes blows.</summary>
internal sealed class HeroTakes(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private static readonly Vector3 Mark = StageKit.HeroMark, Offstage = new(0, 0, 40);

    private readonly PlayerController hero = driver.Hero;
    private SceneObject dummy = null!;

    public IEnumerator<Wait> FilmAll()
    {
        film.Back = film.GameView = film.ShowsFront = true;
        dummy = StageKit.SpawnDummy(Offstage, Vector3.UnitZ);
        PlaceHero();
        yield return Wait.For(new ClipSurvey(driver, film, "hero", hero.Owner, 2.4f).Play());
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("idle", 1.4f));
        yield return Wait.For(Move("walk", new(.4f, 0), 2));
        yield return Wait.For(Move("run", Vector2.UnitX, 2));
        yield return Wait.For(Turn());
        yield return Wait.For(Attacks());
        // A dummy that still bleeds offstage would count as struck in the films that follow.
        dummy.DestroyNow();
        dummy = StageKit.SpawnDummy(Offstage, Vector3.UnitZ);
        PlaceHero();
        yield return Wait.Seconds(1);
        yield return Wait.For(Film("dodge", 1.1f, Dodge(Vector2.UnitX)));
        yield return Wait.For(hero.Class == HeroClass.Abrek ? Hiding() : Guarding());
        yield return Wait.For(Hits());
        dummy.Destroy();
    }

    /// <summary>Films three rolls of a hero who is locked on to a foe ahead.</summary>
    public IEnumerator<Wait> Dodges()
    {
        dummy = StageKit.SpawnDummy(Mark + new Vector3(9, 0, 0), -Vector3.UnitX);
        foreach (var (action, stick) in new[] { ("dodge-forward", Vector2.UnitY), ("dodge-side", Vector2.UnitX), ("dodge-back", -Vector2.UnitY) })
        {
            PlaceHero();
            LockOn();
            yield return Wait.Seconds(1.2f);
            yield return Wait.For(Film(action, .75f, Dodge(stick), 3));
        }
        RemoveDummy();
    }

    /// <summary>Films the guard as the player sees it, and logs whether a push interrupts a thrall's blow.</summary>
    public IEnumerator<Wait> GuardAndPush()
    {
        dummy = StageKit.SpawnDummy(Mark + new Vector3(2.2f, 0, 0), -Vector3.UnitX);
        PlaceHero();
        LockOn();
        yield return Wait.Seconds(1.2f);
        film.GameView = film.ShowsFront = true;
        yield return Wait.For(Film("guard-game", 1.4f, Hold(1)));
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("push-game", 1.2f, Push()));
        RemoveDummy();
        yield return Wait.For(PushThrall());
        film.GameView = film.ShowsFront = false;
    }

    /// <summary>Films the coat of a running hero, with thirty pictures a second.</summary>
    public IEnumerator<Wait> CoatRun()
    {
        dummy = StageKit.SpawnDummy(Mark + new Vector3(30, 0, 0), -Vector3.UnitX);
        StageKit.Place(hero, Mark - new Vector3(8, 0, 0), Vector3.UnitX);
        LockOn();
        yield return Wait.Seconds(1.2f);
        // The dummy is too far for the lock to last, so the stick alone decides where he runs.
        hero.SetCameraFacing(0);
        commands.Move = Vector2.UnitX;
        yield return Wait.Seconds(.8f);
        film.GameView = true;
        yield return Wait.For(Film("coat-run", 1.2f, period: 2));
        film.GameView = false;
        commands.Move = default;
        RemoveDummy();
    }

    public IEnumerator<Wait> Death()
    {
        PlaceHero();
        yield return Wait.For(Film("death", 4.4f, StageKit.Strike(hero.Owner, 1e7f, .1f)));
    }

    private IEnumerator<Wait> Film(string action, float seconds, IEnumerator<Wait>? actions = null, int period = 4) =>
        film.Shoot("hero", action, hero.Owner, seconds, actions, period: period);

    private void PlaceHero() => StageKit.Place(hero, Mark, Vector3.UnitX);

    private void Park() => StageKit.Place(dummy.Transform, Offstage, Vector3.UnitZ);

    private void LockOn() => hero.LockedTarget = dummy.Get<CombatTargetComponent>();

    private void RemoveDummy()
    {
        hero.LockedTarget = null;
        dummy.Destroy();
    }

    private IEnumerator<Wait> Move(string action, Vector2 stick, float seconds)
    {
        PlaceHero();
        commands.Move = stick;
        yield return Wait.For(Film(action, seconds));
        commands.Move = default;
        yield return Wait.Seconds(.4f);
    }

    private IEnumerator<Wait> Turn()
    {
        PlaceHero();
        commands.Move = Vector2.UnitX;
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("turn", 1.4f, StageKit.Script((.2f, () => commands.Move = -Vector2.UnitX))));
        commands.Move = default;
        yield return Wait.Seconds(.4f);
    }

    private IEnumerator<Wait> Attacks()
    {
        var kit = hero.Kit;
        float[] blowSeconds =
            [.. Enumerable.Range(1, 3).Select(blow => kit.LightDuration * MeleeKit.LightPace * (kit.ContactShare(blow) + kit.RecoverShare(blow)))];
        yield return Wait.For(Attack(
            "light-combo", MathF.Max(2.2f, blowSeconds.Sum() + 1.3f),
            StageKit.Script((0, Light), (blowSeconds[0] - .2f, Light), (blowSeconds[0] + blowSeconds[1] - .2f, Light))));
        yield return Wait.For(Attack("light-from-run", 2.2f, RunningLight(1.9f)));
        yield return Wait.For(Attack("light-from-run-60fps", 1, RunningLight(.95f), 1));
        yield return Wait.For(Attack("light-combo-60fps", 1, StageKit.Script((0, Light), (.35f, Light)), 1));
        yield return Wait.For(Attack("heavy-charged", 2.6f, commands.Heavy(1.7f)));
        yield return Wait.For(Attack("heavy-tap", 1.6f, commands.Heavy(.1f)));
        yield return Wait.For(Attack("button-tap-light", 1, StageKit.Script((0, Down), (.1f, Up))));
        yield return Wait.For(Attack("button-hold-heavy", 2.6f, StageKit.Script((0, Down), (1.6f, Up))));
        yield return Wait.For(Attack(
            "button-heavy-guard-cancel", 1.8f,
                StageKit.Script((0, Down), (.5f, () => commands.Guard = true), (1, Up), (1.4f, () => commands.Guard = false))));
        if (BoonCatalog.ById("whirlwind") is not { } whirlwind) yield break;
        RewardChoice.From(whirlwind).Grant(hero);
        yield return Wait.For(Attack("whirlwind", 1.4f, StageKit.Script((0, () => commands.Pending.PressAbility(0)))));

        void Light() => commands.Pending.LightAttack = true;

        void Down() => commands.AttackDown = true;

        void Up() => commands.AttackDown = false;

        IEnumerator<Wait> RunningLight(float stopTime) => StageKit.Script(
            (0, () => commands.Move = -Vector2.UnitX), (.6f, Light), (stopTime, () => commands.Move = default));
    }

    private IEnumerator<Wait> Attack(string action, float seconds, IEnumerator<Wait> drive, int period = 4)
    {
        PlaceHero();
        StageKit.Place(dummy.Transform, Mark + new Vector3(1.7f, 0, 0), -Vector3.UnitX);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film(action, seconds, drive, period));
        commands.Move = default;
        yield return Wait.Seconds(.6f);
    }

    private IEnumerator<Wait> Dodge(Vector2 stick)
    {
        yield return Wait.Seconds(.15f);
        commands.Move = stick;
        commands.Pending.Dodge = true;
        yield return Wait.Frame;
        commands.Move = default;
    }

    private IEnumerator<Wait> Hold(float seconds) =>
        StageKit.Script((.15f, () => commands.Guard = true), (.15f + seconds, () => commands.Guard = false));

    private IEnumerator<Wait> Push() => StageKit.Script(
        (0, () => commands.Guard = true), (.35f, () => commands.Pending.LightAttack = true), (1, () => commands.Guard = false));

    private IEnumerator<Wait> Guarding()
    {
        PlaceHero();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("guard", 1.4f, Hold(1)));
        PlaceHero();
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("push", 1.2f, Push()));
    }

    private IEnumerator<Wait> Hiding()
    {
        yield return Wait.Seconds(hero.VanishReadyIn);
        PlaceHero();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("vanish", .9f, StageKit.Script((0, () => commands.Guard = true), (.2f, () => commands.Guard = false))));
        commands.Move = new(.4f, 0);
        yield return Wait.For(Film("sneak-walk", 1));
        commands.Move = Vector2.UnitX;
        yield return Wait.For(Film("sneak-run", 1));
        commands.Move = default;
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("opener", 1.4f, StageKit.Script((0, () => commands.Pending.LightAttack = true))));
    }

    private IEnumerator<Wait> Hits()
    {
        Park();
        PlaceHero();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("hit", 1.1f, StageKit.Strike(hero.Owner, 12, .15f)));
        foreach (var (action, side, damage) in new[]
        {
            ("hit-side", Vector3.UnitZ, 12), ("hit-side-right", -Vector3.UnitZ, 12), ("hit-heavy", Vector3.UnitX, .2f * hero.Health!.MaxHealth),
        })
        {
            PlaceHero();
            StageKit.Place(dummy.Transform, Mark + 1.4f * side, -side);
            yield return Wait.Seconds(.3f);
            yield return Wait.For(Film(action, side.X > 0 ? 1.3f : 1.1f, StageKit.Strike(hero.Owner, damage, .15f, dummy)));
        }
    }

    private IEnumerator<Wait> PushThrall()
    {
        var foe = StageKit.SpawnFoe(driver, FighterTemplates.Thrall, 6);
        var thrall = foe.Get<ThrallWarrior>()!;
        hero.LockedTarget = foe.Get<CombatTargetComponent>();
        commands.Guard = true;
        yield return Wait.For(StageKit.Until(() => thrall.IsWindingUp, 10));
        var (wasWindingUp, strikeIn) = (thrall.IsWindingUp, (float)(thrall.StrikeAt - Clock.Now));
        var (healthBefore, pushedAt) = (hero.Health!.CurrentHealth, Clock.Now);
        commands.Pending.LightAttack = true;
        yield return Wait.Frame;
        yield return Wait.Frame;
        var isInterrupted = wasWindingUp && !thrall.IsWindingUp;
        commands.Guard = false;
        yield return Wait.For(Film("push-thrall", 1.6f, StageKit.Until(() => thrall.IsWindingUp, 1.6f)));
        yield return Wait.For(StageKit.Until(() => thrall.IsWindingUp, 6));
        driver.LogEvent(
            $"push check: thrall winding={wasWindingUp} (strike due in {strikeIn:0.00}s) at the push; windup cut={isInterrupted}; next windup "
            + $"{(thrall.IsWindingUp ? $"{Clock.Now - pushedAt:0.00}s" : "none in 7.6s")} after the push; "
            + $"hero health {healthBefore:0} -> {hero.Health.CurrentHealth:0}");
        hero.LockedTarget = null;
        foe.Destroy();
    }
}
