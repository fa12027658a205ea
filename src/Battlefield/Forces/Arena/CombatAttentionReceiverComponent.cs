namespace Battlefield.Forces;

/// <summary>Hears of the objectives that somebody passes.</summary>
[OnlyOne]
public sealed class CombatAttentionReceiverComponent : Component
{
    public event Action<CombatTargetComponent>? TargetObserved;

    public void Observe(CombatTargetComponent? target)
    {
        if (target != null) TargetObserved?.Invoke(target);
    }
}
