namespace Domain.Combat.Health;

/// <summary>Lets others read someone's health and hear of every change.</summary>
public interface IHealthReadModelSource
{
    HealthSnapshot Snapshot { get; }

    event Action<HealthSnapshot>? Changed;
}
