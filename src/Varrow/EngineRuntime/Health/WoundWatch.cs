namespace Varrow.EngineRuntime;

/// <summary>Measures the health lost to wounds since the last look. A change of the maximum doesn't count as a wound.</summary>
public struct WoundWatch(HealthComponent health)
{
    private float current = health.CurrentHealth, maximum = health.MaxHealth;

    /// <summary>Returns the health that was lost since the last look; negative when health was gained.</summary>
    public float Look(HealthComponent health)
    {
        var loss = health.MaxHealth == maximum ? current - health.CurrentHealth : 0;
        (current, maximum) = (health.CurrentHealth, health.MaxHealth);
        return loss;
    }
}
