using System.Numerics;
using System.Text;

namespace Harness.Roguelike;

/// <summary>Logs why a wave doesn't end: where the hero and every foe are, and what stands in their way.</summary>
public sealed class HarnessStallProbe : Component
{
    private const float StallAfter = 45, Every = 10, StrayDistance = 30;

    private static readonly Collider[] Near = new Collider[24];

    private WaveManager? waves;
    private PlayerController? hero;
    private double waveStartedAt = -1, strayAt = -1, nextLog;
    private int wave;

    /// <summary>Returns the metres that a body could walk in a direction before it meets something that can't be fought.</summary>
    public static float FreeRun(CharacterBody body, Vector3 bearing, float most, out Collider? blocker)
    {
        var radius = body.Radius + body.Skin;
        var feet = body.Transform.Position;
        var met = Cast.Capsule(
            feet + Vector3.UnitY * (radius + .05f), feet + Vector3.UnitY * (body.Height - radius - .05f), radius - .03f, bearing.Unit(), most,
            out var hit, triggers: false);
        blocker = met && hit.Collider.Owner.GetInParents<CombatTargetComponent>() == null ? hit.Collider : null;
        return blocker != null ? hit.Distance : most;
    }

    public static void LogPin(PlayerController hero, Vector3 wanted)
    {
        StringBuilder sweep = new();
        var body = hero.Get<CharacterBody>()!;
        for (var i = 0; i < 16; i++)
        {
            var free = FreeRun(body, Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, i * 22.5f)), 4, out var blocker);
            sweep.Append($" {i * 22.5f:0}°:{(blocker != null ? $"{free:0.00}({blocker.Name})" : "open")}");
        }
        var at = hero.Transform.Position;
        Log.Info(
            $"[HarnessStall] hero pinned at ({at.X:0.0},{at.Y:0.0},{at.Z:0.0}) t={Clock.Now:0.0}s wanting ({wanted.X:0.00},{wanted.Z:0.00}); "
            + $"near [{Nearby(at, hero.Transform, 2.5f)}]; capsule sweep:{sweep}");
    }

    protected override void OnUpdate()
    {
        if (waves == null) FindWaves();
        if (strayAt > 0 && Clock.Now >= strayAt)
        {
            strayAt = -1;
            DropStray();
        }
        if (waveStartedAt < 0 || Clock.Now < nextLog || waves == null || waves.AliveCount < 1) return;
        nextLog = Clock.Now + Every;
        Report(waves);
    }

    /// <summary>Puts a thrall outside the palisade, to see whether he finds his way back. Returns him, or null if there is none.</summary>
    public static ThrallWarrior? DropStray()
    {
        var (arena, thrall) = (Find.First<ArenaMapDirector>(), Find.First<ThrallWarrior>());
        if (arena == null || thrall == null) return null;
        var (centre, turn) = arena.ArenaFrame;
        var place = centre + Vector3.Transform(new(StrayDistance, 0, 0), turn);
        if (thrall.Get<CharacterBody>() is { } body) body.Enabled = false;
        thrall.Transform.Position = place;
        if (thrall.Get<CharacterBody>() is { } walker) walker.Enabled = true;
        Log.Info($"[HarnessStall] dropped {thrall.Name} outside the stockade at ({place.X:0.0},{place.Z:0.0})");
        return thrall;
    }

    private static string Nearby(Vector3 point, Transform? own, float radius)
    {
        StringBuilder text = new();
        var count = Overlap.Sphere(point + Vector3.UnitY * .9f, radius, Near, triggers: false);
        foreach (var collider in Near.AsSpan(0, count))
        {
            if (collider is CharacterBody || collider.Name == "GroundCollider" || own != null && collider.Transform.IsUnder(own)) continue;
            var (parent, middle) = (collider.Transform.Parent, collider.Bounds.Centre);
            text.Append(
                $"{(parent != null ? parent.Name + "/" : "")}{collider.Name}:{collider.GetType().Name}"
                + $"@{Vector3.Distance(point, collider.Closest(point)):0.0}({middle.X:0.0},{middle.Z:0.0}) ");
        }
        return text.ToString().TrimEnd();
    }

    private void FindWaves()
    {
        waves = Find.First<WaveManager>();
        if (waves == null) return;
        waves.OnWaveStarted += (number, _) =>
        {
            (wave, waveStartedAt, nextLog) = (number, Clock.Now, Clock.Now + StallAfter);
            strayAt = Switches.Stray.On ? Clock.Now + 3 : -1;
        };
        waves.OnWaveCleared += _ => waveStartedAt = -1;
    }

    private void Report(WaveManager running)
    {
        if (hero == null) hero = Find.First<PlayerController>();
        var at = hero != null ? hero.Transform.Position : default;
        StringBuilder line = new(
            $"[HarnessStall] wave {wave} at {Clock.Now - waveStartedAt:0}s, {running.AliveCount} alive, "
            + $"hero ({at.X:0.0},{at.Y:0.0},{at.Z:0.0}) near [{Nearby(at, null, 2)}]:");
        foreach (var foe in Find.All<Foe>()) Describe(line, foe.Name + (foe is ThrallWarrior { IsPacified: true } ? " pacified" : ""), foe, at);
        Log.Info(line.ToString());
    }

    private static void Describe(StringBuilder line, string label, Component foe, Vector3 heroAt)
    {
        var at = foe.Transform.Position;
        var arena = Find.First<ArenaMapDirector>();
        var centre = arena != null ? arena.ArenaFrame.Position : default;
        line.Append($" | {label} ({at.X:0.0},{at.Y:0.0},{at.Z:0.0}) r{Ground.Distance(at, centre):0.0} ");
        line.Append(foe.Owner.Active ? "active " : "INACTIVE ");
        line.Append(foe.Get<CharacterBody>() is { } body
            ? $"controller {(body.Enabled ? "on" : "off")} grounded {body.IsGrounded} vel {body.Velocity.Length():0.00}"
            : "no controller");
        line.Append($" to hero {Vector3.Distance(at, heroAt):0.0} m near [{Nearby(at, foe.Transform, 2)}]");
    }
}
