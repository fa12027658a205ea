using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Tests whether the hero walks where the stick points on the screen, both freely and while he is locked on to a foe.</summary>
internal sealed class LockMove(RunDriver driver)
{
    /// <summary>Degrees by which the hero may walk elsewhere than the stick points, and degrees by which the view is turned.</summary>
    private const float Tolerance = 15, ViewYaw = 37;
    private const int PushFrames = 15;

    private static readonly Vector2[] Sticks =
    [
        new(1, 0), new(-1, 0), new(0, 1), new(0, -1),
        Vector2.Normalize(new(1, 1)), Vector2.Normalize(new(-1, 1)), Vector2.Normalize(new(1, -1)), Vector2.Normalize(new(-1, -1)),
    ];

    private static readonly (string Name, float Bearing, bool Lock, float Settle)[] Cases =
    [
        ("free", 0, false, 1), ("lock ahead", 0, true, 1.5f), ("lock right", 90, true, 1.5f), ("lock diagonal", 135, true, 1.5f),
        ("lock behind", 180, true, 1.5f), ("lock left", 270, true, 1.5f), ("lock blending in", 180, true, 0),
    ];

    private readonly PlayerController hero = driver.Hero;
    private ScriptedCommands commands = null!;
    private SceneObject giant = null!;
    private int pushes;
    private (float Error, string Row) worst = (0, "");

    public IEnumerator<Wait> Play()
    {
        driver.LogEvent("lockmove: stick heading vs the rendering camera, free and locked");
        commands = StageKit.Prepare(driver);
        yield return Wait.Seconds(.5f);
        giant = StageKit.SpawnFoe(driver, FighterTemplates.Giant, 7);
        StageKit.SetBrain(giant, on: false);
        giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(1_000_000, 1_000_000);
        foreach (var (name, bearing, isLocked, settle) in Cases)
        {
            yield return Wait.For(SetUp(bearing, isLocked));
            if (isLocked && hero.LockedTarget == null)
            {
                driver.LogEvent($"lockmove: {name}: lock-on did not engage -> FAIL");
                worst = (999, name);
                continue;
            }
            if (settle > 0) yield return Wait.Seconds(settle);
            yield return Wait.For(PushAll(name));
            if (!isLocked || settle <= 0) continue;
            commands.Move = Vector2.UnitX;
            yield return Wait.Seconds(1.2f);
            commands.Move = default;
            yield return Wait.Seconds(.3f);
            yield return Wait.For(PushAll($"{name}, after strafing"));
        }
        if (hero.LockedTarget != null)
        {
            commands.Pending.ToggleLockOn = true;
            yield return Wait.Frame;
            yield return Wait.For(PushAll("lock blending out"));
        }
        driver.LogEvent(
            $"lockmove self-check: {pushes} pushes, worst {worst.Error:0.0} deg ({worst.Row}) -> {(worst.Error < Tolerance ? "PASS" : "FAIL")}");
    }

    private IEnumerator<Wait> SetUp(float bearing, bool isLocked)
    {
        if (hero.LockedTarget != null)
        {
            commands.Pending.ToggleLockOn = true;
            yield return Wait.Frame;
            yield return Wait.Frame;
        }
        StageKit.Place(hero, StageKit.FoeHeroMark, Vector3.UnitZ);
        hero.SetCameraFacing(ViewYaw);
        var direction = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, bearing + ViewYaw));
        StageKit.Place(giant.Transform, StageKit.FoeHeroMark + 7 * direction, -direction);
        StageKit.SnapCamera();
        yield return Wait.Frame;
        if (!isLocked) yield break;
        commands.Pending.ToggleLockOn = true;
        yield return Wait.Frame;
        yield return Wait.Frame;
    }

    private IEnumerator<Wait> PushAll(string row)
    {
        foreach (var stick in Sticks) yield return Wait.For(Push(stick, row));
    }

    private IEnumerator<Wait> Push(Vector2 stick, string row)
    {
        var (start, expected) = (hero.Transform.Position, Vector3.Zero);
        commands.Move = stick;
        for (var i = 0; i < PushFrames; i++)
        {
            yield return Wait.Frame;
            var camera = Camera.Main;
            if (camera == null) continue;
            expected += Clock.Delta * (Flat(camera.Transform.Right) * stick.X + Flat(camera.Transform.Forward) * stick.Y);
        }
        commands.Move = default;
        yield return Wait.Frame;
        var moved = Ground.Flat(hero.Transform.Position - start);
        var error = moved.Length() < .1f ? 180 : Angles.Between(moved, expected);
        var line =
            $"{row}: stick ({stick.X:0.00},{stick.Y:0.00}) expected {Ground.Yaw(expected):0} deg, "
            + $"actual {Ground.Yaw(moved):0} deg, error {error:0.0} deg";
        driver.LogEvent($"lockmove: {line}");
        pushes++;
        if (error > worst.Error) worst = (error, line);
        yield return Wait.Seconds(.2f);
    }

    private static Vector3 Flat(Vector3 direction) => Ground.Flat(direction).Unit();
}
