using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Photographs the five landscapes of the valley from the middle, from the rim, from behind a rock and a tree, in a fight, in a crowd,
/// before each great boss, and from afar.
/// </summary>
internal static class EnvironmentShots
{
    private static readonly (string Label, string? Map, int Wave)[] Places =
        [("moor", null, 1), ("grove", "arena_grove", 2), ("bog", "arena_pillars", 3), ("frost", "arena_crescent", 4), ("ash", "arena_embers", 5)];

    private static readonly (string Name, float Yaw)[] Summits = [("lookback", 180), ("kazbek", 110), ("elbrus", -24)];

    private static readonly (string Label, Func<RunDriver, WorldCamera, string, IEnumerator<Wait>> Take)[] Views =
    [
        ("centre", static (_, world, label) => world.Pose(label, default, Vector3.UnitZ)),
        ("lookup", LookUp),
        ("edge", static (_, world, label) => world.Pose(label, new(0, 0, 16), Vector3.UnitZ)),
        ("behind-rock", static (_, world, label) => world.ShootHeroBehind(label, static thing =>
            thing.Material?.Shader?.Name == "Roguelike/MossyRock" && thing.Bounds.Size.Y > .6f && thing.Bounds.Size.Length() < 6)),
        ("behind-tree", static (_, world, label) =>
            world.ShootHeroBehind(label, static thing => FoliageMotion.Trees.Exists(tree => tree.Renderer == thing))),
        ("fight", Fight),
        ("crowd", Crowd),
        ("bosses", Bosses),
        ("passage", Passage),
        ("wide", static (_, world, label) => world.ShootFrom($"env {label}", new(0, 15, -36), new(0, 1, 6))),
    ];

