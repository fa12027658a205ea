namespace Roguelike.Abilities;

/// <summary>Lifts a thrall and throws him, into a fire if one is near. A rival player is thrown off his feet.</summary>
public sealed class WrestlersThrowAbility : ActiveAbility
{
    /// <summary>Metres from the hero within which he can take hold of a body.</summary>
    private const float GripRange = 2.9f;

    /// <summary>Degrees to either side of the hero's direction within which the body must stand.</summary>
    private const float GripHalfAngle = 70;

    private const float LiftSeconds = .18f, FlightSeconds = .26f;

    /// <summary>Degrees by which a throw may turn aside to reach a fire.</summary>
    private const float MaxFireAngle = 50;

    private static readonly Hit[] InTheWay = new Hit[16];

    public override string AbilityName => "Wrestler's Throw";

    public override float Cooldown => 6;

    private float ThrowDistance => 7 + 1.5f * ExtraStacks;

    private float LandingDamage => 26 + 10 * ExtraStacks;

    public override bool CanUse() => FindGrip() != null || FindRivalGrip() != null;

    public override bool WantsAutoUse()
    {
        if (FindRivalGrip() != null) return true;
        if (FindGrip() == null) return false;
        var direction = AimAtFire(Hero.Transform.Forward, out var distance);
        var landing = At + direction * distance;
        return HazardPatch.Containing(landing) != null || Hostiles.Count(landing, Body, 4.5f) > 0;
    }

    public override IEnumerator<Wait> Execute()
    {
        var thrall = FindGrip();
        var rival = thrall == null ? FindRivalGrip() : null;
        if (thrall == null && rival == null) yield break;
        Announce("GRIP", new(.9f, .85f, .7f));
        JuiceKit.PlayEverywhere(SharedSound.HeavyThrow, At);
        if (rival != null)
        {
            yield return Wait.For(ThrowRival(rival));
            yield break;
        }
        thrall!.Falter(.9f);
        var walker = thrall.Get<CharacterBody>();
        if (walker != null) walker.Enabled = false;
        Vector3 from = thrall.Transform.Position, overhead = At + Vector3.UnitY * 2.1f, landing, direction;
        try
        {
            for (var elapsed = 0f; elapsed < LiftSeconds && thrall != null; elapsed += Clock.Delta)
            {
                thrall.Transform.Position = Vector3.Lerp(from, overhead, elapsed / LiftSeconds);
                yield return Wait.Frame;
            }
            if (thrall == null) yield break;
            direction = AimAtFire(Hero.Transform.Forward, out var distance);
            Hero.FaceYaw(Ground.Yaw(direction));
            distance = DistanceToWall(overhead, direction, distance);
            // If a wall leaves no room, the thrall is only thrown down where he stood.
            landing = distance < 1 ? from : At + direction * distance;
            for (var elapsed = 0f; elapsed < FlightSeconds && thrall != null; elapsed += Clock.Delta)
            {
                var progress = elapsed / FlightSeconds;
                thrall.Transform.Position =
                    Vector3.Lerp(overhead, landing, progress) + Vector3.UnitY * (1.2f * MathF.Sin(MathF.PI * progress));
                yield return Wait.Frame;
            }
        }
        finally
        {
            // Also runs when the hero is struck down meanwhile: the thrall comes down and can walk again.
            if (thrall != null) thrall.Transform.Position = Ground.Flat(thrall.Transform.Position);
            if (walker != null && thrall != null && !thrall.IsDead) walker.Enabled = true;
        }
        Land(thrall, Ground.Flat(landing), direction);
        yield return Wait.Seconds(.12f);
    }

    /// <summary>Returns how many metres a thrown body can fly before it reaches a wall.</summary>
    private static float DistanceToWall(Vector3 from, Vector3 direction, float distance)
    {
        // A cast doesn't find what it touches at its start, and the hero may lean against the wall. So the ball is slimmer than a man.
        const float slack = .05f;
        var count = Cast.Sphere(from, .4f - slack, direction, distance + slack, InTheWay, triggers: false);
        foreach (var hit in InTheWay.AsSpan(0, count))
            if (hit.Collider.Owner.GetInParents<CombatTargetComponent>() == null) distance = MathF.Min(distance, hit.Distance - slack);
        Array.Clear(InTheWay, 0, count);
        return distance;
    }

