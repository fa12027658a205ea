using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <summary>Knows what lasting upgrades do for a side.</summary>
public interface IMetaStatSource
{
    float GetMetaStatMultiplier(Strength strength);
}
