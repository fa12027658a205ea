using Domain.Economy.Production;

namespace Battlefield.Economy;

/// <summary>The buildings that earn for a village, and how much they gain from one another. Each building calculates its own earnings.</summary>
[OnlyOne]
public sealed class Earnings : Component
{
    /// <summary>Factor by which each further building multiplies the earnings of all.</summary>
    private const float GrowthBase = 1.5f;

    private readonly List<IResourceProducer> activeProducers = [];

    /// <summary>Highest factor that synergy can reach; 0 for no limit.</summary>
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

    /// <summary>Returns the total level of all towers that earn for the village.</summary>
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

    /// <summary>Level of the tower that the producer belongs to; 0 if it isn't a tower.</summary>
    int TowerLevel => 0;
}
