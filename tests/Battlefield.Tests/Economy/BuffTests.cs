using System.Numerics;
using Application.Commands;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Tables;
using Domain.Economy.Upgrades;
using Engine;
using SharedKernel.Identifiers;

namespace Battlefield.Tests.Economy;

public sealed class BuffTests
{
    private readonly VillageBuffs buffs;

    public BuffTests()
    {
        _ = new Field();
        buffs = new SceneObject("Buffs").Add<VillageBuffs>();
    }

    [Fact]
    public void Each_purchase_is_dearer_and_runs_out_by_itself()
    {
        var damage = buffs.AvailableBuffs[0];
        Assert.Equal([100, 150, 225, 338, 506], Enumerable.Range(0, 5).Select(damage.GetCurrentCost));
        Assert.Equal(long.MaxValue, damage.GetCurrentCost(1000));
        buffs.ActivateBuff(damage);
        Field.Run(20);
        buffs.ActivateBuff(damage);
        Assert.Equal((9, 225), (buffs[Strength.WarriorDamage], buffs.GetCurrentCost(damage)));
        Assert.Equal(60, buffs.GetRemainingTime(damage));
        Field.Run(41);
        Assert.Equal(3, buffs[Strength.WarriorDamage]);
        buffs.ResetForNewMatch();
        Assert.Equal((1, 100), (buffs[Strength.WarriorDamage], buffs.GetCurrentCost(damage)));
    }

    /// <summary>Late in a battle against camps a player has gold for almost anything. If this fails, he can buy himself invulnerable.</summary>
    [Fact]
    public void No_amount_of_gold_buys_buffs_that_make_a_side_invulnerable()
    {
        buffs.AvailableBuffs = DefaultBuffs.AgainstCamps;
        foreach (var buff in buffs.AvailableBuffs)
        {
            Assert.Equal(DefaultBuffs.Buffs.Single(usual => usual.Name == buff.Name).BaseCost, buffs.GetCurrentCost(buff));
            for (var gold = 5000L; gold >= buffs.GetCurrentCost(buff); buffs.ActivateBuff(buff)) gold -= buffs.GetCurrentCost(buff);
            foreach (var strength in Enum.GetValues<Strength>()) Assert.InRange(buffs[strength], .1f, 30);
            buffs.ResetForNewMatch();
        }
    }

    /// <summary>
    /// A warrior keeps the buffs that ran when he set out for the rest of his life. If this fails, they can make him invulnerable.
    /// </summary>
    [Fact]
    public void Warriors_with_all_upgrades_and_buffs_can_still_be_hurt()
    {
        foreach (var upgrade in PlayerRecord.Instance.StatUpgrades.Values) upgrade.Level = upgrade.MaxLevel;
        var village = Field.Village(Vector3.Zero, gold: 1e9);
        village.WarriorTypes = [.. WarriorRow.All.Select(static row => row.ToWarriorData(Field.Recruit(row.Stats)))];
        foreach (var buff in village.VillageBuffs!.AvailableBuffs)
            for (var i = 0; i < 3; i++) village.VillageBuffs.ActivateBuff(buff);
        foreach (var trade in Trades.All) Assert.True(village.SpawnWarriors(trade, Field.Destination(new(30, 0, 0)), 1));
        Assert.All(village.OwnedWarriors, static man =>
        {
            man.TakeDamage(100);
            Assert.Equal(man.Stats.Health - 10, man.Fighter.Health.CurrentHealth, .1f);
        });
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 1.2f)]
    [InlineData(4, 1.25f)]
    public void Range_buffs_add_up_to_the_towers_limit(int stacks, float range)
    {
        for (var i = 0; i < stacks; i++) buffs.ActivateBuff(buffs.AvailableBuffs[9]);
        Assert.Equal(range, buffs[Strength.TowerRange], 1e-5f);
    }

    [Fact]
    public void A_found_buff_starts_over_when_it_is_found_again()
    {
        var loot = buffs.AvailableBuffs[8] with { Duration = 30 };
        buffs.ActivateLootBuff(loot);
        Field.Run(20);
        buffs.ActivateLootBuff(loot);
        Assert.Equal((30, 1.5f), (buffs.GetRemainingTime(loot), buffs[Strength.TowerDamage]));
    }

    [Fact]
    public void Replicated_buffs_raise_events_when_they_begin_and_end()
    {
        List<string> news = [];
        buffs.OnBuffActivated += buff => news.Add("+" + buff.Name);
        buffs.OnBuffExpired += buff => news.Add("-" + buff.Name);
        buffs.ApplyReplicatedActiveBuffs([new(12, 5), new(12, 9), new(-1, 5), new(99, 5)]);
        Field.Run(10);
        Assert.Equal(2, buffs.GetActiveBuffCount());
        buffs.ApplyReplicatedActiveBuffs([new(0, 5)]);
        Assert.Equal(["+Gold Rush", "+Damage Boost", "-Gold Rush"], news);
    }

    [Theory]
    [InlineData("buff.slot.2", true)]
    [InlineData("buff.slot.02", true)]
    [InlineData("buff.slot.+2", false)]
    [InlineData("Buff.slot.2", false)]
    [InlineData("buff.slot.16", false)]
    [InlineData("buff.slot.", false)]
    public void A_command_names_a_buff_by_its_place(string id, bool exists) =>
        Assert.Equal(exists, BuffCatalog.TryResolve(buffs, CatalogId.Parse(id), out _));

    [Fact]
    public void A_buff_is_sold_at_its_present_price_or_not_at_all()
    {
        var village = Field.Village(Vector3.Zero, gold: 240);
        VillageBuffActivationAdapter port = new(player => player.ToString() == "guest" ? null : village);
        var (player, buff) = (PlayerId.Parse("player"), CatalogId.Parse("buff.slot.0"));
        Assert.Equal(CommandResultCode.Forbidden, port.Activate(PlayerId.Parse("guest"), buff).Code);
        Assert.Equal(CommandResultCode.NotFound, port.Activate(player, CatalogId.Parse("buff.slot.77")).Code);
        Assert.True(port.Activate(player, buff).IsSuccess);
        Assert.Equal(CommandResultCode.Conflict, port.Activate(player, buff).Code);
        Assert.Equal((140, 1), (village.Purse!.CurrentResources, village.VillageBuffs!.GetActiveBuffCount()));
    }
}
