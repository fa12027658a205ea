using Battlefield.Match;
using SharedKernel.Identifiers;

namespace Battlefield.Economy.Loot;

/// <content>The loot of a match that runs on this machine.</content>
public sealed partial class LootOpener
{
    private readonly Dictionary<RuntimeEntityId, LootDrop> offlineLoot = [];
    private readonly Dictionary<LootDrop, IReadOnlyList<Reward>> rewards = new(ReferenceEqualityComparer.Instance);

    public RuntimeEntityId RegisterOfflineLoot(LootDrop loot)
    {
        var id = CombatIdentityComponent.FromObject(loot);
        offlineLoot[id] = loot;
        return id;
    }

    public bool TryResolveOfflineLoot(RuntimeEntityId id, out LootDrop? loot)
    {
        loot = offlineLoot.GetValueOrDefault(id);
        return loot != null;
    }

    public void ForgetLoot(LootDrop loot)
    {
        offlineLoot.Remove(CombatIdentityComponent.FromObject(loot));
        rewards.Remove(loot);
    }

    /// <summary>Draws the rewards of a drop on the first call. Returns false if it has nothing for this player.</summary>
    public bool PrepareOfflineReward(LootDrop? loot)
    {
        if (loot == null || loot.IsNetworkOffer) return false;
        if (loot.RewardType != LootRewardType.RandomBuffChoice) return true;
        if (rewards.ContainsKey(loot)) return true;
        var drawn = Get<LootRewards>()!.GenerateRewards(Player.OrNull()?.LocalBuffSystem, static () => Chance.Value);
        if (drawn.Count > 0) rewards[loot] = drawn;
        return drawn.Count > 0;
    }

    public int GetOfflineRewardOptionCount(LootDrop? loot) =>
        loot == null ? 0
        : loot.RewardType != LootRewardType.RandomBuffChoice ? 1
        : rewards.GetValueOrDefault(loot)?.Count ?? 0;

    /// <summary>Hands out the chosen reward. Returns false if it isn't available.</summary>
    public bool TryClaimOfflineReward(LootDrop? loot, int optionIndex)
    {
        if (loot == null || loot.IsCollected || !PrepareOfflineReward(loot)
            || (uint)optionIndex >= GetOfflineRewardOptionCount(loot)) return false;
        switch (loot.RewardType)
        {
            case LootRewardType.Money:
                var purse = Player.OrNull()?.LocalVillage.OrNull()?.Purse;
                if (purse == null) return false;
                purse.AddResources(loot.RewardAmount);
                break;
            case LootRewardType.MetaPoints:
                PlayerRecord.Instance.AddMetaPoints(loot.RewardAmount);
                break;
            default:
                Player.OrNull()?.LocalBuffSystem.OrNull()?.ActivateLootBuff(rewards[loot][optionIndex].Buff);
                break;
        }
        loot.Collect();
        return true;
    }

    private ILocalPlayer? Player => Owner.Scene.First<ILocalPlayer>();

    private IReadOnlyList<string> TextsOf(LootDrop loot) =>
        loot.IsNetworkOffer ? loot.NetworkOptionTexts : loot.RewardType switch
        {
            LootRewardType.MetaPoints => [$"+{loot.RewardAmount} Meta Points"],
            LootRewardType.Money => [$"+{loot.RewardAmount} Money"],
            _ => [.. rewards[loot].Select(static reward => reward.Text)],
        };
}
