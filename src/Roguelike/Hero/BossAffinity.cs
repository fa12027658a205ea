namespace Roguelike.Hero;

/// <summary>How the great bosses take each kind of damage.</summary>
public static partial class BossAffinity
{
    public static float Blow(CombatTargetComponent victim, DamageKind kind) => 1;

    public static float Tick(CombatTargetComponent victim, DamageKind kind) => 1;

    public static float Thrown(CombatTargetComponent victim) => 1;
}
