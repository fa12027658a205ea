using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Domain.Economy.Upgrades;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

public sealed class WordsTests
{
    [Theory]
    [InlineData(999, false, "999")]
    [InlineData(1000, false, "1.0K")]
    [InlineData(1250, false, "1.3K")]
    [InlineData(1500, true, "+1.5K")]
    [InlineData(999_999, false, "1000.0K")]
    [InlineData(-2_500_000, false, "-2.5M")]
    [InlineData(0, true, "+0")]
    [InlineData(-.3f, false, "-0")]
    [InlineData(2.5f, false, "3")]
    [InlineData(1.5e36f, false, "1500.0Dc")]
    public void Large_numbers_take_few_signs(float amount, bool signed, string text) => Assert.Equal(text, ShortNumbers.Compact(amount, signed));

    [Theory]
    [InlineData(-1, "0s")]
    [InlineData(59.1f, "60s")]
    [InlineData(99, "99s")]
    [InlineData(99.2f, "2m")]
    [InlineData(3599, "60m")]
    [InlineData(3600, "1h")]
    [InlineData(3661, "1h 2m")]
    public void Remaining_times_are_rounded_up(float seconds, string text) => Assert.Equal(text, BuffWords.TimeLeft(seconds));

    public static TheoryData<BuffData, string> Effects => new()
    {
        { new("", 0), "NO STAT CHANGE" },
        { new("", 0) { [Strength.WarriorDamage] = 2 }, "DMG +100%" },
        { new("", 0) { [Strength.WarriorDamage] = 2.25f }, "DMG ×2.3" },
        { new("", 0) { [Strength.Income] = 1.25f, [Strength.KillReward] = 1.2f }, "INC +25%\nGOLD +20%" },
        { new("", 0) { [Strength.WarriorSpeed] = .8f, [Strength.WarriorAttackSpeed] = .9f,
            [Strength.WarriorArmor] = 4, [Strength.WarriorHealth] = 1.1f }, "SPD -20%\nATK -10%  +2" },
    };

    [Theory]
    [MemberData(nameof(Effects))]
    public void A_buff_tells_two_of_the_things_that_it_changes(BuffData buff, string text) => Assert.Equal(text, BuffWords.Effect(buff));

    [Fact]
    public void No_strength_of_a_buff_is_left_out() => Assert.DoesNotContain(
        Enum.GetValues<Strength>(), static strength => BuffWords.Effect(new("", 0) { [strength] = 2 }) == "NO STAT CHANGE");

    [Fact]
    public void Short_numbers_have_the_decimal_sign_of_the_language()
    {
        _ = new Field();
        UiLocalization.Select(UiLanguage.Russian);
        var written = (ShortNumbers.Compact(1250), BuffWords.Effect(new("", 0) { [Strength.WarriorArmor] = 4 }));
        UiLocalization.Select(UiLanguage.English);
        Assert.Equal(("1,3K", "ARM ×4,0"), written);
    }

    [Fact]
    public void Buffs_of_a_kind_count_together_and_towers_never_see_further_than_their_bound()
    {
        _ = new Field();
        var buffs = Field.Village(default).VillageBuffs!;
        BuffData damage = new("Rage", 0) { [Strength.WarriorDamage] = 1.2f }, range = new("Lookout", 0) { [Strength.TowerRange] = 1.2f };
        foreach (var buff in (ReadOnlySpan<BuffData>)[damage, damage, range, range]) buffs.ActivateBuff(buff);
        Assert.Equal(("DMG +44%", "RNG +25%"), (BuffWords.Effect(damage, buffs), BuffWords.Effect(range, buffs)));
        // A buff from loot may have the name of one that is for sale, but strengthen something else.
        buffs.ActivateLootBuff(damage with { Strengths = default(Strengths).With(Strength.Income, 1.5f) });
        Assert.Equal("DMG +44%\nINC +50%", BuffWords.Effect(damage, buffs));
    }

    /// <summary>People gain less speed than a buff's factor.</summary>
    [Fact]
    public void A_card_tells_how_much_faster_people_really_walk()
    {
        _ = new Field();
        var village = Field.Village(default);
        var buff = village.VillageBuffs!.AvailableBuffs.Single(static buff => buff.Name == "Speed Boost");
        for (var i = 0; i < 2; i++) village.VillageBuffs.ActivateBuff(buff);
        Assert.True(village.SpawnWarriors(WarriorType.Builder, Field.Destination(new(9, 0, 0)), 1));
        var recruit = village.OwnedWarriors[0];
        Assert.Equal(1.18f, recruit.GetCurrentMovementSpeed() / recruit.BaseStats.MovementSpeed, .005f);
        Assert.Equal("SPD +18%", BuffWords.Effect(buff, village.VillageBuffs));
        Assert.EndsWith("\nSpeed: x1.09", new Reward(buff, RaritySettings.Standard[0]).Text);
    }

    [Theory]
    [InlineData("  ", "Mystery reward")]
    [InlineData("500 gold", "<size=34><b>500 gold</b></size>")]
    [InlineData("Gold:", "<size=34><b>Gold:</b></size>")]
    [InlineData("Rare Buff: +20% damage", "<size=24><b>RARE BUFF</b></size>\n<size=36>+20% damage</size>")]
    [InlineData("<color=#00F>Epic</color>\n<size=99>x2", "<size=24><b>EPIC</b></size>\n<size=36>‹size=99›x2</size>")]
    public void A_reward_has_a_heading_and_no_markup_of_its_own(string text, string card) => Assert.Equal(card, RewardText.Format(text));
}
