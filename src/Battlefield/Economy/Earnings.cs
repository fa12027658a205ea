using Domain.Economy.Production;

namespace Battlefield.Economy;

/// <summary>Knows which buildings earn for a village, and how much they gain from one another.</summary>
[OnlyOne]
public class Earnings : Component
{
    private readonly List<IResourceProducer> activeProducers = [];

    public bool SynergyEnabled { get; set; } = true;

    public float GrowthBase { get; set; } = 1.5f;

    /// <summary>The most that synergy may multiply by; 0 for no limit.</summary>
    public float MaxMultiplier { get; set; }

    /// <summary>In the order in which they began to earn.</summary>
    public IReadOnlyList<IResourceProducer> ActiveProducers => activeProducers;

    public void SetProducerActive(IResourceProducer producer, bool isActive)
    {
        if (!isActive) activeProducers.Remove(producer);
        else if (!activeProducers.Contains(producer)) activeProducers.Add(producer);
    }

    public float GetCurrentGoldPerSecond()
    {
        var sum = 0f;
        foreach (var producer in activeProducers)
            if (producer.OrNull() is { } living) sum += living.CurrentProductionPerSecond;
        return sum;
    }

    public float GetSynergyMultiplier() =>
        ResourceProductionPolicy.CalculateSynergyMultiplier(SynergyEnabled, activeProducers.Count, GrowthBase, MaxMultiplier);
}
