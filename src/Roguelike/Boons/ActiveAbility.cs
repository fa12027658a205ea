namespace Roguelike.Boons;

/// <summary>An ability that is used by pressing its slot, and then recovers.</summary>
public abstract partial class ActiveAbility : Component
{
    public virtual string AbilityName => "";

    public int Level => 1;

    public float ReadyIn => 0;

    public float EffectiveCooldown => 0;
}
