using System.Globalization;
using System.Numerics;
using Engine.Effects;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Turns the camera round campfires and through dust, and measures how much of the picture particles cover.</summary>
internal sealed class CameraSweep(RunDriver driver)
{
    /// <summary>Share of the picture that a single effect may cover, and share from which on it is logged.</summary>
    private const float MaxCoverage = .25f, MinCoverageToLog = .1f;
    /// <summary>Width and height of the pictures that are compared, and the sum of differences by which a pixel counts as changed.</summary>
    private const int Wide = 320, High = 180, MinColourChange = 12;

    /// <summary>Share of the picture by which an effect may shine beyond its bounds.</summary>
    private const float GlowMargin = .05f;

    /// <summary>Degrees and metres of the camera's positions, and metres from a fire to the hero.</summary>
    private static readonly float[] Pitches = [-5, 5, 15, 25, 35, 45, 55, 62], Distances = [7, 3.5f], FireDistances = [2, 6];

    private readonly RenderTarget small = new(Wide, High, "Coverage"), film = new(2 * Wide, 2 * High, "Sweep");
    private readonly List<string> rows = ["pose,label,cam_height,all_coverage,top_renderer,top_coverage"];
    private readonly Camera camera = Camera.Main!;
    private readonly PlayerController hero = driver.Hero;
    private string folder = "";
    private (float Share, string Line) worst = (0, "none");

    private int Pose => rows.Count - 1;

    public IEnumerator<Wait> Play()
    {
        WorldCamera.Load(driver);
        hero.Health!.SetCurrentAndMaxHealth(100_000, 100_000);
        if (camera.Get<ThirdPersonCamera>() is { } follow) follow.Enabled = false;
        folder = Directory.CreateDirectory(Path.Combine(driver.OutputDirectory, "camsweep")).FullName;
        var fires = Find.All<Transform>().Where(static thing => thing.Get<Brazier>() != null).OrderBy(DistanceFromCentre).ToList();
        (string Name, Transform? Fire)[] anchors = fires.Count == 0 ? [] :
        [
            ("campfire", fires[0]), ("inner", fires.Find(static fire => DistanceFromCentre(fire) is > 10 and < 14)), ("rim", fires[^1]),
        ];
        driver.LogEvent($"camsweep: {fires.Count} campfire instances, anchors {anchors.Length}");
        yield return Wait.Seconds(6);
        foreach (var (name, fire) in anchors)
            if (fire != null) yield return Wait.For(CircleFire(name, fire.Position));
        if (anchors.Length > 0) yield return Wait.For(Dust());
        File.WriteAllLines(Path.Combine(folder, "coverage.csv"), rows);
        driver.LogEvent(
            $"particle self-check: {Pose} poses, worst renderer coverage {worst.Share:P0} ({worst.Line}), limit {MaxCoverage:P0} "
            + $"-> {Verdicts.Of(worst.Share <= MaxCoverage)}");
        driver.Report.EndReason = "camsweep captured";
    }

    private static float DistanceFromCentre(Transform transform) => transform.Position.Length();

    private static string PathOf(Component component)
    {
        var path = component.Name;
        for (var ancestor = component.Transform.Parent; ancestor != null; ancestor = ancestor.Parent) path = $"{ancestor.Name}/{path}";
        return path;
    }

    private IEnumerator<Wait> CircleFire(string name, Vector3 fire)
    {
        var inward = Ground.Flat(-fire).Unit();
        foreach (var offset in FireDistances)
        {
            var spot = Ground.Flat(fire) + offset * inward;
            StageKit.Place(hero, spot, hero.Transform.Forward);
            for (var yaw = 0; yaw < 360; yaw += 45)
                foreach (var pitch in Pitches)
                    foreach (var distance in Distances)
                    {
                        var label = FormattableString.Invariant($"{name} off{offset:0} yaw{yaw} pitch{pitch:0} d{distance}");
                        yield return Wait.For(Measure(yaw, pitch, distance, label));
                    }
        }
    }

    private IEnumerator<Wait> Dust()
    {
        foreach (var pitch in Pitches)
            foreach (var distance in Distances)
            {
                JuiceKit.SlamDust(hero.Transform.Position, 1.9f);
                yield return Wait.Frames(6);
                yield return Wait.For(Measure(0, pitch, distance, FormattableString.Invariant($"dust pitch{pitch:0} d{distance}")));
            }
    }

