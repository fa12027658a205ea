namespace Roguelike.Boons;

/// <summary>Whom a skill picks when nobody is locked on.</summary>
public static partial class SkillTargeting
{
    public static CombatTargetComponent? Prey(PlayerController hero, float reach, Func<CombatTargetComponent, bool>? allowed = null) => null;

    public static int CountHostiles(Vector3 from, CombatTeam team, float radius) => 0;
}
