using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Tables;

namespace Battlefield.Battles;

/// <summary>The gold, income and health with which a village starts in a battle.</summary>
/// <param name="GoldPerSecond">
/// Half of what the village earns by itself without upgrades, since <see cref="VillagePurse"/> adds 1 to their factor.
/// </param>
public sealed record VillageRow(double StartingGold, float GoldPerSecond, float KillRewardMultiplier, float Health)
{
    /// <summary>Metres from the village's middle to its houses. A foe within that distance has got in.</summary>
    private const float HouseRadius = 10;

    /// <summary>Applies this row to a village that hasn't been created yet.</summary>
    public void SetUp(Village village)
    {
        var purse = village.Add<VillagePurse>();
        (purse.StartingResources, purse.ResourceGainPerSecond, purse.KillRewardMultiplier) =
            (StartingGold, GoldPerSecond, KillRewardMultiplier);
        village.Add<CombatTargetComponent>().Radius = HouseRadius;
        village.Add<Earnings>().MaxMultiplier = TowerRow.MaximumSynergy;
        (village.Get<HealthComponent>() ?? village.Add<HealthComponent>()).StartingHealth = Health;
    }
}