    private IEnumerator<Wait> Measure(float yaw, float pitch, float distance, string label)
    {
        var focus = hero.Transform.Position + 1.5f * Vector3.UnitY;
        var direction = Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(pitch, yaw, 0));
        camera.Transform.Place(focus + distance * direction, Rotations.Look(-direction));
        yield return Wait.Frame;
        var pixels = DrawPixels();
        var visibleSystems = Find.All<ParticleSystem>()
            .Where(system => system.IsActiveAndEnabled && system.Count > 0 && camera.Sees(system.Bounds)).ToList();
        var coverage = ParticleShare(visibleSystems, pixels);
        var (topRenderer, topCoverage) = ("-", 0f);
        if (coverage > MinCoverageToLog)
            foreach (var (system, maxCoverage) in visibleSystems.Select(system => (system, Most: LargestCoverage(system.Bounds)))
                .OrderByDescending(static pair => pair.Most))
            {
                // A system this small isn't worth a line, nor can it cover more than the largest so far. All that follow are smaller
                // still.
                if (maxCoverage <= MathF.Min(MinCoverageToLog, topCoverage)) break;
                var ownCoverage = ParticleShare([system], pixels);
                if (ownCoverage > topCoverage) (topRenderer, topCoverage) = (PathOf(system), ownCoverage);
                if (ownCoverage <= MinCoverageToLog) continue;
                var line = $"pose {Pose} [{label}] {Describe(system)} covers {ownCoverage:P0}";
                driver.LogEvent($"particle sweep {line}");
                if (ownCoverage > worst.Share) worst = (ownCoverage, line);
            }
        camera.Save(film, Path.Combine(folder, $"game_{Pose:D4}.jpg"));
        rows.Add(string.Create(
            CultureInfo.InvariantCulture, $"{Pose},{label},{camera.Transform.Position.Y:0.00},{coverage:0.000},{topRenderer},{topCoverage:0.000}"));
    }

    /// <summary>Names an effect, with its largest particle and the nearest one, since either can cover the picture.</summary>
    private string Describe(ParticleSystem system)
    {
        var particles = new Particle[system.Count];
        system.Read(particles);
        var largest = particles.Max(particle => MathF.Max(system.SizeOf(particle).X, system.SizeOf(particle).Y));
        var nearest = particles.Min(particle => Vector3.Distance(particle.Position, camera.Transform.Position));
        return FormattableString.Invariant(
            $"{PathOf(system)} n={system.Count} size<= {largest:0.0}m nearest {nearest:0.0}m cam y {camera.Transform.Position.Y:0.0}");
    }

    /// <summary>Returns the largest share of the picture that a box can cover.</summary>
    private float LargestCoverage(in Bounds bounds)
    {
        var (low, high) = (Vector2.One, Vector2.Zero);
        for (var corner = 0; corner < 8; corner++)
        {
            var viewportPoint = camera.WorldToViewport(new(
                (corner & 1) == 0 ? bounds.Low.X : bounds.High.X, (corner & 2) == 0 ? bounds.Low.Y : bounds.High.Y,
                (corner & 4) == 0 ? bounds.Low.Z : bounds.High.Z));
            if (viewportPoint.Z <= 0) return 1;
            (low, high) = (Vector2.Min(low, new(viewportPoint.X, viewportPoint.Y)), Vector2.Max(high, new(viewportPoint.X, viewportPoint.Y)));
        }
        var size = Vector2.Clamp(high + new Vector2(GlowMargin), default, Vector2.One)
            - Vector2.Clamp(low - new Vector2(GlowMargin), default, Vector2.One);
        return size.X * size.Y;
    }

    private byte[] DrawPixels()
    {
        using var picture = camera.Take(small);
        return [.. picture.Pixels];
    }

    /// <summary>Returns the share of the picture that changes when these particle systems are hidden.</summary>
    private float ParticleShare(List<ParticleSystem> systems, byte[] pixels)
    {
        if (systems.Count == 0) return 0;
        foreach (var system in systems) system.ForcedOff = true;
        var pixelsWithout = DrawPixels();
        foreach (var system in systems) system.ForcedOff = false;
        var changed = 0;
        for (var i = 0; i < pixelsWithout.Length; i += 4)
            if (Math.Abs(pixelsWithout[i] - pixels[i]) + Math.Abs(pixelsWithout[i + 1] - pixels[i + 1])
                + Math.Abs(pixelsWithout[i + 2] - pixels[i + 2]) > MinColourChange)
                changed++;
        return changed / (float)(Wide * High);
    }
}
