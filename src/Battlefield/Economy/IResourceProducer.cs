namespace Battlefield.Economy;

/// <summary>A building that earns for a village.</summary>
public interface IResourceProducer
{
    float CurrentProductionPerSecond { get; }

    /// <summary>The level of the tower that it belongs to; 0 for what is no tower.</summary>
    int TowerLevel => 0;
}
