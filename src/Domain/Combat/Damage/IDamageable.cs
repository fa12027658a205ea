namespace Domain.Combat.Damage;

/// <summary>Whatever can be struck.</summary>
public interface IDamageable
{
    Health.Health Health { get; }

    ProtectionProfile Protection { get; }
}
