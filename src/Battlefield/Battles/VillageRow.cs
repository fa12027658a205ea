using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Tables;

namespace Battlefield.Battles;

/// <summary>What a village starts with on a map.</summary>
public sealed record VillageRow(double CurrentResources, float ResourceGainPerSecond, float KillRewardMultiplier, float Health)
{
    /// <summary>How far its houses stand from its middle. Whoever comes to them has got in.</summary>
    private const float Reach = 10;

    /// <summary>What each of its houses leaves to the village whose man burns it.</summary>
    public int Plunder { get; init; }

    /// <summary>Gives it to a village that hasn't been created yet.</summary>
    public void SetUp(Village village)
    {
        var purse = village.Add<VillagePurse>();
        (purse.StartingResources, purse.ResourceGainPerSecond, purse.KillRewardMultiplier) =
            (CurrentResources, ResourceGainPerSecond, KillRewardMultiplier);
        village.Add<CombatTargetComponent>().Radius = Reach;
        village.Add<Earnings>().MaxMultiplier = TowerRow.MaximumSynergy;
        (village.Get<HealthComponent>() ?? village.Add<HealthComponent>()).StartingHealth = Health;
        if (Plunder > 0) village.Add<Plunder>().Gold = Plunder;
    }
}
