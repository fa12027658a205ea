using Application.Match.Rewards;
using Domain.Economy.Loot;
using SharedKernel.Identifiers;
using SharedKernel.Random;

namespace Battlefield.Economy.Loot;

/// <summary>Draws the buffs that loot offers, and activates the one that the player chose.</summary>
[OnlyOne]
public sealed class LootRewards : Component, ILootOptionCatalog, IRewardApplicationPort
{
    private readonly Dictionary<CatalogId, (PlayerId Player, Reward Reward)> generated = [];
    private Func<PlayerId, VillageBuffs?>? playerBuffResolver;
    private int currentWave;

    public IReadOnlyList<RaritySettings> RaritySettings { get; set; } = Loot.RaritySettings.Standard;

    public int NumRewardOptions { get; set; } = 3;

    /// <summary>Chance that each wave adds to the rarest rewards. It only counts where the wave is set.</summary>
    public float LegendaryBonusChancePerWave { get; set; } = .01f;

    public void SetCurrentWave(int wave) => currentWave = wave;

    /// <summary>Sets the function that finds the buffs of a player's village, for matches with several players.</summary>
    public void InstallPlayerBuffResolver(Func<PlayerId, VillageBuffs?> resolver)
    {
        ArgumentNullException.ThrowIfNull(resolver);
        playerBuffResolver = resolver;
    }

    /// <summary>Returns the rewards that one drop offers a village; none if the village has no buffs.</summary>
    public IReadOnlyList<Reward> GenerateRewards(VillageBuffs? buffSystem, Func<float> nextUnit)
    {
        if (buffSystem == null || buffSystem.AvailableBuffs.Count == 0)
        {
            Log.Warning("No buffs available in BuffSystem!", this);
            return [];
        }
        RewardDraw draw = new(RaritySettings);
        var rewards = new Reward[NumRewardOptions];
        for (var i = 0; i < rewards.Length; i++)
            rewards[i] = draw.Next(buffSystem.AvailableBuffs, LegendaryBonusChancePerWave * currentWave, nextUnit);
        return rewards;
    }

    public IReadOnlyList<RewardOption> CreateOptions(LootId lootId, PlayerId playerId, IRandomSource random)
    {
        ArgumentNullException.ThrowIfNull(random);
        var buffs = FindBuffs(playerId);
        if (buffs == null) throw new InvalidOperationException($"The loot reward system has no BuffSystem for {playerId}.");
        return
        [
            .. GenerateRewards(buffs, random.NextUnit).Select((reward, index) =>
            {
                var id = CatalogId.Parse($"loot.{lootId}.{playerId}.option.{index}");
                generated[id] = (playerId, reward);
                return new RewardOption(id, 0);
            }),
        ];
    }

    /// <summary>Returns the text of a reward's card; empty for a reward that wasn't drawn here.</summary>
    public string Describe(CatalogId option) => generated.TryGetValue(option, out var drawn) ? drawn.Reward.Text : "";

    public void Apply(PlayerId playerId, RewardOption option)
    {
        if (!generated.TryGetValue(option.RewardId, out var drawn) || drawn.Player != playerId)
            throw new InvalidOperationException("The selected loot reward is unavailable.");
        var buffs = FindBuffs(playerId);
        if (buffs == null) throw new InvalidOperationException("The reward owner has no BuffSystem.");
        buffs.ActivateLootBuff(drawn.Reward.Buff);
        generated.Remove(option.RewardId);
    }

    private VillageBuffs? FindBuffs(PlayerId player) => playerBuffResolver?.Invoke(player);
}
