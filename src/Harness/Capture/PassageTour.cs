using System.Diagnostics;
using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Photographs the way from one arena to the next at every turn, or walks it while frames are timed.</summary>
internal static class PassageTour
{
    private static readonly (string Name, float Height, float Back, float Turn)[] Edges =
        [("normal", 4.7f, 6, 0), ("high", 9, 6.5f, 0), ("low", 1.6f, 4, 0), ("left30", 4.7f, 6, -30), ("right30", 4.7f, 6, 30), ("arena", 6, 6, 0)];

    /// <summary>
    /// Metres past a gate's mouth at which the hero is so deep in the passage that the next arena takes the place of the old one.
    /// </summary>
    internal const float HandOverDistance = 12.88f;

    /// <summary>Metres past the gate's mouth at which a walk begins, at which it ends, and at which the way is chosen for good.</summary>
    private const float WalkFrom = -12, WalkTo = 34, Threshold = PassageLayout.Length / 2;

    /// <summary>Metres between two pictures of a walk, and metres a second of one whose frames are timed.</summary>
    private const float StripStep = 1.25f, WalkSpeed = 5;

    /// <summary>Steps of the walk at which the mist is at its thickest, and soon after the next arena has taken over.</summary>
    private const int ThickestMist = 15, AfterArenaSwap = 21;