    /// <summary>Words that choose places and views, as in "bog,frost,fight".</summary>
    public static IEnumerable<string> Words => [.. Places.Select(static place => place.Label), .. Views.Select(static view => view.Label)];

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
        var requested = SettingValues.Split(Switches.EnvShots.Word);
        var places = Array.FindAll(Places, place => requested.Contains(place.Label));
        var views = Array.FindAll(Views, view => requested.Contains(view.Label));
        var world = WorldCamera.Load(driver);
        foreach (var (place, map, wave) in places.Length > 0 ? places : Places)
        {
            yield return Wait.For(ClearScene(driver));
            Build(map, wave);
            yield return Wait.For(WorldCamera.Settle(10));
            driver.LogEvent($"env {place} dressing: {RunTelemetry.DescribeGround()}");
            foreach (var (view, take) in views.Length > 0 ? views : Views) yield return Wait.For(take(driver, world, $"{place} {view}"));
            if (map is null && Switches.BandProbe.On) yield return Wait.For(ProbeBands(driver, world, place));
        }
        driver.Report.EndReason = "env shots captured";
    }

    /// <summary>Photographs the maps that ROGUELIKE_HARNESS_MAPSHOTS lists, from above and at a slant.</summary>
    public static IEnumerator<Wait> PlayMaps(RunDriver driver)
    {
        var (world, director) = (WorldCamera.Load(driver), Find.First<ArenaMapDirector>()!);
        foreach (var map in SettingValues.Split(Switches.MapShots.Word))
        {
            WorldCamera.ClearEnemies();
            Build(map, 2);
            yield return Wait.For(WorldCamera.Settle(10));
            StageKit.Place(driver.Hero, director.HoardWorld, -Vector3.UnitZ);
            driver.LogEvent($"map shot {map}: built '{director.CurrentMap?.Name}', hoard at {director.HoardWorld:F1}");
            yield return Wait.For(world.ShootFrom($"env {map} top", new(0, 78, 0), default, Vector3.UnitZ));
            yield return Wait.For(world.ShootFrom($"env {map} oblique", new(0, 30, -44), new(0, 2, 0)));
        }
        driver.Report.EndReason = "map shots captured";
    }

    private static IEnumerator<Wait> ProbeBands(RunDriver driver, WorldCamera world, string place)
    {
        yield return Wait.For(world.Pose($"{place} probe-usual", new(0, 0, 16), Vector3.UnitZ));
        var usual = RenderSettings.Quality;
        driver.LogEvent($"band probe: {usual}, camera at {Camera.Main!.Transform.Position}");
        var gates = ArenaPassage.All.SelectMany(static passage => passage.Owner.GetAllInChildren<Renderer>()).ToList();
        foreach (var (name, change) in ShadowChanges)
        {
            RenderSettings.Quality = change(usual);
            foreach (var part in gates) part.ForcedOff = name == "nogate";
            yield return Wait.For(WorldCamera.Settle(3));
            yield return Wait.For(world.Shoot($"{place} probe-{name}"));
        }
        RenderSettings.Quality = usual;
        foreach (var part in gates) part.ForcedOff = false;
        driver.MarkDone(Switches.BandProbe);
    }

    /// <summary>
    /// Removes foes, wounds and blood, and waits until fires and calls are over, so that none of them gets into the next picture.
    /// </summary>
    private static IEnumerator<Wait> ClearScene(RunDriver driver)
    {
        WorldCamera.ClearEnemies();
        yield return Wait.Seconds(8);
        driver.Hero.Health!.SetCurrentAndMaxHealth(100, 100);
        if (Find.First<BloodSplats>() is var blood && blood != null) blood.Owner.DestroyNow();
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
    private static IEnumerator<Wait> LookUp(RunDriver driver, WorldCamera world, string label)
    {
        var degrees = Switches.LookUp.Number ?? 17;
        world.Commands.Pending.CameraPitchDelta = -degrees;
        yield return Wait.For(WorldCamera.Settle(20));
        yield return Wait.For(world.Shoot(label));
        foreach (var (name, yaw) in Switches.LookUp.IsSet && label.StartsWith("moor", StringComparison.Ordinal) ? Summits : [])
        {
            driver.Hero.SetCameraFacing(yaw);
            yield return Wait.For(WorldCamera.Settle(20));
            yield return Wait.For(world.Shoot($"moor {name}"));
        }
        driver.Hero.SetCameraFacing(0);
        world.Commands.Pending.CameraPitchDelta = degrees;
        yield return Wait.For(WorldCamera.Settle(2));
    }

    private static IEnumerator<Wait> Fight(RunDriver driver, WorldCamera world, string label)
    {
        StageKit.Place(driver.Hero, default, Vector3.UnitZ);
        driver.Hero.SetCameraFacing(0);
        StageKit.PlaceFourFoes();
        yield return Wait.For(WorldCamera.Settle(30));
        world.Commands.Pending.LightAttack = true;
        yield return Wait.For(WorldCamera.Settle(9));
        yield return Wait.For(world.Shoot(label));
        LogGrounding(driver, "staged (AI off)");
        WorldCamera.ClearEnemies();
        if (!label.StartsWith("moor", StringComparison.Ordinal)) yield break;
        FighterTemplates.Giant.Spawn(new(16, 0, -16), Quaternion.Identity);
        yield return Wait.For(WorldCamera.Settle(90));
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

    /// <summary>Photographs a crowd of thralls who attack the hero, shortly before a blow and when it is about to land.</summary>
    private static IEnumerator<Wait> Crowd(RunDriver driver, WorldCamera world, string label)
    {
        StageKit.Place(driver.Hero, default, Vector3.UnitZ);
        driver.Hero.SetCameraFacing(0);
        for (var i = 0; i < 7; i++)
        {
            var place = Vector3.Transform(new(0, 0, 2.6f + .8f * (i % 2)), Rotations.About(Vector3.UnitY, 25 * (i - 3)));
            FighterTemplates.Thrall.Spawn(place, Rotations.Look(-place));
        }
        StageKit.SnapCamera();
        foreach (var secondsAhead in new[] { .3f, .06f })
        {
            yield return Wait.For(StageKit.Until(() => Array.Exists(SceneQuery.All<ThrallWarrior>(), Strikes), 5));
            yield return Wait.For(world.Shoot($"{label} {secondsAhead:0.00}"));

            bool Strikes(ThrallWarrior thrall) => thrall != null && thrall.IsWindingUp && thrall.StrikeAt - Clock.Now < secondsAhead;
        }
        WorldCamera.ClearEnemies();
    }

    /// <summary>Photographs the way to the next arena: before its open gate, between its walls, and back from there.</summary>
    private static IEnumerator<Wait> Passage(RunDriver driver, WorldCamera world, string label)
    {
        var gate = Find.First<ArenaMapDirector>()!.OpenPassages([.. ExitGate.Live.Select(static _ => RouteNode.Battle)], 2)[0];
        yield return Wait.For(WorldCamera.Settle(60));
        yield return Wait.For(world.Pose($"{label} before", gate.Mouth - 5 * gate.Out, gate.Out));
        yield return Wait.For(world.Pose($"{label} within", gate.Mouth + 5 * gate.Out, gate.Out));
        yield return Wait.For(world.Pose($"{label} back", gate.Mouth + 7 * gate.Out, -gate.Out));
    }

    /// <summary>Photographs each great boss in the middle of a blow.</summary>
    private static IEnumerator<Wait> Bosses(RunDriver driver, WorldCamera world, string label)
    {
        foreach (var boss in new[] { "sarmak", "seska", "pkharmat" })
        {
            // The hero has enough health to stand through it all.
            driver.Hero.Health!.SetCurrentAndMaxHealth(BossFight.HeroHealth, BossFight.HeroHealth);
            StageKit.Place(driver.Hero, default, Vector3.UnitZ);
            driver.Hero.SetCameraFacing(0);
            var giant = BossFight.Raise(boss, final: false, static body => body.Spawn(new(0, 0, 6.5f), Rotations.Look(-Vector3.UnitZ)));
            StageKit.SnapCamera();
            yield return Wait.For(StageKit.Until(() => giant.IsWindingUp, 4));
            yield return Wait.Seconds(.4f);
            yield return Wait.For(world.Shoot($"{label} {boss}"));
            yield return Wait.For(ClearScene(driver));
        }
    }
}
