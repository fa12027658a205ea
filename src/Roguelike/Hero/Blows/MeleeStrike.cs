namespace Roguelike.Hero;

/// <summary>
/// The only place where a blow turns into damage. Handlers of a hit may strike in turn, so every sweep has its own list of targets.
/// </summary>
public static class MeleeStrike
{
    /// <summary>Metres above the ground at which a man is aimed at. Bodies are measured by it.</summary>
    public const float ManAimHeight = 1.2f;

    /// <summary>Radius in metres of the broadest giant.</summary>
    private const float GiantRadius = 1.05f;

    /// <summary>Most colliders that one sweep can meet.</summary>
    private const int MostColliders = 32;

    /// <summary>Squared distance below which a body is hit whatever the direction.</summary>
    private const float TouchingSquared = 1e-4f;

    private static readonly Stack<Sweep> SpareSweeps = new();

    /// <summary>Raised when a blow hurts, with the attacker and the health that his victim lost.</summary>
    public static event Action<CombatTargetComponent, float>? Hurt;

    /// <summary>Raised when a blow kills, with the attacker and the victim.</summary>
    public static event Action<CombatTargetComponent, CombatTargetComponent>? KillingBlow;

    /// <summary>Attacker whose damage is being applied at this moment.</summary>
    public static CombatTargetComponent? Resolving { get; private set; }

    /// <summary>Direction of the blow that is landing now.</summary>
    public static Vector3 ResolvingBlow { get; private set; }

    public static bool ResolvingHeavy { get; private set; }

    /// <summary>Whether a developer has brought back the old timing of blows, without a step toward the foe.</summary>
    public static bool OldAttackFeel => WaveManager.Tuned(BalanceNumbers.AttackFeel, 1) < .5f;

    /// <summary>Strikes every hostile body in an arc once, the nearest first. Returns the health that they lost.</summary>
    /// <param name="feet">Place of the attacker, if the arc begins ahead of him. Bodies in between are struck too.</param>
    public static float ArcDamage(
        CombatTargetComponent? attacker, Vector3 origin, Vector3 forward, float range, float arcAngle, Blow blow,
        List<CombatTargetComponent>? hitTargets = null, Func<CombatTargetComponent, float>? perVictimScale = null, Vector3? feet = null)
    {
        if (attacker == null) return 0;
        var flat = Ground.Flat(forward).Unit();
        WorldImpacts.Strike(origin, flat, range, arcAngle, blow.IsHeavy);
        var sweep = SpareSweeps.TryPop(out var spare) ? spare : new();
        try
        {
            var total = 0f;
            sweep.Find(attacker, origin, range);
            foreach (var target in sweep.Targets)
            {
                // An earlier hit of the same sweep may have killed the target.
                if (target == null || !target.IsAlive) continue;
                var from = origin;
                if (!InArc(target, from, flat, arcAngle))
                {
                    if (feet is not { } place || !InArc(target, place, flat, arcAngle)) continue;
                    from = place;
                }
                var offset = Ground.Flat(target.Position - from);
                var scaled = perVictimScale is null ? blow : blow with { Damage = blow.Damage * perVictimScale(target) };
                total += Land(
                    attacker, target, from, offset.LengthSquared() > TouchingSquared ? offset : flat, scaled,
                    overhead: blow.IsHeavy && arcAngle < 300);
                hitTargets?.Add(target);
            }
            return total;
        }
        finally
        {
            sweep.Targets.Clear();
            SpareSweeps.Push(sweep);
        }
    }

    /// <summary>Lands one blow: the target's guard reduces it, then it hurts, shows and pushes. Returns the health that was lost.</summary>
    public static float Land(
        CombatTargetComponent? attacker, CombatTargetComponent target, Vector3 origin, Vector3 direction, Blow blow, bool overhead = false)
    {
        var damage = blow.Damage;
        var defense = target.Get<IDirectionalDefense>();
        if (defense is not null) damage *= defense.MitigateFrom(origin, attacker, blow);
        direction.Y = 0;
        var (outerBlow, outerHeavy) = (ResolvingBlow, ResolvingHeavy);
        ResolvingBlow = direction.LengthSquared() > 1e-4f ? direction.Unit() : Vector3.UnitZ;
        ResolvingHeavy = blow.IsHeavy;
        float dealt;
        try
        {
            dealt = Strike(attacker, target, new(damage, blow.CanEvade));
        }
        finally
        {
            (ResolvingBlow, ResolvingHeavy) = (outerBlow, outerHeavy);
        }
        if (dealt > 0 && target != null) Show(attacker, target, direction, dealt, blow, overhead);
        return dealt;
    }

    /// <summary>Applies damage, and returns the health that was really lost.</summary>
    public static float Strike(CombatTargetComponent? attacker, CombatTargetComponent target, DamageRequest request)
    {
        if (!PvpMatch.Allows(attacker, target)) return 0;
        var healthBefore = CurrentHealth(target);
        PvpMatch.Striking(attacker, target);
        var outer = Resolving;
        Resolving = attacker;
        try
        {
            target.Receiver.ApplyDamage(request);
        }
        finally
        {
            Resolving = outer;
        }
        var dealt = MathF.Max(healthBefore - CurrentHealth(target), 0);
        var killed = !target.IsAlive;
        CoopRunStats.CreditHit(attacker, dealt, killed);
        PvpMatch.Struck(dealt);
        if (dealt <= 0 && request.CanEvade && PvpMatch.Active && attacker != null)
        {
            var hero = target.Get<PlayerController>();
            if (hero != null && attacker.Get<PlayerController>() != null) hero.SlippedRivalBlow(attacker);
        }
        if (dealt <= 0 || attacker == null) return dealt;
        Hurt?.Invoke(attacker, dealt);
        if (killed) KillingBlow?.Invoke(attacker, target);
        return dealt;
    }

