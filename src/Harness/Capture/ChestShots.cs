using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Photographs the hoard in several places, and in one of them through its whole life: sealed, amid foes, unsealed, claimed, and in the
/// next arena.
/// </summary>
internal sealed class ChestShots(RunDriver driver)
{
    private static readonly (string Label, string? Map, int Wave)[] Places =
        [("moor", null, 1), ("grove", "arena_grove", 2), ("bog", "arena_pillars", 3), ("canyon", "arena_canyon", 5)];

    private readonly ArenaMapDirector director = Find.First<ArenaMapDirector>()!;
    private readonly WorldCamera world = WorldCamera.Load(driver);
    private RewardChest chest = null!;

    public IEnumerator<Wait> Play()
    {
        RewardChest.OnChoicesOffered += TakeFirst;
        foreach (var (label, map, wave) in Places)
        {
            WorldCamera.ClearEnemies();
            ArenaMapDirector.ForcedMapName = map;
            director.BuildForWave(wave, force: map is not null);
            yield return Wait.Frames(10);
            yield return Wait.For(ShowSealed(label));
            if (map is null) yield return Wait.For(ShootWholeLife(label));
        }
        yield return Wait.For(NextArena());
        RewardChest.OnChoicesOffered -= TakeFirst;
        driver.Report.EndReason = "chest shots captured";
    }

    private static void TakeFirst(IReadOnlyList<RewardChoice> choices, Action<int> choose) => choose(0);

    private IEnumerator<Wait> ShowSealed(string label)
    {
        if (chest != null) chest.Owner.DestroyNow();
        chest = HoardTemplates.Chest.Spawn(director.HoardWorld, Quaternion.Identity).Get<RewardChest>()!;
        chest.SettleOnGround(director.ArenaFrame.Position);
        yield return Wait.Frames(5);
        yield return Wait.For(From($"sealed {label}", 4.5f));
        yield return Wait.For(Side($"sealed {label} side"));
    }

    private IEnumerator<Wait> ShootWholeLife(string label)
    {
        var (chestPosition, ahead, right) = (chest.Transform.Position, chest.Transform.Forward, chest.Transform.Right);
        foreach (var (kind, place) in new[] { (FighterTemplates.Giant, 3.2f * ahead + 1.5f * right),
            (FighterTemplates.Thralls[0], ahead - 2.4f * right), (FighterTemplates.Thralls[1], 2.6f * right - .5f * ahead) })
            StageKit.SetBrain(kind.Spawn(chestPosition + place, Rotations.Look(-Ground.Flat(chestPosition + place))), on: false);
        yield return Wait.Frames(3);
        yield return Wait.For(From($"fight {label}", 5.5f));
        WorldCamera.ClearEnemies();
        yield return Wait.For(From($"before unseal {label}", 4));
        chest.Unseal();
        foreach (var (seconds, moment) in new[] { (.2f, $"unseal {label} chain"), (.5f, $"unseal {label} lid"), (1.3f, $"open {label}") })
        {
            yield return Wait.Seconds(seconds);
            yield return Wait.For(world.Shoot(moment));
        }
        yield return Wait.For(Side($"open {label} side"));
        StageKit.Place(driver.Hero, chestPosition + 1.3f * ahead, -ahead);
        yield return Wait.For(StageKit.Until(() => chest.Claimed, 5));
        driver.LogEvent($"chest shots: claimed {chest.Claimed}");
        yield return Wait.Seconds(1);
        if (chest != null) yield return Wait.For(From($"claimed {label}", 4));
    }

    private IEnumerator<Wait> NextArena()
    {
        WorldCamera.ClearEnemies();
        ArenaMapDirector.ForcedMapName = null;
        director.BuildForWave(1, force: true);
        yield return Wait.Frames(10);
        var passage = director.OpenPassages([RouteNode.Battle], 2)[0];
        yield return Wait.Frames(30);
        StageKit.Place(driver.Hero, passage.Threshold + .3f * passage.Out, passage.Out);
        director.TravelThrough(passage, 2);
        StageKit.Place(driver.Hero, passage.Mouth + PassageTour.HandOverDistance * passage.Out, passage.Out);
        for (var until = Clock.RealNow + 20; (director.Staging || director.Travelling) && Clock.RealNow < until;) yield return Wait.Frame;
        yield return Wait.RealSeconds(1.6f);
        var frame = director.ArenaFrame.Position;
        driver.LogEvent($"chest shots: hand-over {director.LastHandOverMs:0.0} ms, arena frame ({frame.X:F1}, {frame.Y:F1}, {frame.Z:F1})");
        yield return Wait.For(ShowSealed("after hand-over"));
        chest.Unseal();
        yield return Wait.Seconds(1.9f);
        yield return Wait.For(From("open after hand-over", 4.5f));
    }

    private IEnumerator<Wait> From(string label, float distance) =>
        world.Before(label, chest.Transform.Position, chest.Transform.Forward, distance);

    private IEnumerator<Wait> Side(string label)
    {
        var focus = chest.Transform.Position + .45f * Vector3.UnitY;
        return world.ShootFrom($"chest {label}", focus + 4.2f * chest.Transform.Right + 1.2f * chest.Transform.Forward, focus, fieldOfView: 32);
    }
}
