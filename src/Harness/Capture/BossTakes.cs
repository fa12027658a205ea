using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films the moves of the serpent and of the sword giant one by one, while the hero does what a player would against them.</summary>
internal sealed class BossTakes(RunDriver driver, EffectTakes takes, ScriptedCommands commands)
{
    private const string Death = "death";

    private static readonly Vector3 Mark = StageKit.HeroMark, Ahead = Vector3.UnitX;

    /// <summary>
    /// Films of the sword giant, each with the metres between her and the hero at first, its length in seconds, and the buttons that he
    /// presses at given seconds.
    /// </summary>
    private static readonly
        (string Name, float Apart, float Seconds, float Height, Func<SeskaMoves, IEnumerator<Wait>> Move, (float At, Press What)[] Hands)[]
        SwordGiantTakes =
        [
            ("walk", 15, 3.6f, 8, static she => she.Approach(3.5f, 3.4f), []),
            ("leap", 12, 3.85f, 9, static she => RunBoth(she.Leap(), she.HopIfEscaped), [(.63f, Press.RollLeft), (.98f, Press.Halt)]),
            ("combo", 4, 5.92f, 8, static she => she.Sweeps(4, spinLast: true), []),
            ("knees", 3.2f, 4.49f, 7, static she => she.Spin(),
                [(.1f, Press.Strike), (2.2f, Press.Strike), (2.6f, Press.Strike), (3, Press.Strike)]),
            ("spin-zoom", 3.2f, 3.29f, 4.5f, static she => she.Spin(), []),
            ("guard", 3.2f, 2.6f, 7, static she => she.Guard(), [(.4f, Press.Strike), (.9f, Press.Strike), (1.4f, Press.Strike)]),
            ("thrust", 9, 2.46f, 8, static she => she.Thrust(), [(.39f, Press.RollRight), (.79f, Press.Halt)]),
            ("guard-thrust", 3.2f, 4.46f, 9, static she => she.Pattern("guard-thrust"),
                [(.4f, Press.Strike), (.8f, Press.Back), (1.9f, Press.Halt)]),
            ("feint-leap", 5, 5, 9, static she => she.Pattern("feint-leap"), [(.1f, Press.Back), (.9f, Press.Halt)]),
            ("leap-combo", 12, 5.5f, 9, static she => she.Pattern("leap-combo"), [(.63f, Press.RollLeft), (.98f, Press.Halt)]),
            (Death, 3.5f, 3.5f, 7, Fall, []),
        ];

    /// <summary>
    /// Films of the serpent, each with the metres between its neck and the hero at first, or 0 for his usual place, its length in seconds,
    /// and the buttons that he presses at given seconds. He leaves the lane of its fire as soon as that no longer turns.
    /// </summary>
    private static readonly
        (string Name, float Apart, float Seconds, float Height, string[] Moves, (float At, Press What)[] Hands)[]
        SerpentTakes =
        [
            ("track", 0, 7, 7.5f, [], [(0, Press.Left), (2.2f, Press.Right), (5.6f, Press.Left), (6.6f, Press.Halt)]),
            ("flame", 0, 3.7f, 7.5f, ["flame"], [(0, Press.Left), (.94f, Press.RollRight), (1.5f, Press.Halt)]),
            ("sweep", 5.8f, 6.4f, 11, ["sweep"], [(.15f, Press.Back), (1.5f, Press.Halt)]),
            ("bite", 7.8f, 2.43f, 7.5f, ["bite"], [(.88f, Press.RollLeft), (1.4f, Press.Halt)]),
            ("flinch", 0, 2.2f, 7.5f, ["flinch", "flinch"], []), (Death, 0, 6.2f, 7.5f, ["death"], []),
        ];

    private readonly PlayerController hero = driver.Hero;
    private readonly SceneObject focus = new("BossTakeFocus");

    private enum Press
    {
        Left, Right, Back, Halt, RollLeft, RollRight, Strike,
    }

    public static IEnumerable<string> SwordNames => SwordGiantTakes.Select(static take => take.Name);

