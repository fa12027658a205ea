using Battlefield.Forces;
using Battlefield.Match;
using Domain.Economy.Upgrades;

namespace Harness.Replay;

/// <summary>Reads what the player's village has bought, and what that does.</summary>
public static class CampaignGameplayProbe
{
    public static State Observe()
    {
        var strikes = Find.All<ArtilleryStrikeEffectComponent>().Length;
        return Find.First<Commander>()?.LocalBuffSystem.OrNull() is not { } buffs
            ? new() { ArtilleryEffects = strikes }
            : new()
            {
                ArtilleryEffects = strikes, IncomeMultiplier = buffs[Strength.Income],
                DamageMultiplier = buffs[Strength.WarriorDamage], TowerDamageMultiplier = buffs[Strength.TowerDamage],
                Buffs = [.. buffs.AvailableBuffs.Select(buff => new Buff(buff.Name, buffs.GetBuffStackCount(buff.Name), buffs.GetCurrentCost(buff)))],
            };
    }

    public sealed record State
    {
        /// <summary>Number of bombardments under way.</summary>
        public int ArtilleryEffects { get; init; }

        public float IncomeMultiplier { get; init; } = 1;

        public float DamageMultiplier { get; init; } = 1;

        public float TowerDamageMultiplier { get; init; } = 1;

        public Buff[] Buffs { get; init; } = [];
    }

    public sealed record Buff(string Name, int Stacks, long NextCost);
}
