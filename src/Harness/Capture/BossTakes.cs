using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>The blows of the serpent and of the sword giant one by one, while the hero does what a player would against them.</summary>
internal sealed class BossTakes(RunDriver driver, EffectTakes takes, ScriptedCommands commands)
{
    private const string Death = "death";

    /// <summary>A film ends so long after the move, and at the latest after so many seconds.</summary>
    private const float After = 1.2f, Longest = 12;

    private static readonly Vector3 Mark = StageKit.HeroMark, Along = Vector3.UnitX;

    /// <summary>How far apart the two begin, and at which moments the hero rolls aside or strikes.</summary>
    private static readonly
        (string Name, float Apart, float Height, Func<SeskaMoves, IEnumerator<Wait>> Move, float[] Rolls, float[] Blows)[]
        Sword =
        [
            ("walk", 15, 8, static she => she.Approach(3.5f, 3.4f), [], []),
            ("leap", 12, 9, static she => Both(she.Leap(), she.HopIfEscaped), [1], []),
            ("combo", 4, 8, static she => she.Sweeps(4, spinLast: true), [], []),
            ("knees", 3.2f, 7, static she => she.Spin(), [], [.1f, 1.9f, 2.3f, 2.7f]),
            ("spin-zoom", 3.2f, 4.5f, static she => she.Spin(), [], []),
            ("guard", 3.2f, 7, static she => she.Guard(), [], [.4f, .9f, 1.4f]),
            ("thrust", 9, 8, static she => she.Thrust(), [.7f], []),
            ("guard-thrust", 3.2f, 9, static she => she.Pattern("guard-thrust"), [], [.4f]),
            ("feint-leap", 5, 9, static she => she.Pattern("feint-leap"), [], []),
            ("leap-combo", 12, 9, static she => she.Pattern("leap-combo"), [1], []),
            (Death, 3.5f, 7, Fall, [], []),
        ];

    /// <summary>How far before his neck the hero stands.</summary>
    private static readonly (string Name, float Apart, float After, float Height, string[] Moves, float[] Rolls)[] Serpent =
    [
        ("track", 9, 7, 7.5f, [], [2.2f, 5.6f]), ("flame", 9, After, 7.5f, ["flame"], [1.2f]), ("sweep", 5.8f, 3, 11, ["sweep"], []),
        ("bite", 6, After, 7.5f, ["bite"], [.9f]), ("flinch", 9, After, 7.5f, ["flinch", "flinch"], []),
        (Death, 9, After, 7.5f, ["death"], []),
    ];

    private readonly PlayerController hero = driver.Hero;
    private readonly SceneObject focus = new("BossTakeFocus");

    public static IEnumerable<string> SwordNames => Sword.Select(static take => take.Name);

    public IEnumerator<Wait> SwordGiant()
    {
        Frame(12, 2.4f);
        var giant = Troupe.SwordGiant.Spawn(Mark + 15 * Along, Turns.Look(-Along));
        StageKit.SetBrain(giant, on: false);
        giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(100_000, 100_000);
        var moves = giant.Get<SeskaMoves>().OrNull() ?? giant.Add<SeskaMoves>();
        moves.Target = hero.Transform;
        var (take, began) = ("setup", Clock.Now);
        moves.Beat += (beat, detail) => driver.LogEvent($"seska {take} t={Clock.Now - began:0.00} {beat} {detail}");
        yield return Wait.Seconds(1);
        var wanted = Takes.Split(Switches.SeskaTakes.Word);
        foreach (var (name, apart, height, move, rolls, blows) in Sword)
        {
            if (giant == null || wanted.Length > 0 && !wanted.Contains(name)) continue;
            StageKit.Place(hero, Mark, Along);
            StageKit.Place(giant.Transform, Mark + apart * Along, -Along);
            StageKit.SnapCamera();
            yield return Wait.Seconds(.6f);
            (take, began) = (name, Clock.Now);
            focus.Transform.Position = Mark + apart / 2 * Along;
            yield return Wait.For(Film($"seska-{name}", After, height, move(moves), rolls, blows));
            if (name == Death) driver.Pictures.Shoot("seska-felled");
            if (giant != null)
                driver.LogEvent($"seska {name} done: {Vector3.Distance(hero.Transform.Position, giant.Transform.Position):0.0} m apart");
        }
        if (giant != null) giant.DestroyNow();
        focus.Destroy();
    }

