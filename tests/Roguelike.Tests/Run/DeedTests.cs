using System.Numerics;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

public sealed class DeedTests : IDisposable
{
    private readonly MetaSave save;

    public DeedTests()
    {
        MetaSave.Borrow(null);
        save = MetaSave.Current;
    }

    public void Dispose() => MetaSave.Restore();

    [Fact]
    public void A_deed_pays_once_at_its_difficulty_and_at_every_easier_one()
    {
        var deed = DeedCatalog.ById(DeedCatalog.UlmarBane)!;
        Assert.Empty(DeedCatalog.Add(save, deed.Id, deed.Need - 1, level: 2));
        Assert.Equal([1, 2], DeedCatalog.Add(save, deed.Id, 1, level: 2).Select(static earned => earned.Level));
        Assert.Empty(DeedCatalog.Add(save, deed.Id, deed.Need, level: 2));
        Assert.Equal([3], DeedCatalog.Add(save, deed.Id, deed.Need, level: 3).Select(static earned => earned.Level));
        Assert.Equal(Enumerable.Range(0, 3).Sum(tier => DeedCatalog.Pay(deed, tier)), save.Valor);
        Assert.Equal(3, DeedCatalog.HighestLevel(save.Deed(deed.Id, create: false)!.Tiers));
    }

    /// <summary>Each great boss has a bit of its own.</summary>
    [Fact]
    public void The_same_boss_felled_three_times_counts_once()
    {
        foreach (var boss in (int[])[1, 1, 1, 2]) Assert.Empty(DeedCatalog.Add(save, DeedCatalog.ThreeUlmars, boss, level: 1));
        Assert.Equal(2, DeedCatalog.Progress(save.Deed(DeedCatalog.ThreeUlmars, create: false), DeedCatalog.ById(DeedCatalog.ThreeUlmars)!));
        Assert.Single(DeedCatalog.Add(save, DeedCatalog.ThreeUlmars, 4, level: 1));
    }

    [Theory]
    [InlineData(0, 5, 10, true)]
    [InlineData(0, 5, 10.1, false)]
    public void Only_kills_of_the_last_seconds_make_a_hailstorm(double first, double second, double third, bool reached)
    {
        Queue<double> kills = [];
        Assert.False(DeedCatalog.WindowReached(kills, first, need: 3, seconds: 10));
        Assert.False(DeedCatalog.WindowReached(kills, second, need: 3, seconds: 10));
        Assert.Equal(reached, DeedCatalog.WindowReached(kills, third, need: 3, seconds: 10));
    }

    [Fact]
    public void A_gift_needs_its_price_and_sometimes_another_gift_or_a_deed()
    {
        var (feet, rise, mastery) = (Gift(ValorGifts.LightFeet), Gift(ValorGifts.RiseAgain), Gift(ValorGifts.SwordMastery));
        save.Valor = feet.Cost + rise.Cost + mastery.Cost - 1;
        Assert.False(ValorGifts.TryUnlock(save, rise.Id));
        Assert.False(ValorGifts.TryUnlock(save, mastery.Id));
        Assert.True(ValorGifts.TryUnlock(save, feet.Id));
        Assert.False(ValorGifts.TryUnlock(save, feet.Id));
        Assert.True(ValorGifts.TryUnlock(save, rise.Id));
        save.Deed(mastery.RequiresDeed!, create: true)!.Tiers = 1;
        Assert.False(ValorGifts.TryUnlock(save, mastery.Id));
        save.Valor++;
        Assert.True(ValorGifts.TryUnlock(save, mastery.Id));
        Assert.Equal(0, save.Valor);

        static ValorGift Gift(string id) => ValorGifts.ById(id)!;
    }

    [Fact]
    public void A_guests_deeds_are_not_added_to_his_hosts_record()
    {
        using Field field = new();
        field.Hero.Add<HeroNetwork>();
        field.Hero.ViewOwnedRemotely = true;
        DeedTracker.Attach(field.Hero);
        HeroEvents.For(field.Hero.Owner).RaiseHeavyStruck(DeedCatalog.ById(DeedCatalog.ThroughCrowd)!.Need);
        Assert.Equal(0, save.Valor);
    }

    /// <summary>The hero is wounded in the eighth arena, so that only those after it count as a row without a wound.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Cleared_waves_earn_the_deeds_whose_terms_were_kept(bool hasKinsman)
    {
        using Field field = new();
        DeedTracker.Attach(field.Hero);
        var tracker = field.Hero.Get<DeedTracker>()!;
        if (hasKinsman) FighterTemplates.Kinsman.Spawn(new(9, 0, 0), Quaternion.Identity);
        for (var wave = 1; wave <= 16; wave++)
        {
            tracker.HandleWaveStarted(wave, giants: 0);
            if (wave == 8) field.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
            tracker.HandleWaveCleared(wave);
            var hasMetBoss = wave >= WaveManager.BossEvery;
            Assert.Equal((wave == 16, hasMetBoss, hasMetBoss && !hasKinsman, wave == 16, false), (
                Has(DeedCatalog.Untouched), Has(DeedCatalog.BlindSide), Has(DeedCatalog.LoneWolf), Has(DeedCatalog.MapsEnd),
                Has(DeedCatalog.UnbrokenBand)));
        }

        bool Has(string id) => save.Deed(id, create: false) is { Tiers: > 0 };
    }

