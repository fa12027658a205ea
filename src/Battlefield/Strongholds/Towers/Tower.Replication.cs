using Battlefield.Forces;

namespace Battlefield.Strongholds;

/// <content>How those who only watch a battle follow its host.</content>
public sealed partial class Tower
{
    /// <summary>Walls that were there and are gone have fallen.</summary>
    public void ApplyReplicatedLevel(int level)
    {
        if (level == 0 && !IsRuin) TellFall();
        Storeys.SetLevel(level);
        Storeys.ApplyCurrentLevel();
    }

    public void ApplyReplicatedPeople(People inside)
    {
        Garrison.Restore(inside);
        Refresh();
    }

    public void ApplyReplicatedHealth(float currentHealth, float maxHealth)
    {
        if (maxHealth > 0) HealthComponent.ApplyReplicaSnapshot(new(Math.Clamp(currentHealth, 0, maxHealth), maxHealth));
    }

    public void ApplyReplicatedAttackRange(float effectiveBaseRange)
    {
        figures = figures with { Range = effectiveBaseRange };
        Refresh();
    }
}
