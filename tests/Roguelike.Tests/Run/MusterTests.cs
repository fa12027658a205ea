using Roguelike.Foes;
using Roguelike.Run;

namespace Roguelike.Tests.Run;

public sealed class MusterTests
{
    /// <summary>Drummers make all around them stronger, and a lurking abrek or a fifth giant is more than a party can watch.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    [InlineData(15, false)]
    [InlineData(30, true)]
    public void No_wave_has_more_drummers_giants_or_abreks_than_players_can_fight(int wave, bool camp)
    {
        const int packSize = 6;
        var mostDrummers = 0;
        for (var seed = 0; seed < 200; seed++)
        {
            var foes = SpawnDirector.Muster(wave, 1 + seed % 4, new(seed), camp, heroes: 1 + seed % 3, packSize, out var budget);
            var drummers = foes.Count(static kind => kind == FoeKind.Drummer);
            mostDrummers = Math.Max(mostDrummers, drummers);
            Assert.InRange(drummers, 0, 1 + foes.Count(static kind => kind.IsMelee) / packSize);
            Assert.InRange(foes.Count(static kind => kind.IsGiant), camp ? 1 : 0, 4);
            Assert.InRange(foes.Count(static kind => kind == FoeKind.Abrek), 0, 1);
            Assert.All(foes.Skip(camp ? 1 : 0), kind => Assert.True(kind.FirstWave <= wave));
            Assert.InRange(foes.Sum(static kind => kind.Cost), 1, budget);
            // Every foe that is drawn also comes: an abrek alone, all others in a surge.
            Assert.Equal(foes.Count(static kind => kind != FoeKind.Abrek), SpawnDirector.Surges(foes, 18).Sum(static surge => surge.Count));
        }
        Assert.Equal(wave >= FoeKind.Drummer.FirstWave, mostDrummers > 1);
    }
}
