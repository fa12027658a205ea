using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Lets every kind of body stand, move, strike, flinch and fall, while a <see cref="LandedProbe"/> measures how far its feet are from
/// the ground.
/// </summary>
internal sealed class LandedStage(RunDriver driver)
{
    private const float Deadly = 1e7f;

    private static readonly Vector3 Mark = StageKit.HeroMark, Ahead = Vector3.UnitX;

    private readonly PlayerController hero = driver.Hero;
    private readonly LandedProbe probe = LandedProbe.Load(driver);
    private ScriptedCommands commands = null!;

    public IEnumerator<Wait> Play()
    {
        commands = StageKit.Prepare(driver);
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Hero());
        yield return Wait.For(Kinsman());
        foreach (var kind in new[] { "giant", "thrall", "slinger" }) yield return Wait.For(Foe(kind));
        var boss = StageKit.SpawnFoe(driver, FighterTemplates.Giant, 14);
        boss.Get<UlmarGiant>()!.ApplyAffix(UlmarAffix.Warlord);
        yield return Wait.For(IdleAndWalk("giant-boss", boss));
        boss.Destroy();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Gorge());
        hero.SetCameraFacing(0);
        StageKit.Place(hero, Mark, Ahead);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(probe.Take("hero", "death", hero.Owner, 2.4f, StageKit.Strike(hero.Owner, Deadly, .1f)));
        driver.LogEvent($"landed stage done -> {Path.Combine(driver.OutputDirectory, "landed")}");
        driver.Report.EndReason = "landed probe captured";
    }

    private IEnumerator<Wait> Hero()
    {
        StageKit.Place(hero, Mark, Ahead);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(probe.Take("hero", "idle", hero.Owner, 1.4f, shoot: true));
        yield return Wait.For(Gait("walk", Mark, Ahead, new(.4f, 0), 2));
        yield return Wait.For(Gait("run", Mark, Ahead, Vector2.UnitX, 2));
        StageKit.Place(hero, Mark, Ahead);
        var dummy = StageKit.SpawnDummy(Mark + 1.7f * Ahead, -Ahead);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(probe.Take("hero", "light-combo", hero.Owner, 2.2f, commands.Combo()));
        dummy.Destroy();
        yield return Wait.Seconds(.6f);
        StageKit.Place(hero, Mark, Ahead);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(probe.Take("hero", "hit", hero.Owner, 1.1f, StageKit.Strike(hero.Owner, 12, .15f)));
    }

    private IEnumerator<Wait> Gait(string state, Vector3 start, Vector3 facing, Vector2 stick, float seconds)
    {
        StageKit.Place(hero, start, facing);
        commands.Move = stick;
        yield return Wait.For(probe.Take("hero", state, hero.Owner, seconds, shoot: true));
        commands.Move = default;
        yield return Wait.Seconds(.4f);
    }

    private IEnumerator<Wait> Kinsman()
    {
        if (AllyTakes.Find().OrNull() is not { } ally)
        {
            driver.LogEvent("landed: no ally in scene");
            yield break;
        }
        StageKit.Place(hero, Mark, Ahead);
        StageKit.Place(ally, Mark - 2.2f * Ahead, Ahead);
        ally.Owner.SetActive(true);
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(probe.Take("ally", "idle", ally.Owner, 1.4f, shoot: true));
        commands.Move = Vector2.UnitX;
        yield return Wait.For(probe.Take("ally", "follow-run", ally.Owner, 2.2f, shoot: true));
        commands.Move = default;
        yield return Wait.Seconds(1.2f);
        var dummy = StageKit.SpawnDummy(ally.Transform.Position + 1.6f * Ahead, -Ahead);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(probe.Take("ally", "attack", ally.Owner, 2.6f));
        dummy.Destroy();
        yield return Wait.Seconds(.5f);
        yield return Wait.For(probe.Take("ally", "hit", ally.Owner, 1.1f, StageKit.Strike(ally.Owner, 6, .15f)));
        yield return Wait.For(probe.Take("ally", "death", ally.Owner, 2.4f, StageKit.Strike(ally.Owner, Deadly, .1f)));
        ally.Owner.SetActive(false);
    }

    private IEnumerator<Wait> IdleAndWalk(string kind, SceneObject foe)
    {
        StageKit.SetBrain(foe, on: false);
        yield return Wait.Seconds(.4f);
        yield return Wait.For(probe.Take(kind, "idle", foe, 1.4f, shoot: true));
        StageKit.SetBrain(foe, on: true);
        yield return Wait.For(probe.Take(kind, "walk", foe, 2, shoot: true));
    }

    private IEnumerator<Wait> Foe(string kind)
    {
        var foe = FoeTakes.Spawn(driver, kind, 14);
        yield return Wait.For(IdleAndWalk(kind, foe));
        if (kind == "slinger")
        {
            yield return Wait.For(StageKit.Until(() => foe == null || Vector3.Distance(foe.Transform.Position, StageKit.FoeHeroMark) < 12, 8));
            yield return Wait.For(probe.Take(kind, "throw", foe, 3.6f));
        }
        else
        {
            var telegraph = foe.Get<Foe>()!;
            yield return Wait.For(StageKit.Until(() => telegraph.IsWindingUp, 10));
            yield return Wait.For(probe.Take(kind, "windup-attack", foe, MathF.Max((float)(telegraph.StrikeAt - Clock.Now), 0) + 1.3f));
        }
        foe.DestroyNow();
        foe = FoeTakes.Spawn(driver, kind, 9);
        yield return Wait.Seconds(.5f);
        var damage = kind switch { "giant" => 60, "thrall" => 20, _ => 12 };
        yield return Wait.For(probe.Take(kind, "flinch", foe, 1.2f, StageKit.Strike(foe, damage, .15f, hero.Owner)));
        yield return Wait.For(probe.Take(kind, "death", foe, 3, StageKit.Strike(foe, Deadly, .1f, hero.Owner)));
        if (foe != null) foe.Destroy(.1f);
        yield return Wait.Seconds(.3f);
    }

    /// <summary>Measures the hero, a thrall and a giant at the mouth of a gorge, where the ground changes.</summary>
    private IEnumerator<Wait> Gorge()
    {
        var passage = ArenaPassage.All.FirstOrDefault(static passage => passage is not ExitGate).OrNull() ?? ArenaPassage.All.FirstOrDefault();
        if (passage == null)
        {
            driver.LogEvent("landed: no passage in the scene");
            yield break;
        }
        var (mouth, outward) = (passage.Mouth, (passage.Out with { Y = 0 }).Unit());
        driver.LogEvent($"landed gorge: {passage.Name} mouth {mouth.Format()} out {outward.Format()}");
        hero.SetCameraFacing(Ground.Yaw(outward));
        StageKit.Place(hero, mouth + 3 * outward, outward);
        yield return Wait.Seconds(.4f);
        yield return Wait.For(probe.Take("hero", "idle", hero.Owner, 1.4f, shoot: true));
        yield return Wait.For(Gait("walk", mouth + 1.5f * outward, outward, new(0, .4f), 2));
        yield return Wait.For(Gait("run", mouth + outward, outward, Vector2.UnitY, .9f));
        foreach (var (kind, template) in new[] { ("thrall", FighterTemplates.Thrall), ("giant", FighterTemplates.Giant) })
        {
            var foe = StageKit.SpawnFoe(driver, template!, 14);
            StageKit.Place(foe.Transform, mouth + 6 * outward, -outward);
            StageKit.Place(hero, mouth - 3 * outward, outward);
            yield return Wait.For(IdleAndWalk(kind, foe));
            foe.DestroyNow();
            yield return Wait.Seconds(.3f);
        }
    }
}