    /// <summary>A fall in the second arena means that the party begins to count anew.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 2)]
    public void A_party_in_which_nobody_falls_for_long_enough_is_an_unbroken_band(bool falls, int later)
    {
        using Field field = new();
        DeedTracker.ResetRun();
        FighterTemplates.Hero.Spawn(field.Home + 9 * Vector3.UnitX, Quaternion.Identity);
        DeedTracker.Attach(field.Hero);
        var tracker = field.Hero.Get<DeedTracker>()!;
        var wave = 0;
        while (!Has() && wave < 30)
        {
            tracker.HandleWaveStarted(++wave, giants: 0);
            if (falls && wave == 2)
            {
                field.Hero.Health!.SetCurrentAndMaxHealth(0, 100);
                field.Hero.ReviveIfDowned(1, "test");
            }
            tracker.HandleWaveCleared(wave);
        }
        Assert.Equal(DeedCatalog.UnbrokenArenas + later, wave);

        bool Has() => save.Deed(DeedCatalog.UnbrokenBand, create: false) is { Tiers: > 0 };
    }

    [Theory]
    [InlineData(DeedCatalog.Dancer)]
    [InlineData(DeedCatalog.ThroughCrowd)]
    [InlineData(DeedCatalog.Hailstorm)]
    [InlineData(DeedCatalog.BrothersHand)]
    public void A_hero_earns_a_deed_by_exactly_what_it_asks_for(string id)
    {
        using Field field = new();
        DeedTracker.Attach(field.Hero);
        var (events, need) = (HeroEvents.For(field.Hero.Owner), DeedCatalog.ById(id)!.Need);
        var before = MetaProgress.ValorThisRun;
        if (id == DeedCatalog.Dancer)
        {
            // A dodge in an earlier arena doesn't count.
            Do();
            field.Hero.Get<DeedTracker>()!.HandleWaveStarted(2, giants: 0);
        }
        if (id == DeedCatalog.ThroughCrowd) events.RaiseHeavyStruck(need - 1);
        else for (var i = 1; i < need; i++) Do();
        Assert.Equal(0, save.Valor);
        Do();
        Assert.Equal(Enumerable.Range(0, RunDifficulty.Current).Sum(tier => DeedCatalog.Pay(DeedCatalog.ById(id)!, tier)), save.Valor);
        Assert.Equal(save.Valor, MetaProgress.ValorThisRun - before);

        void Do()
        {
            if (id == DeedCatalog.Dancer) events.RaisePerfectDodged();
            else if (id == DeedCatalog.ThroughCrowd) events.RaiseHeavyStruck(need);
            else if (id == DeedCatalog.BrothersHand) events.RaiseRaisedPartner();
            else MeleeStrike.Land(field.Hero.Targetable, field.Dummy(new(0, 0, 3), 1).Get<CombatTargetComponent>()!, default, Vector3.UnitZ, new(10));
        }
    }

    /// <summary>Kills are added up and saved at the end of a wave; an ambusher must be slain while he attacks.</summary>
    [Fact]
    public void A_heros_kills_count_for_his_deeds_when_the_wave_is_cleared()
    {
        using Field field = new(HeroClass.Bowman);
        DeedTracker.Attach(field.Hero);
        for (var i = 0; i < 3; i++) Slay(field.Dummy(new(0, 0, 3), 1).Self!);
        Slay(field.Giant(new(0, 0, 3)).Self!);
        Slay(AmbusherTests.Stalk(field).Target);
        var (_, ambusher) = AmbusherTests.Stalk(field);
        field.Until(() => Foes.AbrekAmbusher.Pinning == ambusher);
        Slay(ambusher);
        Assert.Equal((0, 0), (Done(DeedCatalog.ThrallBreaker), Done(DeedCatalog.UlmarBane)));
        field.Hero.Get<DeedTracker>()!.HandleWaveCleared(1);
        Assert.Equal((3, 1, 1), (Done(DeedCatalog.ThrallBreaker), Done(DeedCatalog.UlmarBane), Done(DeedCatalog.AbrekBane)));

        void Slay(CombatTargetComponent foe) => MeleeStrike.Land(field.Hero.Targetable, foe, default, Vector3.UnitZ, new(1e6f));

        int Done(string id) => save.Deed(id, create: false)?.Progress[0] ?? 0;
    }
}
