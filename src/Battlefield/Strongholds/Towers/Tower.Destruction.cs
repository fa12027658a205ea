using Battlefield.Forces;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <content>How a tower falls.</content>
public sealed partial class Tower
{
    private static readonly List<CombatTargetComponent> Near = [];

    /// <summary>Raised when the tower falls, while it still has its level, garrison and owner.</summary>
    public event Action<Tower>? Destroyed;

    /// <summary>Metres from the middle within which the falling walls hurt people.</summary>
    public float BlastRadius => 5 * Level.CurrentLevelData.DestructionRadiusMultiplier;

    /// <summary>Called when the tower has fallen. All fighters near it, friend or foe, lose as much health as the whole tower had.</summary>
    public override void ApplyDeathConsequences()
    {
        RaiseFall();
        DamageNearby();
        base.ApplyDeathConsequences();
    }

    private void RaiseFall()
    {
        Destroyed?.Invoke(this);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.TowerDestroyed, Transform);
    }

    private void DamageNearby()
    {
        var (damage, radius, arena) = (MaxHealth, BlastRadius, BattleArena.Of(this));
        if (damage <= 0 || radius <= 0 || arena == null) return;
        arena.FindUnits(Transform.Position, radius, Near);
        foreach (var unit in Near)
            if (unit.IsAlive && unit.HasTrait(CombatTraitId.Unit)) unit.Receiver.ApplyDamage(new(damage));
        Near.Clear();
    }
}
