using Engine;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Varrow.EngineRuntime;
using static Roguelike.Run.MetaCatalog;

namespace Roguelike.Tests.Run;

/// <summary>What the home village gives to a run.</summary>
public sealed class HomeHelpTests : IDisposable
{
    public void Dispose() => MetaSave.Restore();

    [Fact]
    public void Each_upgrade_of_the_village_helps_in_a_run_as_much_as_it_says()
    {
        var (without, with) = (Begin(new()), Begin(MetaSave.Maxed()));
        (string Upgrade, float Help)[] helps =
        [
            (WarBand, with.Kinsmen), (Storage, with.Kept), (Drill, 100 * (with.Lasting / without.Lasting - 1)),
            (Shashka, 100 * (with.Damage / without.Damage - 1)), (Mail, 100 * (with.Armor - without.Armor)),
            (KinBlades, 100 * (with.KinDamage / without.KinDamage - 1)), (KinMail, with.KinHealth - without.KinHealth),
            (Hearth, with.Health - without.Health), (Bread, 100 * (with.Healed - without.Healed)),
            (Tea, 100 * (with.Recharge / without.Recharge - 1)),
        ];
        Assert.Equal(
            All.Select(static line => (line.Id, line.Value(line.MaxLevel))),
            helps.Select(static help => (help.Upgrade, MathF.Round(help.Help, 2))));
    }

    [Fact]
    public void A_hero_takes_as_many_kinsmen_along_as_his_player_chose()
    {
        var save = MetaSave.Maxed();
        save.StepKinsmen(-2);
        Assert.Equal(save.KinsmenMax - 2, Begin(save).Kinsmen);
    }

    [Fact]
    public void Gifts_of_valor_are_there_in_every_run()
    {
        MetaSave save = new() { Gifts = [.. ValorGifts.All.Select(static gift => gift.Id)] };
        MetaSave.Borrow(save);
        using Valley valley = new();
        Valley.Run.StartRun();
        Valley.Pass(5);
        var (hero, kinsmen) = (Valley.Run.Hero!, Find.All<AllyFollower>());
        Assert.Equal((true, 2, 1), (hero.Stats.RareFirstHoard, hero.Stats.DodgeCharges, hero.Stats.ReviveCharges));
        Assert.Equal((6, 2f, false), (AbilityBar.For(hero.Owner).Capacity, hero.Stats.CleaveBonus, hero.Stats.ArrowPierce));
        Assert.Single(kinsmen, man => man.AttackDamage == 1.5f * kinsmen.Min(static other => other.AttackDamage));
    }

    private static Help Begin(MetaSave save)
    {
        MetaSave.Borrow(save);
        using Valley valley = new();
        Valley.Run.StartRun();
        Valley.Pass(5);
        var (hero, kinsmen) = (Valley.Run.Hero!, Find.All<AllyFollower>());
        var health = hero.Health!;
        var most = health.MaxHealth;
        Assert.Equal(most, health.CurrentHealth);
        health.SetCurrentAndMaxHealth(1, most);
        HeroEvents.BroadcastGateTraveled();
        return new(
            hero.Stats.DamageMultiplier, HeroProtection.For(hero.Owner).Armor, hero.Stats.AbilityDurationMultiplier,
            hero.Stats.AbilityRechargeMultiplier, most, (health.CurrentHealth - 1) / most, kinsmen.Length, kinsmen[0].AttackDamage,
            kinsmen[0].Get<HealthComponent>()!.MaxHealth, MetaProgress.Bank(100));
    }

    private sealed record Help(
        float Damage, float Armor, float Lasting, float Recharge, float Health, float Healed, int Kinsmen, float KinDamage,
        float KinHealth, int Kept);
}
