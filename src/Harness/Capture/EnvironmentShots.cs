using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Photographs the five landscapes of the valley from the middle, from the rim, from behind a rock and a tree, in a fight, and from afar.
/// </summary>
internal static class EnvironmentShots
{
    private static readonly (string Label, string? Map, int Wave)[] Places =
        [("moor", null, 1), ("grove", "arena_grove", 2), ("bog", "arena_pillars", 3), ("frost", "arena_crescent", 4), ("ash", "arena_embers", 5)];

    private static readonly (string Name, float Yaw)[] Summits = [("lookback", 180), ("kazbek", 110), ("elbrus", -24)];

    /// <summary>Changes to the sun's shadows, which are photographed one by one to find out what draws a band across the ground.</summary>
    private static readonly (string Name, Func<RenderQuality, RenderQuality> Change)[] ShadowChanges =
    [
        ("noshadow", static usual => usual with { ShadowDistance = 0 }), ("cascade1", static usual => usual with { Cascades = 1 }),
        ("cascade2", static usual => usual with { Cascades = 2 }), ("otheredge", static usual => usual with { SoftShadows = !usual.SoftShadows }),
        ("range40", static usual => usual with { ShadowDistance = 40 }), ("nogate", static usual => usual),
    ];

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        driver.Expect(Switches.BandProbe);
        var world = WorldCamera.Load(driver);
        foreach (var (place, map, wave) in Places)
        {
            WorldCamera.ClearEnemies();
            Build(map, wave);
            yield return Wait.Frames(10);
            driver.LogEvent($"env {place} dressing: {RunTelemetry.DescribeGround()}");
            yield return Wait.For(world.Pose($"{place} centre", default, Vector3.UnitZ));
            yield return Wait.For(LookUp(driver, world, place));
            yield return Wait.For(world.Pose($"{place} edge", new(0, 0, 16), Vector3.UnitZ));
            if (map is null && Switches.BandProbe.On) yield return Wait.For(ProbeBands(driver, world, place));
            yield return Wait.For(world.ShootHeroBehind($"{place} behind-rock", static thing =>
                thing.Material?.Shader?.Name == "Roguelike/MossyRock" && thing.Bounds.Size.Y > .6f && thing.Bounds.Size.Length() < 6));
            yield return Wait.For(world.ShootHeroBehind(
                $"{place} behind-tree", static thing => FoliageMotion.Trees.Exists(tree => tree.Renderer == thing)));
            yield return Wait.For(Fight(driver, world, place, map is null));
            yield return Wait.For(world.ShootFrom($"env {place} wide", new(0, 15, -36), new(0, 1, 6)));
        }
        driver.Report.EndReason = "env shots captured";
    }

    /// <summary>Photographs the maps that ROGUELIKE_HARNESS_MAPSHOTS lists, from above and at a slant.</summary>
    public static IEnumerator<Wait> PlayMaps(RunDriver driver)
    {
        var (world, director) = (WorldCamera.Load(driver), Find.First<ArenaMapDirector>()!);
        var wave = 2;
        foreach (var map in SettingValues.Split(Switches.MapShots.Word))
        {
            WorldCamera.ClearEnemies();
            // Bosses are fought in the open arena.
            while (WaveManager.IsBossWave(wave)) wave++;
            Build(map, wave++);
            yield return Wait.Frames(10);
            var hoard = director.HoardWorld;
            StageKit.Place(driver.Hero, hoard, -Vector3.UnitZ);
            driver.LogEvent($"map shot {map}: built '{director.CurrentMap?.Name}', hoard at ({hoard.X:F1}, {hoard.Y:F1}, {hoard.Z:F1})");
            yield return Wait.For(world.ShootFrom($"env {map} top", new(0, 78, 0), default, Vector3.UnitZ));
            yield return Wait.For(world.ShootFrom($"env {map} oblique", new(0, 30, -44), new(0, 2, 0)));
        }
        driver.Report.EndReason = "map shots captured";
    }

    private static IEnumerator<Wait> ProbeBands(RunDriver driver, WorldCamera world, string place)
    {
        var usual = RenderSettings.Quality;
        driver.LogEvent($"band probe: {usual}, camera at {Camera.Main!.Transform.Position.Format()}");
        var gates = ArenaPassage.All.SelectMany(static passage => passage.Owner.GetAllInChildren<Renderer>()).ToList();
        foreach (var (name, change) in ShadowChanges)
        {
            RenderSettings.Quality = change(usual);
            foreach (var part in gates) part.ForcedOff = name == "nogate";
            yield return Wait.Frames(3);
            yield return Wait.For(world.Shoot($"{place} probe-{name}"));
        }
        RenderSettings.Quality = usual;
        foreach (var part in gates) part.ForcedOff = false;
        driver.MarkDone(Switches.BandProbe);
    }

    private static void Build(string? map, int wave)
    {
        ArenaMapDirector.ForcedMapName = map;
        Find.First<ArenaMapDirector>()!.BuildForWave(wave, force: map is not null);
    }

    /// <summary>
    /// Photographs the view towards the sky. If LOOKUP says by how many degrees to look up, the moor also gets the view back and those
    /// of both high summits.
    /// </summary>
    private static IEnumerator<Wait> LookUp(RunDriver driver, WorldCamera world, string place)
    {
        var degrees = Switches.LookUp.Number ?? 17;
        world.Commands.Pending.CameraPitchDelta = -degrees;
        yield return Wait.Frames(20);
        yield return Wait.For(world.Shoot($"{place} lookup"));
        foreach (var (name, yaw) in Switches.LookUp.IsSet && place == "moor" ? Summits : [])
        {
            driver.Hero.SetCameraFacing(yaw);
            yield return Wait.Frames(20);
            yield return Wait.For(world.Shoot($"moor {name}"));
        }
        driver.Hero.SetCameraFacing(0);
        world.Commands.Pending.CameraPitchDelta = degrees;
        yield return Wait.Frames(2);
    }

    private static IEnumerator<Wait> Fight(RunDriver driver, WorldCamera world, string place, bool withLiveGiant)
    {
        StageKit.Place(driver.Hero, default, Vector3.UnitZ);
        driver.Hero.SetCameraFacing(0);
        StageKit.PlaceFourFoes();
        yield return Wait.Frames(30);
        world.Commands.Pending.LightAttack = true;
        yield return Wait.Frames(9);
        yield return Wait.For(world.Shoot($"{place} fight"));
        LogGrounding(driver, "staged (AI off)");
        WorldCamera.ClearEnemies();
        if (!withLiveGiant) yield break;
        FighterTemplates.Giant.Spawn(new(16, 0, -16), Quaternion.Identity);
        yield return Wait.Frames(90);
        LogGrounding(driver, "live (AI on)");
        WorldCamera.ClearEnemies();
    }

    /// <summary>Logs how high giants stand, to see whether they sink into the ground or hover.</summary>
    private static void LogGrounding(RunDriver driver, string situation)
    {
        foreach (var giant in Find.All<UlmarGiant>())
            driver.LogEvent(
                $"grounding {situation}: {giant.Name} root y {giant.Transform.Position.Y:F2}, mesh bottom {LandedSample.SkinOf(giant.Owner):F2}");
    }
}