    public IEnumerator<Wait> SwordGiant()
    {
        SetCamera("seska", 12, 2.4f);
        var giant = FighterTemplates.SwordGiant.Spawn(Mark + 15 * Ahead, Rotations.Look(-Ahead));
        StageKit.SetBrain(giant, on: false);
        giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(100_000, 100_000);
        var moves = giant.Get<SeskaMoves>().OrNull() ?? giant.Add<SeskaMoves>();
        moves.Target = hero.Transform;
        var (take, startedAt) = ("setup", Clock.Now);
        moves.Beat += (beat, detail) => driver.LogEvent($"seska {take} t={Clock.Now - startedAt:0.00} {beat} {detail}");
        yield return Wait.Seconds(1);
        var wanted = SettingValues.Split(Switches.SeskaTakes.Word);
        foreach (var (name, distance, seconds, height, move, presses) in SwordGiantTakes)
        {
            if (giant == null || wanted.Length > 0 && !wanted.Contains(name)) continue;
            StageKit.Place(hero, Mark, Ahead);
            StageKit.Place(giant.Transform, Mark + distance * Ahead, -Ahead);
            StageKit.SnapCamera();
            if (name == Death)
            {
                // Losing so much health looks and sounds like a blow, which the film must not show.
                take = "setup";
                giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(20, 100_000);
            }
            yield return Wait.Seconds(.6f);
            (take, startedAt) = (name, Clock.Now);
            var follower = driver.Run(StayBetween(giant.Transform));
            yield return Wait.For(Film($"seska-{name}", seconds, height, move(moves), presses));
            follower.Stop();
            if (giant != null)
                driver.LogEvent($"seska {name} done: {Vector3.Distance(hero.Transform.Position, giant.Transform.Position):0.0} m apart");
        }
        driver.Pictures.Shoot("seska-felled");
        // The picture is taken at the end of this frame, so she stays until then.
        yield return Wait.Frame;
        if (giant != null) giant.DestroyNow();
        focus.Destroy();
    }

    public IEnumerator<Wait> FireSerpent()
    {
        SetCamera("sarmak", 11, 2.6f);
        var body = FighterTemplates.Serpent.Spawn(Mark + 9 * Ahead, Rotations.Look(-Ahead));
        var (rig, moves) = (body.Get<SerpentRig>()!, body.Get<SarmakMoves>()!);
        rig.Target = hero.Transform;
        yield return Wait.Seconds(1);
        driver.LogEvent(
            $"sarmak: unit {rig.Unit:0.00} m, neck base {Vector3.Distance(rig.NeckBasePosition, hero.Transform.Position):0.0} m from the hero, "
            + $"reach {rig.Reach:0.0} m, sweep reach {SarmakMoves.SweepReach:0.0} m");
        foreach (var (name, distance, seconds, height, acts, presses) in SerpentTakes)
        {
            StageKit.Place(hero, distance > 0 ? Ground.Flat(rig.NeckBasePosition) - distance * Ahead : Mark, Ahead);
            StageKit.SnapCamera();
            yield return Wait.Seconds(.8f);
            focus.Transform.Position = Vector3.Lerp(hero.Transform.Position, Ground.Flat(body.Transform.Position), .55f);
            yield return Wait.For(Film($"sarmak-{name}", seconds, height, InTurn(moves, acts), presses));
            driver.LogEvent(
                $"sarmak {name}: head {rig.MouthPosition.Y:0.0} m up, "
                + $"{Vector3.Distance(rig.MouthPosition, hero.Transform.Position):0.0} m from the hero");
        }
        body.Destroy();
        focus.Destroy();
    }

    private static IEnumerator<Wait> Fall(SeskaMoves moves)
    {
        moves.Get<DamageReceiverComponent>()!.ApplyDamage(new(40, canEvade: false));
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> RunBoth(IEnumerator<Wait> first, Func<IEnumerator<Wait>> then)
    {
        yield return Wait.For(first);
        yield return Wait.For(then());
    }

    private static IEnumerator<Wait> InTurn(SarmakMoves moves, string[] moveNames)
    {
        foreach (var moveName in moveNames)
        {
            yield return Wait.For(moves.Play(moveName));
            yield return Wait.Seconds(.5f);
        }
    }

    /// <summary>Keeps the middle of the picture between the hero and the giant.</summary>
    private IEnumerator<Wait> StayBetween(Transform giant)
    {
        while (giant != null)
        {
            focus.Transform.Position = Ground.Flat(hero.Transform.Position + giant.Position) / 2;
            yield return Wait.Frame;
        }
    }

    private void SetCamera(string boss, float distance, float lookHeight)
    {
        hero.SetCameraFacing(90);
        StageKit.Place(hero, Mark, Ahead);
        var camera = Find.First<ThirdPersonCamera>()!;
        driver.LogEvent(
            $"{boss}: gameplay camera pulled back to {distance:0} m, looking {lookHeight:0.0} m up "
            + $"(default {camera.Distance:0} m, {camera.LookHeight:0.0} m)");
        (camera.Distance, camera.LookHeight) = (distance, lookHeight);
        StageKit.SnapCamera();
    }

    private IEnumerator<Wait> Film(string action, float seconds, float height, IEnumerator<Wait> move, (float At, Press What)[] presses)
    {
        var playing = driver.Run(StageKit.Script([.. presses.Select(press => (press.At, (Action)(() => Do(press.What))))]));
        yield return Wait.For(takes.Film(action, focus, seconds, move, height));
        playing.Stop();
        commands.Move = default;
    }

    private void Do(Press press)
    {
        if (press == Press.Strike)
        {
            commands.Pending.LightAttack = true;
            return;
        }
        commands.Pending.Dodge = press is Press.RollLeft or Press.RollRight;
        commands.Move = press switch
        {
            Press.Left or Press.RollLeft => -Vector2.UnitX, Press.Right or Press.RollRight => Vector2.UnitX, Press.Back => -Vector2.UnitY,
            _ => default,
        };
    }
}
