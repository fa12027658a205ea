using Engine;
using Roguelike.Boons;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Run;

public sealed class HoardTests
{
    [Fact]
    public void A_hero_who_has_every_boon_is_told_so_before_the_way_opens()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        var inventory = BoonInventory.For(hero.Owner);
        foreach (var boon in BoonCatalog.All)
            for (var i = 0; i < boon.MaxStacks; i++) inventory.Record(boon);
        List<string> told = [];
        NewsFeed.Announced += Hear;
        var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, System.Numerics.Quaternion.Identity).Get<RewardChest>()!;
        hoard.Unseal();
        Valley.Pass(60);
        Assert.Equal((true, false), (told.Contains("You have every upgrade already!"), hoard.Claimed));
        Valley.Pass(120);
        Assert.True(hoard.Claimed);
        NewsFeed.Announced -= Hear;

        void Hear(News news)
        {
            if (news is News.Line line) told.Add(line.Text);
        }
    }

    /// <summary>A hero who burned to death on his way to the hoard once opened it, and its cards lay over the page at the end of the run.</summary>
    [Fact]
    public void A_hero_who_falls_at_a_hoard_doesnt_open_it()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, System.Numerics.Quaternion.Identity).Get<RewardChest>()!;
        hoard.Unseal();
        hero.Health!.SetCurrentAndMaxHealth(0, hero.Health.MaxHealth);
        Valley.Pass(30);
        Assert.Equal((true, false), (Valley.Run.IsGameOver, hoard.IsOpened));
    }

    /// <summary>A gift of valor makes the first hoard of a run a rare one.</summary>
    [Fact]
    public void Only_the_first_hoard_is_sure_to_hold_rare_boons()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        hero.Stats!.RareFirstHoard = true;
        List<BoonRarity[]> offers = [];
        RewardChest.OnChoicesOffered += Note;
        for (var i = 0; i < 12; i++)
        {
            var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, System.Numerics.Quaternion.Identity).Get<RewardChest>()!;
            hoard.Unseal();
            for (var frame = 0; frame < 300 && offers.Count <= i; frame++) Valley.Pass(1);
            hoard.ChooseForAll();
            hoard.Owner.Destroy();
            Valley.Pass(2);
        }
        RewardChest.OnChoicesOffered -= Note;
        Assert.Equal(12, offers.Count);
        Assert.All(offers[0], static rarity => Assert.True(rarity >= BoonRarity.Rare));
        Assert.Contains(offers[1..].SelectMany(static rarities => rarities), static rarity => rarity == BoonRarity.Common);

        void Note(IReadOnlyList<RewardChoice> cards, Action<int> choose) => offers.Add([.. cards.Select(static card => card.Rarity)]);
    }

    [Theory]
    [InlineData(15, false)]
    [InlineData(16, true)]
    public void A_golden_hoard_waits_at_the_end_of_the_map(int wave, bool golden)
    {
        using Valley valley = new();
        DeveloperSettings.Wave.Set($"{wave}");
        Valley.Run.StartRun();
        for (var frame = 0; frame < 600 && Find.First<RewardChest>() == null; frame++) Valley.Pass(1);
        DeveloperSettings.Wave.Set(null);
        Assert.Equal(golden, Find.First<RewardChest>()!.Kind == HoardKind.Golden);
    }
}
