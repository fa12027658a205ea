namespace Roguelike.Feel;

/// <summary>Blows of fire, and what wards them off.</summary>
public static partial class FireWard
{
    public static float BurnSeconds(CombatTargetComponent victim) => 4;

    public static float DamageScale(CombatTargetComponent victim) => 1;

    public static bool Tempered(CombatTargetComponent victim) => false;

    public static float Arc(
        CombatTargetComponent attacker, Vector3 origin, Vector3 forward, float range, float arc, float damage,
        float burnPerSecond, float knockback, bool heavy, string what, bool unblockable = false) => 0;

    public static float Hit(CombatTargetComponent attacker, CombatTargetComponent target, float damage, float burnPerSecond, string what) => 0;

    public static void Pool(Vector3 at, float radius, float damagePerTick, float lifetime, CombatTeam? spares = null, bool burst = false) { }

    public static void ShowBurst(Vector3 at, float radius) { }
}
