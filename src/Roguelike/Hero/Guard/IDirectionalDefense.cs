namespace Roguelike.Hero;

/// <summary>A body that reduces a blow by the direction it comes from. It is asked once for each blow, before the damage is applied.</summary>
public interface IDirectionalDefense
{
    /// <returns>Factor for the damage: 0 stops it, 1 leaves it whole, more punishes an opening.</returns>
    float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow);
}
