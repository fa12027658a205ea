namespace Domain.Combat.Health;

/// <summary>Whether healing may raise the dead.</summary>
public enum HealingPolicy
{
    AliveOnly = 0,
    AllowRevive = 1,
}
