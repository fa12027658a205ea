namespace Battlefield.Economy;

/// <summary>The same for a village whose producers are towers: their levels together say how strong it has grown.</summary>
public sealed class TowerEarnings : Earnings
{
    public int GetTotalTowerLevels()
    {
        var sum = 0;
        foreach (var producer in ActiveProducers)
            if (producer.OrNull() is { } living) sum += living.TowerLevel;
        return sum;
    }
}
