using System.Globalization;
using System.Numerics;
using Engine.Effects;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Turns the camera round campfires and through dust, and measures how much of the picture particles cover.</summary>
internal sealed class CameraSweep(RunDriver driver)
{
    private const float Limit = .25f, Notable = .1f;
    private const int Wide = 320, High = 180, Different = 12;

    /// <summary>Share of the picture by which an effect may shine beyond its bounds.</summary>
    private const float Glow = .05f;

    private static readonly float[] Pitches = [-5, 5, 15, 25, 35, 45, 55, 62], Distances = [7, 3.5f], Spots = [2, 6];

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
        driver.LogEvent($"camsweep: {fires.Count} fires, anchors {anchors.Length}");
        yield return Wait.Seconds(6);
        foreach (var (name, fire) in anchors)
            if (fire != null) yield return Wait.For(CircleFire(name, fire.Position));
        if (anchors.Length > 0) yield return Wait.For(Dust());
        File.WriteAllLines(Path.Combine(folder, "coverage.csv"), rows);
        driver.LogEvent(
            $"particle self-check: {Pose} poses, worst renderer coverage {worst.Share:P0} ({worst.Line}), limit {Limit:P0} "
            + $"-> {Verdicts.Of(worst.Share <= Limit && Pose > 0)}");
        driver.Report.EndReason = "camsweep captured";
    }

    private static float DistanceFromCentre(Transform thing) => thing.Position.Length();

    private static string PathOf(Component thing)
    {
        var path = thing.Name;
        for (var at = thing.Transform.Parent; at != null; at = at.Parent) path = $"{at.Name}/{path}";
        return path;
    }

    private IEnumerator<Wait> CircleFire(string name, Vector3 fire)
    {
        var inward = Ground.Flat(-fire).Unit();
        foreach (var off in Spots)
        {
            var spot = Ground.Flat(fire) + off * inward;
            StageKit.Place(hero, spot, hero.Transform.Forward);
            for (var yaw = 0; yaw < 360; yaw += 45)
                foreach (var pitch in Pitches)
                    foreach (var far in Distances)
                    {
                        var label = FormattableString.Invariant($"{name} off{off:0} yaw{yaw} pitch{pitch:0} d{far}");
                        yield return Wait.For(Measure(yaw, pitch, far, label));
                    }
        }
    }

    private IEnumerator<Wait> Dust()
    {
        foreach (var pitch in Pitches)
            foreach (var far in Distances)
            {
                JuiceKit.SlamDust(hero.Transform.Position, 1.9f);
                yield return Wait.For(WorldCamera.Settle(6));
                yield return Wait.For(Measure(0, pitch, far, FormattableString.Invariant($"dust pitch{pitch:0} d{far}")));
            }
    }

    private IEnumerator<Wait> Measure(float yaw, float pitch, float distance, string label)
    {
        var focus = hero.Transform.Position + 1.5f * Vector3.UnitY;
        var away = Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(pitch, yaw, 0));
        camera.Transform.Place(focus + distance * away, Rotations.Look(-away));
        yield return Wait.Frame;
        var whole = Render();
        var seen = Find.All<ParticleSystem>().Where(system => system.IsActiveAndEnabled && system.Count > 0 && camera.Sees(system.Bounds)).ToList();
        var all = ParticleShare(seen, whole);
        var (top, share) = ("-", 0f);
        if (all > Notable)
            foreach (var (system, most) in seen.Select(system => (system, Most: Frame(system.Bounds))).OrderByDescending(static pair => pair.Most))
            {
                // A system this small isn't worth a line, nor can it cover more than the largest so far. All that follow are smaller
                // still.
                if (most <= MathF.Min(Notable, share)) break;
                var covers = ParticleShare([system], whole);
                if (covers > share) (top, share) = (PathOf(system), covers);
                if (covers <= Notable) continue;
                var line = $"pose {Pose} [{label}] {PathOf(system)} n={system.Count} covers {covers:P0}";
                driver.LogEvent($"particle sweep {line}");
                if (covers > worst.Share) worst = (covers, line);
            }
        camera.Save(film, Path.Combine(folder, $"game_{Pose:D4}.jpg"));
        rows.Add(string.Create(
            CultureInfo.InvariantCulture, $"{Pose},{label},{camera.Transform.Position.Y:0.00},{all:0.000},{top},{share:0.000}"));
    }

    /// <summary>Returns the largest share of the picture that a box can cover.</summary>
    private float Frame(in Bounds box)
    {
        var (low, high) = (Vector2.One, Vector2.Zero);
        for (var corner = 0; corner < 8; corner++)
        {
            var seen = camera.WorldToViewport(new(
                (corner & 1) == 0 ? box.Low.X : box.High.X, (corner & 2) == 0 ? box.Low.Y : box.High.Y,
                (corner & 4) == 0 ? box.Low.Z : box.High.Z));
            if (seen.Z <= 0) return 1;
            (low, high) = (Vector2.Min(low, new(seen.X, seen.Y)), Vector2.Max(high, new(seen.X, seen.Y)));
        }
        var size = Vector2.Clamp(high + new Vector2(Glow), default, Vector2.One) - Vector2.Clamp(low - new Vector2(Glow), default, Vector2.One);
        return size.X * size.Y;
    }

    private byte[] Render()
    {
        using var picture = camera.Take(small);
        return [.. picture.Pixels];
    }

    /// <summary>Returns the share of the picture that changes when these particle systems are hidden.</summary>
    private float ParticleShare(List<ParticleSystem> systems, byte[] whole)
    {
        if (systems.Count == 0) return 0;
        foreach (var system in systems) system.ForcedOff = true;
        var rest = Render();
        foreach (var system in systems) system.ForcedOff = false;
        var changed = 0;
        for (var i = 0; i < rest.Length; i += 4)
            if (Math.Abs(rest[i] - whole[i]) + Math.Abs(rest[i + 1] - whole[i + 1]) + Math.Abs(rest[i + 2] - whole[i + 2]) > Different) changed++;
        return changed / (float)(Wide * High);
    }
}
