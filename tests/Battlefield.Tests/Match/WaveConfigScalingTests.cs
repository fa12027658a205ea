using Battlefield.Match.Waves;

namespace Battlefield.Tests.Match;

public sealed class WaveConfigScalingTests
{
    private static readonly WaveConfig[] Waves =
    [
        Wave(1, Group(4, 40, .2f)),
        Wave(5, Group(9, 80, .6f), Group(3, 500)),
        Wave(10, Group(20, 160, .9f), Group(8, 600)),
    ];

    // Between waves 1 and 5 the first group grows by 1.25 a wave, and halves are rounded to the even number.
    [Theory]
    [InlineData(0, 4, 0)]
    [InlineData(1, 4, 0)]
    [InlineData(2, 5, 1)]
    [InlineData(3, 6, 2)]
    [InlineData(5, 9, 3)]
    [InlineData(6, 11, 4)]
    [InlineData(10, 20, 8)]
    [InlineData(12, 30, 13)]
    public void Every_number_has_its_wave(int number, int firstGroup, int secondGroup)
    {
        var wave = WaveConfigScaling.Evaluate(Waves, number);
        Assert.Equal([firstGroup, secondGroup], wave.EnemyTypes.Select(group => group.Count).Append(0).Take(2));
    }

    [Fact]
    public void A_group_that_comes_later_arrives_with_its_full_strength()
    {
        var late = WaveConfigScaling.Evaluate(Waves, 3).EnemyTypes[1];
        Assert.Equal(500, late.Health);
    }

    [Fact]
    public void Health_keeps_its_rate_of_growth_and_armour_its_limit_beyond_the_written_waves()
    {
        var foe = WaveConfigScaling.Evaluate(Waves, 15).EnemyTypes[0];
        Assert.Equal(320, foe.Health);
        Assert.Equal(.99f, foe.Armor);
    }

    [Theory]
    [InlineData(20, 20, 0, true)]
    [InlineData(40, 20, 0, true)]
    [InlineData(21, 20, 0, false)]
    [InlineData(20, 20, 20, false)]
    [InlineData(7, -1, 0, true)]
    [InlineData(7, 0, 0, false)]
    public void A_boss_keeps_to_his_interval(int number, int interval, int noneUpTo, bool comes)
    {
        WaveConfig wave = new() { Boss = new() { Count = 1 }, BossSpawnInterval = interval };
        Assert.Equal(comes, wave.BringsBoss(number, noneUpTo));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(7, false)]
    [InlineData(12, true)]
    public void A_boss_of_the_last_wave_comes_only_from_there_on(int number, bool comes)
    {
        WaveConfig[] waves = [Waves[0], Waves[1], Waves[2] with { Boss = new() { Count = 1, Health = 1000 } }];
        Assert.Equal(comes, WaveConfigScaling.Evaluate(waves, number).Boss is not null);
    }

    private static WaveConfig Wave(int index, params EnemyTypeConfig[] groups) => new() { Index = index, EnemyTypes = groups };

    private static EnemyTypeConfig Group(int count, float health, float armor = 0) =>
        new() { Count = count, Health = health, Armor = armor };
}
