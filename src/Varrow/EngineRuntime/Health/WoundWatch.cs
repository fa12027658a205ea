namespace Varrow.EngineRuntime;

/// <summary>Tells what wounds took from a health since the last look. Whoever is given another measure of health isn't hurt by it.</summary>
public struct WoundWatch(HealthComponent health)
{
    private float current = health.CurrentHealth, maximum = health.MaxHealth;

    /// <summary>What was lost; what was gained is below 0.</summary>
    public float Look(HealthComponent health)
    {
        var loss = health.MaxHealth == maximum ? current - health.CurrentHealth : 0;
        (current, maximum) = (health.CurrentHealth, health.MaxHealth);
        return loss;
    }
}
