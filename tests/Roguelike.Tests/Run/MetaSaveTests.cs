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
        // Forgets what has not reached the disk, as the end of the program does.
        Preferences.File = Preferences.File;
        var read = MetaSave.Load();
        Assert.Equal((0, 1), (read.Stones, read.Level(line.Id)));
    }

    /// <summary>A wrong value costs only itself, and the unreadable text is kept so that it can still be repaired.</summary>
    [Theory]
    [InlineData("not a record", 0)]
    [InlineData("""{"version":2,"stones":90}""", 0)]
    [InlineData("""{"version":5,"stones":"many","glory":7}""", 7)]
    [InlineData("""{"version":5,"stones":1.5,"glory":7,"valor":null,"earned":99999999999}""", 7)]
    [InlineData("""{"version":5,"glory":7,"levels":[{"id":"hearth","level":2},{"id":3}]}""", 7, 2)]
    [InlineData("""{"version":6,"glory":7,"songs":12}""", 7)]
    public void Unreadable_save_data_is_backed_up_and_the_rest_is_kept(string written, int glory, int hearth = 0)
    {
        Preferences.SetString(MetaSave.Key, written);
        var read = MetaSave.Load();
        Assert.Equal((0, glory, hearth), (read.Stones, read.Glory, read.Level("hearth")));
        Preferences.SetString(MetaSave.Key, written + " ");
        _ = MetaSave.Load();
        var kept = Enumerable.Range(1, 20).Select(static number => Preferences.GetString($"{MetaSave.Key}.Aside{number}")).ToArray();
        Assert.Contains(written, kept);
        Assert.Contains(written + " ", kept);
    }

    [Fact]
    public void Every_level_of_an_upgrade_gives_more_and_costs_more_than_the_one_before()
    {
        foreach (var upgrade in MetaCatalog.All)
        {
            Assert.Equal(upgrade.Costs.Length + 1, upgrade.Values.Length);
            for (var level = 1; level < upgrade.Values.Length; level++)
            {
                Assert.True(upgrade.Values[level] > upgrade.Values[level - 1], $"{upgrade.Id} {level}");
                Assert.True(upgrade.Costs[level - 1] > (level > 1 ? upgrade.Costs[level - 2] : 0), $"{upgrade.Id} {level}");
            }
        }
    }

    /// <summary>Stones that no longer buy anything come back, also for an upgrade that is gone.</summary>
    [Theory]
    [InlineData(3, "hearth", 6, 615, 60)]
    [InlineData(4, "hearth", 12, 615, 60)]
    [InlineData(3, "drum", 2, 100, 0)]
    public void An_upgrade_of_an_older_version_keeps_its_strength_and_what_it_cost(int version, string id, int level, int paid, float strength)
    {
        var read = MetaSave.FromJson($$"""{"version":{{version}},"stones":7,"levels":[{"id":"{{id}}","level":{{level}}}]}""");
        Assert.Equal(strength, MetaCatalog.Value(read, id));
        Assert.Equal(7 + paid, read.Stones + MetaSave.Spent(MetaCatalog.ById(id)?.Costs ?? [], read.Level(id)));
    }

    [Fact]
    public void A_deed_that_no_longer_exists_is_forgotten() =>
        Assert.Empty(MetaSave.FromJson("""{"version":5,"deeds":[{"id":"no such deed","progress":[1,0,0,0],"tiers":1},null]}""").Deeds);

    /// <summary>After a refused save, the player may choose another language or leave the game before he earns anything more.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_windows_of_the_roguelike_share_one_saved_village(bool isNextSaveSmall)
    {
        MetaSave.Replace(new() { Stones = 100 });
        // Another window has loaded the same village, earned 150 stones, and built something.
        MetaSave elsewhere = new() { Stones = 250, KinsmenTaken = 2, Levels = { new() { Id = "hearth", Level = 1 } } };
        Preferences.SetString(MetaSave.Key, elsewhere.ToJson());
        Preferences.Save();
        MetaSave.Current.Bank(150);
        // The first attempt fails, as on a full disk.
        var hurdle = Directory.CreateDirectory(Preferences.File + ".new");
        MetaSave.Persist();
        hurdle.Delete();
        if (isNextSaveSmall)
        {
            Preferences.SetInt("small", 1);
            Preferences.Save();
        }
        else MetaSave.Persist();
        Preferences.File = Preferences.File;
        var read = MetaSave.Load();
        Assert.Equal((400, 1, 2), (read.Stones, read.Level("hearth"), read.KinsmenTaken));
        MetaSave.Current.Bank(1);
        MetaSave.Persist();
        Assert.Equal(401, MetaSave.Load().Stones);
    }

    [Fact]
    public void A_great_haul_cannot_turn_into_nothing()
    {
        MetaSave save = new() { Stones = int.MaxValue - 5 };
        save.Bank(100);
        Assert.Equal(int.MaxValue, save.Stones);
    }

    /// <summary>What two windows have done for a deed adds up, but never beyond what it asks for. Each great boss counts once.</summary>
    [Fact]
    public void Two_windows_of_the_roguelike_share_their_deeds_and_gifts()
    {
        var (counted, bosses) = (DeedCatalog.ById(DeedCatalog.ThrallBreaker)!, DeedCatalog.ById(DeedCatalog.ThreeUlmars)!);
        var begun = With(10, 1);
        Preferences.SetString(MetaSave.Key, begun.ToJson());
        Preferences.Save();
        MetaSave.Replace(null);
        var here = MetaSave.Current;
        var elsewhere = With(25, 1 | 2);
        elsewhere.Gifts.Add(ValorGifts.LightFeet);
        Preferences.SetString(MetaSave.Key, elsewhere.ToJson());
        Preferences.Save();
        here.Deed(counted.Id, create: true)!.Progress[0] += 7;
        here.Deed(bosses.Id, create: true)!.Progress[0] |= 4;
        MetaSave.Persist();
        var read = MetaSave.Load();
        Assert.Equal((32, 7), (read.Deed(counted.Id, create: false)!.Progress[0], read.Deed(bosses.Id, create: false)!.Progress[0]));
        Assert.Equal([ValorGifts.LightFeet], read.Gifts);

        MetaSave With(int thralls, int felled)
        {
            MetaSave save = new();
            save.Deed(counted.Id, create: true)!.Progress[0] = thralls;
            save.Deed(bosses.Id, create: true)!.Progress[0] = felled;
            return save;
        }
    }

    /// <summary>A player may leave kinsmen at home. If he then enlarges the band, he takes as many as he has chosen.</summary>
    [Fact]
    public void A_player_takes_as_many_kinsmen_along_as_he_wants()
    {
        var save = MetaSave.Maxed();
        var all = save.KinsmenMax;
        Assert.Equal(all, save.Kinsmen);
        save.StepKinsmen(1);
        Assert.Equal(all, save.Kinsmen);
        save.StepKinsmen(-2);
        Assert.Equal(all - 2, MetaSave.FromJson(save.ToJson())!.Kinsmen);
        save.StepKinsmen(-99);
        Assert.Equal(0, save.Kinsmen);
        save.StepKinsmen(99);
        Assert.Equal(all, save.Kinsmen);
    }
}
