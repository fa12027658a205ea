namespace Roguelike.Feel;

/// <summary>Pooled particles of impacts.</summary>
public static partial class ImpactFx
{
    public static int LiveParticles => 0;

    public static void HitSpark(Vector3 at, Vector3 forward, bool heavy, bool crit, bool enemyVictim, bool overhead) { }

    public static void Scuff(Vector3 at, float size) { }

    public static void BowRelease(Vector3 at, Vector3 forward, float drawT) { }

    public static void GroundSlam(Vector3 position, float radius) { }

    public static void GroundDust(Vector3 at, float scale) { }

    public static void Footfall(Vector3 at, float size) { }

    public static void DeathPuff(Vector3 at, float size) { }

    public static void RockTrail(Vector3 at, Vector3 velocity, float size) { }

    public static void RockImpact(Vector3 position, float size) { }

    public static void RollingDust(Vector3 contact, Vector3 travel, float size) { }
}
