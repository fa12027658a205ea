using Engine;
using Roguelike.Run;

namespace Roguelike.Tests.Run;

public sealed class MetaSaveTests : IDisposable
{
    public MetaSaveTests() => Preferences.Delete(MetaSave.Key);

    public void Dispose()
    {
        Preferences.Delete(MetaSave.Key);
        MetaSave.Replace(null);
    }

    [Fact]
    public void Stones_and_upgrades_survive_a_restart()
    {
        var line = MetaCatalog.Of(MetaBuilding.Tower).First();
        MetaSave.Replace(new() { Stones = line.NextCost(0) });
        Assert.True(MetaSave.Current.TryBuy(line.Id));
        Assert.False(MetaSave.Current.TryBuy(line.Id));
        MetaSave.Persist();
        var read = MetaSave.Load();
        Assert.Equal((0, 1), (read.Stones, read.Level(line.Id)));
    }

    /// <summary>Somebody may still mend a broken save by hand, so it is kept.</summary>
    [Theory]
    [InlineData("not a record")]
    [InlineData("{\"version\":5,\"stones\":\"many\"}")]
    public void A_broken_save_is_kept_aside(string broken)
    {
        Preferences.SetString(MetaSave.Key, broken);
        Assert.Equal(0, MetaSave.Load().Stones);
        Assert.Equal(broken, Preferences.GetString(MetaSave.Key + ".Unreadable", ""));
    }

    [Fact]
    public void A_great_haul_cannot_turn_into_nothing()
    {
        MetaSave save = new() { Stones = int.MaxValue - 5 };
        save.Bank(100);
        Assert.Equal(int.MaxValue, save.Stones);
    }
}
