namespace Roguelike.Feel;

/// <summary>Fire damage from foes, and how a hero's boons reduce it.</summary>
public static class FireWard
{
    private const string SoakedBurka = "soaked_burka", MountainSpring = "mountain_spring", SmithsTemper = "smiths_temper";

    /// <summary>Share of the fire damage left by earlier copies that each copy of the boon Soaked Burka takes away.</summary>
    private const float SoakPerStack = .25f;

    /// <summary>Heroes that the current attack has reached, with their health before it.</summary>
    private static readonly List<(PlayerController Hero, float Before)> Struck = [];
    private static readonly Func<CombatTargetComponent, float> ScaleAndRecord = RecordHealth;

    /// <summary>Returns how many seconds a body burns by default. Each copy of the boon Mountain Spring halves them.</summary>
    public static float BurnSeconds(CombatTargetComponent victim) => BurnSeconds(Stacks(victim, MountainSpring));

    public static float BurnSeconds(int springs) => Burning.Seconds / (1 << Math.Clamp(springs, 0, 4));

    /// <summary>Returns the share of fire damage that the victim's boons let through.</summary>
    public static float DamageScale(CombatTargetComponent victim) => DamageScale(Stacks(victim, SoakedBurka));

    public static float DamageScale(int soaked) => MathF.Pow(1 - SoakPerStack, Math.Max(soaked, 0));

    /// <summary>Whether burning ground heals the victim instead of hurting him.</summary>
    public static bool Tempered(CombatTargetComponent victim) => Stacks(victim, SmithsTemper) > 0;

    /// <summary>Hits an arc with fire. Heroes who are really hurt by it go on burning. Returns the health that it cost.</summary>
    /// <param name="burnPerSecond">Damage of that burning each second, or 0 for none.</param>
    /// <param name="what">Name of the attack for the log.</param>
    public static float Arc(
        CombatTargetComponent? attacker, Vector3 origin, Vector3 forward, float range, float arc, Blow blow, float burnPerSecond, string what)
    {
        Struck.Clear();
        var dealt = MeleeStrike.ArcDamage(attacker, origin, forward, range, arc, blow, perVictimScale: ScaleAndRecord);
        IgniteStruck(blow.Damage, burnPerSecond, what);
        return dealt;
    }

    /// <summary>Hits a single target with fire.</summary>
    public static float Hit(
        CombatTargetComponent? attacker, CombatTargetComponent target, float damage, float burnPerSecond, string what)
    {
        Struck.Clear();
        var dealt = MeleeStrike.Strike(attacker, target, new(RecordHealth(target) * damage, canEvade: true));
        if (dealt > 0)
        {
            var at = target.AimPoint.Position;
            DamagePopup.Spawn(at, dealt, crit: false, hostileHit: false);
            CoopFx.Send(CoopFx.Kind.Hit, at, dealt);
        }
        IgniteStruck(damage, burnPerSecond, what);
        return dealt;
    }

    /// <summary>Sets a disc of the ground on fire.</summary>
    /// <param name="spares">Team that the fire doesn't hurt.</param>
    /// <param name="burst">Whether flames shoot up first.</param>
    public static HazardPatch Pool(
        Vector3 at, float radius, float damagePerTick, float lifetime, CombatTeam? spares = null, bool burst = false)
    {
        at.Y = 0;
        if (burst) ShowBurst(at, radius);
        CoopFx.Send(CoopFx.Kind.FirePool, at, radius, (byte)Math.Clamp(lifetime, 1, 255), reliable: true);
        return HazardPatch.Spawn(at, radius, damagePerTick, lifetime, spares);
    }

    public static void ShowBurst(Vector3 at, float radius)
    {
        SceneObject burst = new("FireBurst");
        burst.Transform.Position = at;
        Burning.MakeFlame(burst.Transform, .9f * radius, 1.5f * radius, 4);
        ImpactFx.DeathPuff(at + new Vector3(0, .4f, 0), .5f * radius);
        burst.Destroy(.7f);
        JuiceKit.PlayFireBurst(at);
    }

    private static int Stacks(CombatTargetComponent? victim, string id)
    {
        var boons = victim != null ? victim.Get<BoonInventory>() : null;
        return boons != null ? boons.StacksOf(id) : 0;
    }

    /// <summary>
    /// Notes a hero's health before the fire reaches him. Returns the share of damage that his boons let through; other bodies have no
    /// such boons.
    /// </summary>
    private static float RecordHealth(CombatTargetComponent victim)
    {
        var hero = victim.Get<PlayerController>();
        if (hero == null || hero.Health == null) return 1;
        Struck.Add((hero, hero.Health.CurrentHealth));
        return DamageScale(victim);
    }

    private static void IgniteStruck(float raw, float burnPerSecond, string what)
    {
        foreach (var (hero, healthBefore) in Struck)
        {
            if (hero == null || hero.Health == null || hero.Targetable == null) continue;
            var lost = healthBefore - hero.Health.CurrentHealth;
            if (lost <= 0 || hero.IsGuarding) continue;
            Log.Info(
                $"[Roguelike] fire damage taken: {what} {raw:0} -> {lost:0} on {hero.Name} (ward x{DamageScale(hero.Targetable):0.00})");
            if (burnPerSecond > 0) Burning.Ignite(hero.Targetable, burnPerSecond, 0);
        }
        Struck.Clear();
    }
}
