using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Domain.Economy.Upgrades;

namespace Battlefield.Tests.Economy;

public sealed class RewardDrawTests
{
    private static readonly RewardDraw Draw = new(RaritySettings.Standard);

    [Theory]
    [InlineData(-.3f, RewardRarity.Legendary)]
    [InlineData(.004f, RewardRarity.Legendary)]
    [InlineData(.01f, RewardRarity.Epic)]
    [InlineData(.3f, RewardRarity.Uncommon)]
    [InlineData(.5f, RewardRarity.Common)]
    [InlineData(1, RewardRarity.Common)]
    public void Low_random_numbers_draw_rare_rewards(float unit, RewardRarity rarity) => Assert.Equal(rarity, Draw.DrawRarity(unit).Rarity);

    [Fact]
    public void A_common_reward_strengthens_one_thing_and_drops_the_rest()
    {
        BuffData buff = new("Rage", 0) { [Strength.WarriorDamage] = 1.2f, [Strength.WarriorSpeed] = 1.1f };
        var reward = Next(buff, .9f);
        Assert.Equal((1.5f * 1.2f, 1), (reward.Buff[Strength.WarriorDamage], reward.Buff[Strength.WarriorSpeed]));
        Assert.Equal("<color=#FFFFFF>Common Rage</color>\nDuration: 60s\nDamage: x1.80", reward.Text);
    }

    [Fact]
    public void A_legendary_one_reaches_for_more_but_never_far_beyond_the_range_of_towers()
    {
        var reward = Next(new("Eyes", 0) { [Strength.TowerRange] = 1.1f }, 0);
        Assert.Equal((1.2f, 960), (reward.Buff[Strength.TowerRange], reward.Buff.Duration));
        Assert.Equal((10, 10), (reward.Buff[Strength.WarriorDamage], reward.Buff[Strength.WarriorSpeed]));
        Assert.Contains("\nTower Range: +20% (total cap +25%)", reward.Text);
        Assert.StartsWith("<color=#FFEB04>Legendary Eyes", reward.Text);
    }

    [Fact]
    public void The_highest_random_number_picks_the_last_item_of_a_list()
    {
        Assert.Equal(2, RewardDraw.NextIndex(1, 3));
        Assert.Throws<InvalidOperationException>(() => RewardDraw.NextIndex(float.NaN, 3));
    }

    /// <summary>Draws a reward. The numbers decide the buff first, then its rarity, then what the rarity makes of it.</summary>
    private static Reward Next(BuffData buff, float rarity)
    {
        Queue<float> numbers = new([0, rarity]);
        return Draw.Next([buff], 0, () => numbers.TryDequeue(out var next) ? next : 0);
    }
}
