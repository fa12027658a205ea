namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Stamina that a push costs.</summary>
    private const float PushCost = 20;

    /// <summary>Seconds after a push until the next one.</summary>
    private const float PushCooldown = .5f;

    /// <summary>Metres and degrees in which a push reaches foes.</summary>
    private const float PushRange = 2.5f, PushCone = 150;

    /// <summary>Metres by which foes are pushed back, with a small and with a large shield.</summary>
    private const float PushShove = 1.2f, BashThrow = 3 * PushShove;

    private double nextPushAt;

    /// <summary>Pushes back the foes in front of the guard. With a large shield, the push is a blow as well.</summary>
    private void TryPush()
    {
        var cost = PushCost * Stats.PushCostMultiplier;
        if (Clock.Now < nextPushAt || GuardBroken || stamina.Left < cost) return;
        stamina.Spend(cost);
        nextPushAt = Clock.Now + PushCooldown;
        // Long enough for a heavy blow right after the push.
        var stagger = HeavyWindupSeconds + .3f + .5f * Kit.HeavyCharge + DefaultWhip;
        // Counted for the log: thralls who falter, giants and heroes who are only pushed back, and foes who stand firm.
        int staggered = 0, rocked = 0, immune = 0;
        foreach (var foe in SceneQuery.All<CombatTargetComponent>())
        {
            if (Targetable == null || !Hostiles.AreHostile(foe, Targetable) || Ground.Distance(foe.Position, At) > PushRange) continue;
            var direction = Ground.Flat(foe.Position - At);
            if (direction.LengthSquared() <= 1e-4f) direction = Forward;
            else if (Angles.Between(Forward, direction) > PushCone / 2) continue;
            if (foe.Get<PlayerController>() != null)
            {
                if (!PvpMatch.Allows(Targetable, foe) || !PvpMatch.TakesKnockback(foe)) continue;
                Push(foe, direction, Kit.Bash ? BashThrow : PushShove);
                Log.Info($"[PvP] push: {PvpMatch.Name(Owner)} shoves {PvpMatch.Name(foe.Owner)} back");
                rocked++;
                continue;
            }
            var thrall = foe.Get<ThrallWarrior>();
            if (thrall != null && (Kit.Bash || !thrall.Kind.IsUnshakable))
            {
                Stagger(foe, thrall, direction, stagger);
                staggered++;
            }
            else if (thrall == null && Kit.Bash && Hostiles.IsGiant(foe))
            {
                Push(foe, direction, PushShove);
                var giantRig = foe.Get<RigAnimator>();
                if (giantRig != null) giantRig.Stagger(.45f, 14);
                rocked++;
            }
            else immune++;
        }
        rig.GuardShove();
        CoopFx.Show(CoopFx.Kind.Shove, At + Vector3.UnitY * 1.2f + Forward * .6f);
        Log.Info(
            $"[Roguelike] push: {staggered} staggered {stagger:F2}s, {rocked} rocked, {immune} immune "
            + $"(stamina {stamina.Left:F0}/{MaxStamina:F0}{(ViewOwnedRemotely ? ", joined player" : "")})");
    }

    private static void Push(CombatTargetComponent foe, Vector3 direction, float distance)
    {
        var knockback = foe.Get<KnockbackReceiver>();
        if (knockback != null) knockback.ApplyKnockback(direction, distance);
    }

    private void Stagger(CombatTargetComponent foe, ThrallWarrior thrall, Vector3 direction, float seconds)
    {
        thrall.Falter(seconds);
        if (Kit.Bash) MeleeStrike.Land(Targetable, foe, At, direction, new(Stats.RollDamage(LightBlow * .5f, forceCrit: false, out _)));
        Push(foe, direction, Kit.Bash ? BashThrow : PushShove);
        var thrallRig = foe.Get<RigAnimator>();
        if (thrallRig != null) thrallRig.Stagger(.7f, 22);
    }
}
