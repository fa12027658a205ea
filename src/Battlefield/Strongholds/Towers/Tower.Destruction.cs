using Battlefield.Forces;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <content>How it falls.</content>
public sealed partial class Tower
{
    private static readonly List<CombatTargetComponent> Near = [];

    /// <summary>The walls fall. Level, garrison and owner are still those of the standing tower.</summary>
    public event Action<Tower>? Destroyed;

    /// <summary>How far from its middle its falling walls strike people.</summary>
    public float BlastRadius => 5 * Storeys.CurrentLevelData.DestructionRadiusMultiplier;

    /// <summary>Buries everybody near it, friend or foe: each loses as much as the tower could bear.</summary>
    public override void ApplyDeathConsequences()
    {
        TellFall();
        Blast();
        base.ApplyDeathConsequences();
    }

    private void TellFall()
    {
        Destroyed?.Invoke(this);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.TowerDestroyed, Transform);
    }

    private void Blast()
    {
        var (damage, radius, arena) = (MaxHealth, BlastRadius, BattleArena.Of(this));
        if (damage <= 0 || radius <= 0 || arena == null) return;
        arena.FindUnits(Transform.Position, radius, Near);
        foreach (var unit in Near)
            if (unit.IsAlive && unit.HasTrait(CombatTraitId.Unit)) unit.Receiver.ApplyDamage(new(damage));
        Near.Clear();
    }
}