    public IEnumerator<Wait> FireSerpent()
    {
        Frame(11, 2.6f);
        var body = Troupe.Serpent.Spawn(Mark + 9 * Along, Turns.Look(-Along));
        var (rig, moves) = (body.Get<SerpentRig>()!, body.Get<SarmakMoves>()!);
        rig.Target = hero.Transform;
        yield return Wait.Seconds(1);
        driver.LogEvent(
            $"sarmak: unit {rig.Unit:0.00} m, neck base {Vector3.Distance(rig.NeckBasePosition, hero.Transform.Position):0.0} m from the hero, "
            + $"reach {rig.Reach:0.0} m, sweep reach {SarmakMoves.SweepReach:0.0} m");
        foreach (var (name, apart, after, height, acts, rolls) in Serpent)
        {
            StageKit.Place(hero, Ground.Flat(rig.NeckBasePosition) - apart * Along, Along);
            StageKit.SnapCamera();
            yield return Wait.Seconds(.8f);
            focus.Transform.Position = Vector3.Lerp(hero.Transform.Position, Ground.Flat(body.Transform.Position), .55f);
            yield return Wait.For(Film($"sarmak-{name}", after, height, InTurn(moves, acts), rolls, []));
            driver.LogEvent(
                $"sarmak {name}: head {rig.MouthPosition.Y:0.0} m up, "
                + $"{Vector3.Distance(rig.MouthPosition, hero.Transform.Position):0.0} m from the hero");
        }
        body.Destroy();
        focus.Destroy();
    }

    private static IEnumerator<Wait> Fall(SeskaMoves she)
    {
        she.Get<HealthComponent>()!.SetCurrentAndMaxHealth(20, 100_000);
        yield return Wait.Seconds(.5f);
        she.Get<DamageReceiverComponent>()!.ApplyDamage(new(40, canEvade: false));
    }

    private static IEnumerator<Wait> Both(IEnumerator<Wait> first, Func<IEnumerator<Wait>> then)
    {
        yield return Wait.For(first);
        yield return Wait.For(then());
    }

    private static IEnumerator<Wait> InTurn(SarmakMoves moves, string[] acts)
    {
        foreach (var act in acts)
        {
            yield return Wait.For(moves.Play(act));
            yield return Wait.Seconds(.5f);
        }
    }

    private void Frame(float distance, float lookHeight)
    {
        hero.SetCameraFacing(90);
        StageKit.Place(hero, Mark, Along);
        var camera = Find.First<ThirdPersonCamera>()!;
        (camera.Distance, camera.LookHeight) = (distance, lookHeight);
        StageKit.SnapCamera();
    }

    private IEnumerator<Wait> Film(string action, float after, float height, IEnumerator<Wait> move, float[] rolls, float[] blows)
    {
        (float At, Action Do)[] moments =
        [
            .. rolls.SelectMany(at => new (float, Action)[]
            {
                (at, () => (commands.Move, commands.Pending.Dodge) = (-Vector2.UnitX, true)), (at + .4f, () => commands.Move = default),
            }),
            .. blows.Select(at => (at, (Action)(() => commands.Pending.LightAttack = true))),
        ];
        var hands = driver.Run(StageKit.Script([.. moments.OrderBy(static moment => moment.At)]));
        yield return Wait.For(takes.Film(action, focus, Longest, ToItsEnd(), height));
        hands.Stop();
        commands.Move = default;

        IEnumerator<Wait> ToItsEnd()
        {
            yield return Wait.For(move);
            yield return Wait.Seconds(after);
            takes.Cut();
        }
    }
}