    private IEnumerator<Wait> ThrowRival(CombatTargetComponent rival)
    {
        var direction = Ground.Flat(rival.Position - At);
        direction = direction.Length() < .1f ? Hero.Transform.Forward : direction.Unit();
        Hero.FaceYaw(Ground.Yaw(direction));
        yield return Wait.Seconds(LiftSeconds);
        if (rival == null || !rival.IsAlive) yield break;
        var dealt = MeleeStrike.Land(Body, rival, At, direction, new(LandingDamage, CanEvade: false, Knockback: ThrowDistance, IsHeavy: true));
        JuiceKit.SlamDust(rival.Position, 1.3f);
        Hero.FeelOwn(hitstop: .09f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        CoopFx.Send(CoopFx.Kind.Slam, rival.Position);
        Log.Info(
            $"[PvP] wrestler's throw: {PvpMatch.Name(Owner)} throws {PvpMatch.Name(rival.Owner)}, dealt {dealt:0}, up to {ThrowDistance:0.#} m");
        yield return Wait.Seconds(.12f);
    }

    private void Land(ThrallWarrior? thrall, Vector3 landing, Vector3 direction)
    {
        JuiceKit.SlamDust(landing, 1.3f);
        Hero.FeelOwn(hitstop: .09f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        if (thrall != null)
        {
            thrall.Transform.Position = landing;
            var body = thrall.Get<CombatTargetComponent>();
            if (body != null && body.IsAlive)
            {
                MeleeStrike.Strike(Body, body, new(LandingDamage));
                // The flag says that a foe was hurt.
                CoopFx.Show(CoopFx.Kind.Number, landing + Vector3.UnitY * 1.2f, LandingDamage, flags: 1);
            }
        }
        MeleeStrike.ArcDamage(Body, landing, direction, range: 2.8f, arcAngle: 360, new(LandingDamage, Knockback: 2.4f, IsHeavy: true));
        CoopFx.Send(CoopFx.Kind.Slam, landing);
        Log.Info(HazardPatch.Containing(landing) != null ? "[Roguelike] wrestler's throw into the fire" : "[Roguelike] wrestler's throw");
    }

    private ThrallWarrior? FindGrip() => NearestBefore(SceneQuery.All<ThrallWarrior>());

    private CombatTargetComponent? FindRivalGrip()
    {
        var rival = PvpMatch.Active ? NearestBefore(SceneQuery.All<PlayerController>()) : null;
        return rival != null ? rival.Targetable : null;
    }

    private T? NearestBefore<T>(T[] foes)
        where T : Component
    {
        Nearest<T> nearest = new(At, GripRange);
        foreach (var foe in foes)
            if (foe != null && foe.Get<CombatTargetComponent>() is { } body && Hostiles.AreHostile(body, Body) && PvpMatch.Allows(Body, body)
                && Hero.Faces(body, GripHalfAngle)) nearest.Weigh(foe, body.Position);
        return nearest.Found;
    }

    /// <summary>Returns the direction of the burning ground that lies nearest to the heading, or else the heading itself.</summary>
    /// <param name="distance">Metres to throw: to the fire, or else as far as the hero can.</param>
    private Vector3 AimAtFire(Vector3 heading, out float distance)
    {
        distance = ThrowDistance;
        var (aim, smallestAngle) = (heading, MaxFireAngle);
        foreach (var patch in HazardPatch.Active)
        {
            var toFire = Ground.Flat(patch.Transform.Position - At);
            // A fire at the hero's feet is no target. One up to 3 m out of range is, and he throws that far for it.
            if (toFire.Length() < 2 || toFire.Length() > ThrowDistance + 3) continue;
            var angle = Angles.Between(toFire, heading);
            if (angle < smallestAngle) (aim, smallestAngle, distance) = (toFire.Unit(), angle, toFire.Length());
        }
        return aim;
    }
}
