using Battlefield.Forces;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <content>How it falls.</content>
public sealed partial class Tower
{
    private static readonly List<CombatTargetComponent> Near = [];

    /// <summary>Buries everybody near it, friend or foe, and leaves an empty ruin that belongs to nobody.</summary>
    public void ApplyDeathConsequences()
    {
        TellFall();
        Blast();
        Storeys.Reset();
        Garrison.Leave();
        SetOwnerVillage(null);
        Storeys.ApplyCurrentLevel();
    }

    private void TellFall()
    {
        Destroyed?.Invoke(this);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.TowerDestroyed, Transform);
    }

    private void Blast()
    {
        var (damage, radius, arena) = (MaxHealth * DestructionDamageMultiplier, BlastRadius, BattleArena.Of(this));
        if (damage <= 0 || radius <= 0 || arena == null) return;
        arena.FindUnits(Transform.Position, radius, Near);
        foreach (var unit in Near)
            if (unit.IsAlive && unit.HasTrait(CombatTraitId.Unit)) unit.Receiver.ApplyDamage(new(damage));
    }
}
