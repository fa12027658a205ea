namespace Domain.Forces;

/// <summary>Changes a boss's strength by its mutation.</summary>
public static class BossMutationPolicy
{
    public const float MaximumMovementSpeedMultiplier = 2;

    public static ForceStats Apply(ForceStats source, BossMutationDefinition mutation)
    {
        ArgumentNullException.ThrowIfNull(mutation);
        return new(
            maximumHealth: source.MaximumHealth * mutation.HealthMultiplier,
            attackDamage: source.AttackDamage * mutation.AttackDamageMultiplier,
            unitDamage: mutation.IgnoreUnits ? 0 : source.UnitDamage,
            structureDamage: mutation.IgnoreStructures ? 0 : source.StructureDamage,
            villageDamage: source.VillageDamage,
            movementSpeed: source.MovementSpeed * MathF.Min(mutation.MovementSpeedMultiplier, MaximumMovementSpeedMultiplier),
            attackPeriod: source.AttackPeriod * mutation.AttackPeriodMultiplier,
            armor: source.Armor,
            evasion: source.Evasion);
    }
}
