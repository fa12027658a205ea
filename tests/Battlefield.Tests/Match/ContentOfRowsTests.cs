using Battlefield.Campaign;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Tables;
using Content.Sounds;
using Content.Strongholds.Towers;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;
using Engine;
using Varrow.Interface;

namespace Battlefield.Tests.Match;

/// <summary>
/// Pictures, sounds, walls and translations are made in a project that knows no rules. What is missing there is named here; players would
/// see a gap, hear nothing or read English.
/// </summary>
public sealed class ContentOfRowsTests
{
    private static IEnumerable<Upgrade> Upgrades => Enum.GetValues<Strength>().Select(static strength => new Upgrade(strength));

    [Fact]
    public void Every_warrior_buff_and_upgrade_has_its_pictures()
    {
        string[] pictures =
        [
            .. Trades.All.SelectMany(static trade => new[] { $"garrisonIcons/{trade.Key()}", $"garrisonMarks/{trade.Key()}" }),
            .. DefaultBuffs.Buffs.Select(static buff => $"buffIcons/{buff.Name}"), .. Upgrades.Select(static upgrade => $"buffIcons/{upgrade.Icon}"),
        ];
        Assert.Empty(pictures.Except(StoneBronzeUiTheme.Skin.Pictures.Keys));
    }

    [Fact]
    public void Every_warrior_is_heard_when_he_is_recruited() =>
        Assert.Empty(Trades.All.Select(static trade => $"recruit{trade}").Except(FieldKit.Sounds.Select(static sound => sound.Recipe.Slot)));

    [Fact]
    public void Every_name_is_translated()
    {
        _ = new Field();
        string[] names =
        [
            .. WarriorRow.All.Select(static warrior => warrior.Caption), .. DefaultBuffs.Buffs.Select(static buff => buff.Name),
            .. Upgrades.SelectMany(static upgrade => new[] { upgrade.Stat.Name, upgrade.Stat.Description }),
        ];
        UiLocalization.Select(UiLanguage.Russian);
        var missing = names.Where(static name => UiLocalization.Text(name) == name).ToArray();
        UiLocalization.Select(UiLanguage.English);
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_level_of_a_tower_has_its_walls_and_weapons()
    {
        _ = new Field();
        var look = new SceneObject("Tower").Add<TowerLook>();
        foreach (var level in new TowerProgressionCatalog().Levels)
        {
            Assert.True(level.Level.Value < TowerLook.Levels, $"There are no walls for level {level.Level}.");
            Assert.True(level.Level.Value < TowerRow.Mounts.Count, $"Nothing says how strong the weapons of level {level.Level} are.");
            look.Level = level.Level.Value;
            Assert.Equal(TowerRow.Mounts[look.Level].Count, look.Weapons.Count);
        }
    }
}
