using Domain.Economy.Production;

namespace Battlefield.Economy;

/// <summary>
/// Knows which buildings earn for a village, and how much they gain from one another. What one tower earns, it says itself.
/// </summary>
[OnlyOne]
public sealed class Earnings : Component
{
    /// <summary>What each one more multiplies the earnings of all by.</summary>
    private const float GrowthBase = 1.5f;

    private readonly List<IResourceProducer> activeProducers = [];

    /// <summary>The most that synergy may multiply by; 0 for no limit.</summary>
    public float MaxMultiplier { get; set; }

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

    /// <summary>How strong its village has grown: the levels of all towers that earn for it.</summary>
    public int GetTotalTowerLevels()
    {
        var sum = 0;
        foreach (var producer in activeProducers)
            if (producer.OrNull() is { } living) sum += living.TowerLevel;
        return sum;
    }

    public float GetSynergyMultiplier() =>
        ResourceProductionPolicy.CalculateSynergyMultiplier(activeProducers.Count, GrowthBase, MaxMultiplier);
}

/// <summary>A building that earns for a village.</summary>
public interface IResourceProducer
{
    float CurrentProductionPerSecond { get; }

    /// <summary>The level of the tower that it belongs to; 0 for what is no tower.</summary>
    int TowerLevel => 0;
}