    private static readonly Vector3 Up = Vector3.UnitY;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var director = Find.First<ArenaMapDirector>()!;
        while (director.ArenaRoot == null || ExitGate.Live.Count == 0) yield return Wait.Frame;
        var world = WorldCamera.Load(driver);
        WorldCamera.ClearEnemies();
        var gate = ExitGate.Live[0];
        yield return Wait.For(ShootGate(world, gate, "barred", "barred"));
        yield return Wait.For(Junction(world, "road on barred", gate.Mouth + 19 * gate.Out, gate.Out));
        yield return Wait.For(world.Pose("gate barred from play", gate.Mouth - 5 * gate.Out, gate.Out));
        var way = Open(director);
        yield return Wait.Frames(60);
        yield return Wait.For(ShootGate(world, way, "open", "misty"));
        foreach (var (name, height, back, turn) in Edges)
        {
            var direction = Vector3.Transform(way.Out, Rotations.About(Up, turn));
            var focus = way.Mouth + (name == "arena" ? -10 : 8) * way.Out;
            yield return Wait.For(world.ShootFrom(
                $"tour edge {name}", focus - back * direction + height * Up, focus + 20 * direction + (height < 3 ? 2 : 0) * Up));
        }
        var middle = Vector3.Lerp(director.ArenaFrame.Position, way.Mouth, .2f);
        yield return Wait.For(world.Pose("signs from mid-arena", middle, way.Mouth - middle));
        yield return Wait.For(world.Pose("approach lane clear", way.Mouth - 11 * way.Out, way.Out));
        yield return Wait.For(world.Pose("sign close", way.Mouth - 7 * way.Out, way.Out));
        StageKit.Place(driver.Hero, way.Mouth + 2 * way.Out, way.Out);
        yield return Wait.For(StageKit.Until(() => director.Staging, 2));
        yield return Wait.For(StageKit.Until(() => !director.Staging, 20));
        yield return Wait.For(world.Pose("next arena misty", way.Mouth + 7.6f * way.Out, way.Out));
        StageKit.Place(driver.Hero, way.Threshold + .3f * way.Out, way.Out);
        director.TravelThrough(way, 2);
        StageKit.Place(driver.Hero, way.Mouth + HandOverDistance * way.Out, way.Out);
        yield return Wait.For(StageKit.Until(() => !director.Travelling, 10));
        driver.LogEvent($"tour hand-over {director.LastHandOverMs:0.0} ms");
        yield return Wait.For(world.Pose("looking back at the hand-over", way.Mouth + HandOverDistance * way.Out, -way.Out));
        yield return Wait.RealSeconds(1.6f);
        yield return Wait.For(world.Pose("next arena clear", way.Mouth + 7.6f * way.Out, way.Out));
        yield return Wait.For(Junction(world, "join", way.Mouth + 14 * way.Out, way.Out));
        var entrance = ArenaPassage.All.First(static passage => passage is not ExitGate);
        yield return Wait.For(world.Pose("walking on in", entrance.Mouth + 6 * entrance.Out, -entrance.Out));
        yield return Wait.For(world.Pose("into the next arena", entrance.Mouth - 3 * entrance.Out, -entrance.Out));
        yield return Wait.For(ShootTower(world, director, "rest stop watchtower", static name => name == "Watchtower"));
        yield return Wait.For(ShootTower(world, director, "crest towers", static name => name.StartsWith("Watchtower_", StringComparison.Ordinal)));
        driver.Report.EndReason = "passage tour captured";
    }

    /// <summary>
    /// Walks the hero through a gate at real speed, and logs how long frames took before, during and after the next arena took over.
    /// </summary>
    public static IEnumerator<Wait> Time(RunDriver driver)
    {
        var director = Find.First<ArenaMapDirector>()!;
        while (director.ArenaRoot == null || ExitGate.Live.Count == 0) yield return Wait.Frame;
        WorldCamera.Load(driver);
        driver.Pictures.DrawsAll = true;
        SetNextMap(driver, Switches.Map.Word);
        var gate = OpenToFights(director);
        yield return Wait.Frames(60);
        Clock.FixedFrameSeconds = 0;
        (string Name, List<float> Frames)[] stretches = [("approach", []), ("committed", []), ("clearing", [])];
        var (distance, current, lastTimestamp) = (WalkFrom, 0, Stopwatch.GetTimestamp());
        while (distance <= WalkTo)
        {
            StageKit.Place(driver.Hero, gate.Mouth + distance * gate.Out, gate.Out);
            yield return Wait.Frame;
            var seconds = (float)Stopwatch.GetElapsedTime(lastTimestamp).TotalSeconds;
            lastTimestamp = Stopwatch.GetTimestamp();
            stretches[current].Frames.Add(seconds * 1000);
            distance += MathF.Min(seconds, .1f) * WalkSpeed;
            if (current == 0 && distance >= Threshold)
            {
                current = 1;
                director.TravelThrough(gate, 2);
            }
            else if (current == 1 && !director.Travelling) current = 2;
        }
        foreach (var (name, frames) in stretches)
        {
            frames.Sort();
            var times = frames.Count == 0 ? "none"
                : $"{frames.Count} frames, mean {frames.Average():0.0} ms, p95 {frames[(int)(.95 * frames.Count)]:0.0} ms, max {frames[^1]:0.0} ms";
            driver.LogEvent($"passage frames {name}: {times}");
        }
        driver.LogEvent(
            $"passage frames: hand-over {director.LastHandOverMs:0.0} ms, {Screen.Device}, {Screen.Width}x{Screen.Height}, "
            + $"render level L{RenderBudget.Level}");
        driver.Report.EndReason = "passage timed";
    }

    /// <summary>
    /// Photographs every step through a gate from three heights, and logs whether the next arena is being prepared or entered.
    /// </summary>
    public static IEnumerator<Wait> Strip(RunDriver driver)
    {
        var director = Find.First<ArenaMapDirector>()!;
        while (director.ArenaRoot == null || ExitGate.Live.Count == 0) yield return Wait.Frame;
        var world = WorldCamera.Load(driver);
        WorldCamera.ClearEnemies();
        SetNextMap(driver, Switches.Map.Word);
        var gate = OpenToFights(director);
        yield return Wait.For(Junction(world, "a-mouth", gate.Mouth, gate.Out));
        var hasCommitted = false;
        for (var step = 0; WalkFrom + step * StripStep <= WalkTo; step++)
        {
            var distance = WalkFrom + step * StripStep;
            var heroPosition = gate.Mouth + distance * gate.Out;
            StageKit.Place(driver.Hero, heroPosition, gate.Out);
            if (!hasCommitted && distance >= Threshold)
            {
                hasCommitted = true;
                director.TravelThrough(gate, 2);
                driver.LogEvent("strip: past the threshold, the choice is made");
            }
            yield return Wait.RealSeconds(.25f);
            driver.LogEvent(
                $"strip step {step}: {distance:0.0} m along the way,"
                + $"{(director.Staging ? " staging" : "")}{(director.Travelling ? " travelling" : "")}");
            foreach (var (height, behind) in ((float, float)[])[(3, 5), (4.7f, 6), (8, 6.5f)])
                yield return Wait.For(world.ShootFrom(
                    $"strip {step:00} h{height:0.0}", heroPosition - behind * gate.Out + height * Up, heroPosition + 1.2f * Up));
            if (step is ThickestMist or AfterArenaSwap) LogVeiled(driver, step == ThickestMist ? "before" : "after");
            if (step != ThickestMist) continue;
            world.LogPerf("mist full");
            yield return Wait.For(TimeMist(driver));
        }
        yield return Wait.RealSeconds(1.5f);
        yield return Wait.For(Junction(world, "join", gate.Mouth + 14 * gate.Out, gate.Out));
        yield return Wait.For(Junction(world, "b-mouth", gate.Mouth + 28 * gate.Out, gate.Out));
        driver.Report.EndReason = "passage strip captured";
    }

    /// <summary>Logs the shaders of all that stands in the mist, since each of them must be able to draw it.</summary>
    private static void LogVeiled(RunDriver driver, string when)
    {
        var mistBanks = ShaderGlobals.Row("_RLVeilSpheres").ToArray();
        var veiled = Find.All<MeshRenderer>()
            .Where(thing => thing.Enabled && Array.Exists(mistBanks, bank => bank.W > 0 && thing.Bounds.Distance(bank.AsVector3()) < bank.W))
            .SelectMany(static thing => thing.Materials).CountBy(static material => material?.Shader?.Name ?? "none")
            .OrderBy(static shader => shader.Key, StringComparer.Ordinal);
        driver.LogEvent($"veil census {when} the hand-over: {string.Join(", ", veiled.Select(static shader => $"{shader.Key} x{shader.Value}"))}");
    }

    /// <summary>Logs how long frames take in the thickest mist, over one second.</summary>
    private static IEnumerator<Wait> TimeMist(RunDriver driver)
    {
        // With a fixed frame time, all frames would count as equally long.
        var fixedSeconds = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = 0;
        StageKit.SnapCamera();
        driver.Pictures.DrawsAll = true;
        yield return Wait.Frame;
        List<double> frames = [];
        for (double start = Clock.RealNow, last = start; last < start + 1; last = Clock.RealNow)
        {
            yield return Wait.Frame;
            frames.Add(1000 * (Clock.RealNow - last));
        }
        Clock.FixedFrameSeconds = fixedSeconds;
        driver.Pictures.DrawsAll = false;
        driver.LogEvent($"strip: mist full density, {frames.Count} frames, mean {frames.Average():0.0} ms, worst {frames.Max():0.0} ms");
    }

    /// <summary>Makes this map the next arena, if there is a name.</summary>
    private static void SetNextMap(RunDriver driver, string map)
    {
        if (map.Length == 0) return;
        ArenaMapDirector.ForcedMapName = map;
        driver.LogEvent($"strip: the next arena is {map}");
    }

    private static ExitGate OpenToFights(ArenaMapDirector director) => director.OpenPassages(
        ExitGate.Live.Count < 2 ? [RouteNode.Battle] : [RouteNode.Battle, RouteNode.UlmarCamp], 2)[0];

    private static ExitGate Open(ArenaMapDirector director) => director.OpenPassages(
        ExitGate.Live.Count < 2 ? [RouteNode.Watchtower] : [RouteNode.Watchtower, RouteNode.UlmarCamp], 2)[0];

    private static IEnumerator<Wait> ShootGate(WorldCamera world, ExitGate gate, string state, string beyond)
    {
        yield return Wait.For(world.ShootFrom($"tour gate {state}", gate.Mouth - 8 * gate.Out + 3.2f * Up, gate.Mouth + gate.Out + 1.7f * Up));
        yield return Wait.For(world.ShootFrom($"tour gorge end {beyond}", gate.Mouth - 4 * gate.Out + 7 * Up, gate.Mouth + 18 * gate.Out));
    }

    /// <summary>Photographs one of the towers around an arena, from within the arena.</summary>
    private static IEnumerator<Wait> ShootTower(WorldCamera world, ArenaMapDirector director, string label, Predicate<string> isCalled)
    {
        if (Array.Find(Find.All<Transform>(), thing => isCalled(thing.Name)).OrNull() is not { } tower) yield break;
        var cameraPosition = Vector3.Lerp(director.ArenaFrame.Position, Ground.Flat(tower.Position), .25f) + 6 * Up;
        yield return Wait.For(world.ShootFrom($"env {label}", cameraPosition, tower.Position + 7 * Up));
    }

    private static IEnumerator<Wait> Junction(WorldCamera world, string name, Vector3 place, Vector3 ahead)
    {
        yield return Wait.For(world.ShootFrom($"junction {name} top", place + 20 * Up, place, ahead));
        yield return Wait.For(world.ShootFrom($"junction {name} high", place - 9 * ahead + 10 * Up, place + 6 * ahead));
    }
}
