namespace Domain.Combat.Animation;

/// <summary>A unit's attack animation, read where the match is decided and repeated where it is watched.</summary>
public interface ICombatAnimationBinding
{
    bool IsAttacking { get; }

    /// <summary>Seconds from one attack to the next.</summary>
    float AttackPeriod { get; }

    void ApplyCombatAnimation(bool isAttacking, float attackPeriod);
}
