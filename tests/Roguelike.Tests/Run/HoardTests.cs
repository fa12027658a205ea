using Roguelike.Boons;
using Roguelike.Run;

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
}