    public static float CurrentHealth(CombatTargetComponent target)
    {
        var health = target.Get<HealthComponent>();
        return health != null ? health.CurrentHealth : 0;
    }

    /// <summary>Returns the metres from a body's middle to its edge.</summary>
    public static float BodyRadius(CombatTargetComponent target)
    {
        var body = target.Get<CharacterBody>();
        return body != null ? body.Radius * target.Transform.LocalScale.X : .5f;
    }

    /// <summary>
    /// Returns the metres along the ground to a body's middle, or to that of a giant at its edge if it is broader than any giant.
    /// </summary>
    public static float Distance(Vector3 from, CombatTargetComponent target) =>
        Ground.Distance(from, target.Position) - MathF.Max(BodyRadius(target) - GiantRadius, 0);

    /// <summary>Returns the metres to step toward a body so that it stands within reach.</summary>
    public static float StepIn(float distance, float bodyRadius, float reach, float cap) =>
        Math.Clamp(distance - bodyRadius - reach, 0, cap);

    /// <summary>Moves a body smoothly over the ground during a swing.</summary>
    public static IEnumerator<Wait> Advance(CharacterBody? body, Vector3 offset, float seconds)
    {
        var moves = offset.LengthSquared() >= 1e-10f;
        for (float elapsed = 0, covered = 0; elapsed < seconds;)
        {
            yield return Wait.Frame;
            elapsed += Clock.Delta;
            var eased = Smooth.Ease(elapsed / MathF.Max(seconds, 1e-4f));
            if (moves && body != null && body.Enabled) body.Move(offset * (eased - covered));
            covered = eased;
        }
    }

    private static bool InArc(CombatTargetComponent target, Vector3 from, Vector3 forward, float arcAngle)
    {
        var offset = Ground.Flat(target.Position - from);
        return offset.LengthSquared() <= TouchingSquared || Angles.Between(forward, offset) <= arcAngle / 2;
    }

    /// <summary>Shows a blow that did damage on all machines, and pushes the victim.</summary>
    private static void Show(
        CombatTargetComponent? attacker, CombatTargetComponent target, Vector3 direction, float dealt, Blow blow, bool overhead)
    {
        var (crit, heavy, pierces) = (blow.IsCritical, blow.IsHeavy, blow.Kind == DamageKind.Pierce);
        Vector3 hit = target.AimPoint.Position, feet = target.Position, at = hit;
        var hostile = target.Membership.Value == CombatTeam.Enemy;
        DamagePopup.Spawn(hit, dealt, crit, hostile);
        var size = (hit.Y - feet.Y) / ManAimHeight;
        // A giant's aim point is out of a blade's reach, so the blow shows lower.
        if (size > 1.3f) at = BladeContact(attacker, target, direction, hit);
        size = Math.Clamp(size, .5f, 4);
        var crowd = target.Get<PlayerController>() == null && (attacker == null || attacker.Get<PlayerController>() == null);
        JuiceKit.Blood(at, direction, heavy, crit, size);
        JuiceKit.PlayHit(at, crit, pierces, crowd);
        ImpactFx.HitSpark(at, direction, heavy, crit, hostile, overhead);
        BloodSplats.Wound(feet, direction, heavy, size);
        var flags = (crit ? CoopFx.CritHit : 0) | (hostile ? CoopFx.HostileHit : 0) | (heavy ? CoopFx.HeavyHit : 0) | CoopFx.PackBody(size);
        CoopFx.Send(crowd ? CoopFx.Kind.CrowdHit : pierces ? CoopFx.Kind.PierceHit : CoopFx.Kind.Hit, at, dealt, (byte)flags);
        if (blow.Knockback <= 0 || !PvpMatch.TakesKnockback(target)) return;
        var receiver = target.Get<KnockbackReceiver>();
        if (receiver != null) receiver.ApplyKnockback(direction, blow.Knockback);
    }

    /// <summary>Returns where a blow shows on a tall body, no higher than the attacker can reach.</summary>
    private static Vector3 BladeContact(CombatTargetComponent? attacker, CombatTargetComponent target, Vector3 toTarget, Vector3 aim)
    {
        if (attacker == null) return aim;
        var feet = target.Position;
        var towardAttacker = toTarget.LengthSquared() > 1e-4f ? -toTarget.Unit() : Vector3.Zero;
        var height = MathF.Max(feet.Y + .4f, MathF.Min(attacker.AimPoint.Position.Y, aim.Y));
        return (feet + towardAttacker * BodyRadius(target)) with { Y = height };
    }

    /// <summary>Finds the bodies that a sweep meets.</summary>
    private sealed class Sweep : IComparer<CombatTargetComponent>
    {
        private readonly Collider[] hits = new Collider[MostColliders];
        private Vector3 from;

        public List<CombatTargetComponent> Targets { get; } = [];

        public void Find(CombatTargetComponent attacker, Vector3 origin, float range)
        {
            from = origin;
            Targets.Clear();
            var count = Overlap.Sphere(origin, range, hits);
            foreach (var collider in hits.AsSpan(0, count))
            {
                var target = collider.Owner.GetInParents<CombatTargetComponent>();
                if (target == null || target == attacker || Targets.Contains(target)) continue;
                if (target.IsAlive && target.IsHostileTo(attacker.Team)) Targets.Add(target);
            }
            Targets.Sort(this);
            Array.Clear(hits, 0, count);
        }

        public int Compare(CombatTargetComponent? a, CombatTargetComponent? b) =>
            Vector3.DistanceSquared(a!.Position, from).CompareTo(Vector3.DistanceSquared(b!.Position, from));
    }
}
