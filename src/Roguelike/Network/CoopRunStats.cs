namespace Roguelike.Network;

/// <summary>What each hero of a party did in the run.</summary>
public sealed partial class CoopRunStats : Component
{
    public static void CreditHit(CombatTargetComponent? attacker, float dealt, bool killed) { }

    public static void CreditRevive(PlayerController reviver) { }
}
