using System.Numerics;
using System.Text;

namespace Harness.Roguelike;

/// <summary>Logs why a wave doesn't end: where the hero and every foe are, and what stands in their way.</summary>
public sealed class HarnessStallProbe : Component
{
    /// <summary>
    /// Seconds until a wave counts as stalled, seconds between two lines about it, and metres from the arena's middle at which a stray is
    /// dropped.
    /// </summary>
    private const float StallAfter = 45, LogEvery = 10, StrayDistance = 30;

    private static readonly Collider[] NearColliders = new Collider[24];

    private WaveManager? waves;
    private PlayerController? hero;
    private double waveStartedAt = -1, strayAt = -1, nextLog;
    private int wave;

    /// <summary>Returns the metres that a body could walk in a direction before it meets something that can't be fought.</summary>
    public static float FreeRun(CharacterBody body, Vector3 direction, float maxDistance, out Collider? blocker)
    {
        var radius = body.Radius + body.Skin;
        var feet = body.Transform.Position;
        var hasHit = Cast.Capsule(
            feet + Vector3.UnitY * (radius + .05f), feet + Vector3.UnitY * (body.Height - radius - .05f), radius - .03f,
            direction.Unit(), maxDistance,
            out var hit, triggers: false);
        blocker = hasHit && hit.Collider.Owner.GetInParents<CombatTargetComponent>() == null ? hit.Collider : null;
        return blocker != null ? hit.Distance : maxDistance;
    }

    public static void LogPin(PlayerController hero, Vector3 wantedDirection)
    {
        StringBuilder sweep = new();
        var body = hero.Get<CharacterBody>()!;
        for (var i = 0; i < 16; i++)
        {
            var freeDistance = FreeRun(body, Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, i * 22.5f)), 4, out var blocker);
            sweep.Append($" {i * 22.5f:0}°:{(blocker != null ? $"{freeDistance:0.00}({blocker.Name})" : "open")}");
        }
        var position = hero.Transform.Position;
        Log.Info(
            $"[HarnessStall] hero pinned at ({position.X:0.0},{position.Y:0.0},{position.Z:0.0}) t={Clock.Now:0.0}s "
            + $"wanting ({wantedDirection.X:0.00},{wantedDirection.Z:0.00}); "
            + $"near [{Nearby(position, hero.Transform, 2.5f)}]; capsule sweep:{sweep}");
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
        nextLog = Clock.Now + LogEvery;
        Report(waves);
    }

    /// <summary>Puts a thrall outside the palisade, to see whether he finds his way back. Returns him, or null if there is none.</summary>
    public static ThrallWarrior? DropStray()
    {
        var (director, thrall) = (Find.First<ArenaMapDirector>(), Find.First<ThrallWarrior>());
        if (director == null || thrall == null) return null;
        var (centre, rotation) = director.ArenaFrame;
        var position = centre + Vector3.Transform(new(StrayDistance, 0, 0), rotation);
        ArenaMapDirector.MoveBody(thrall, position, thrall.Transform.Rotation);
        Log.Info($"[HarnessStall] dropped {thrall.Name} outside the stockade at ({position.X:0.0},{position.Z:0.0})");
        return thrall;
    }

    private static string Nearby(Vector3 point, Transform? ownRoot, float radius)
    {
        StringBuilder text = new();
        var count = Overlap.Sphere(point + Vector3.UnitY * .9f, radius, NearColliders, triggers: false);
        foreach (var collider in NearColliders.AsSpan(0, count))
        {
            if (collider is CharacterBody || collider.Name == "Ground" || ownRoot != null && collider.Transform.IsUnder(ownRoot)) continue;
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
        var heroPosition = hero != null ? hero.Transform.Position : default;
        StringBuilder line = new(
            $"[HarnessStall] wave {wave} at {Clock.Now - waveStartedAt:0}s, {running.AliveCount} alive, "
            + $"hero ({heroPosition.X:0.0},{heroPosition.Y:0.0},{heroPosition.Z:0.0}) near [{Nearby(heroPosition, null, 2)}]:");
        foreach (var foe in Find.All<Foe>().OrderBy(static foe => foe is not ThrallWarrior))
            Describe(line, foe.Name + (foe is ThrallWarrior { IsPacified: true } ? " pacified" : ""), foe, heroPosition);
        Log.Info(line.ToString());
    }

    private static void Describe(StringBuilder line, string label, Component foe, Vector3 heroAt)
    {
        var position = foe.Transform.Position;
        var arena = Find.First<ArenaMapDirector>();
        var centre = arena != null ? arena.ArenaFrame.Position : default;
        line.Append($" | {label} ({position.X:0.0},{position.Y:0.0},{position.Z:0.0}) r{Ground.Distance(position, centre):0.0} ");
        line.Append(foe.Owner.Active ? "active " : "INACTIVE ");
        line.Append(foe.Get<CharacterBody>() is { } body
            ? $"controller {(body.Enabled ? "on" : "off")} grounded {body.IsGrounded} vel {body.Velocity.Length():0.00}"
            : "no controller");
        line.Append($" to hero {Vector3.Distance(position, heroAt):0.0} m near [{Nearby(position, foe.Transform, 2)}]");
    }
}
