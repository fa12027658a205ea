namespace Roguelike.Hero;

/// <summary>A target that weighs a blow by where it comes from. Asked once a blow, before the damage is applied.</summary>
public interface IDirectionalDefense
{
    /// <returns>What the damage is multiplied by: 0 stops it, 1 leaves it whole, more punishes an opening.</returns>
    float MitigateFrom(
        Vector3 attackerPosition, bool heavyBlow, CombatTargetComponent? attacker, float damage, bool unblockable, DamageKind kind);
}
