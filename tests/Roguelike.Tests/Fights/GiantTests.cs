using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>Giants with a trait, who each ask for another way to fight them.</summary>
public sealed class GiantTests : IDisposable
{
    private readonly Field field = new();

    public GiantTests() => field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);

    public void Dispose() => field.Dispose();

    [Fact]
    public void A_one_eyed_giant_loses_a_hero_at_his_back_and_finds_him_after_a_while_or_by_his_blow()
    {
        var giant = field.Giant(new(0, 0, 9));
        giant.MakeOneEyed();
        field.Pass(.7f);
        Assert.False(giant.IsBlind);
        Assert.True(GoBehind(giant) < .2f);
        var (facing, health) = (giant.Transform.Forward, field.Hero.Health!.CurrentHealth);
        // He first goes to where he has seen the hero last, and then turns around to search.
        field.Pass(.4f);
        Assert.True(Angles.Between(facing, giant.Transform.Forward) < 30);
        Assert.Equal(health, field.Hero.Health.CurrentHealth);
        Assert.InRange(field.Until(() => !giant.IsBlind), .5f, 7);

        field.Pass(1.2f);
        Assert.True(GoBehind(giant) < 3);
        MeleeStrike.Strike(field.Hero.Targetable, giant.Self!, new(1));
        Assert.False(giant.IsBlind);
    }

    /// <summary>Nobody may stay safely at a warlord's side. Ordinary giants have no such answer.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_warlord_whirls_at_a_hero_who_stays_at_his_side(bool isWarlord, bool whirls)
    {
        var giant = field.Giant(new(0, 0, 3));
        if (isWarlord) giant.ApplyAffix(UlmarAffix.Warlord);
        field.Hero.Get<KnockbackReceiver>()!.Enabled = false;
        field.Buttons.Guard(down: true);
        Assert.Equal(whirls, float.IsFinite(field.Until(() =>
        {
            StayBeside(giant);
            return giant.IsWindingUp && giant.Windup == Windup.Twist;
        }, 6)));
        if (!whirls) return;
        var (health, facing) = (field.Hero.Health!.CurrentHealth, giant.Transform.Forward);
        field.Await(() => !giant.IsWindingUp);
        field.Pass(.1f);
        Assert.True(health - field.Hero.Health.CurrentHealth > giant.BaseDamage, "A guard doesn't stop this blow.");
        Assert.True(Angles.Between(facing, giant.Transform.Forward) > 60);
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(22, -1)]
    public void A_hurler_keeps_his_distance(float distance, int goes)
    {
        var giant = field.Giant(new(0, 0, distance));
        giant.ApplyAffix(UlmarAffix.Hurler);
        field.Pass(1.2f);
        Assert.True((Ground.Distance(giant.Transform.Position, field.Hero.Transform.Position) - distance) * goes > 1);
        field.Await(static () => Find.First<UlmarRock>() != null);
    }

    /// <summary>Nobody is safe from him by standing far away.</summary>
    [Fact]
    public void A_warlord_rolls_a_millstone_over_a_hero_who_stays_away()
    {
        var giant = field.Giant(new(0, 0, 15.5f));
        giant.ApplyAffix(UlmarAffix.Warlord);
        field.Await(static () => Find.First<Millstone>() != null);
        var health = field.Hero.Health!.CurrentHealth;
        field.Await(() => field.Hero.Health.CurrentHealth < health, 3);
    }

    /// <summary>The two outer stones land later, where a hero who stepped aside may stand.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void An_elder_throws_three_stones_side_by_side(bool isElder, int count)
    {
        var giant = field.Giant(new(0, 0, 11));
        giant.ApplyAffix(UlmarAffix.Warlord);
        if (isElder) giant.MakeElder();
        UlmarRock[] stones = [];
        field.Await(() =>
        {
            // He may roll a millstone first.
            if (Find.First<Millstone>() is var stone && stone != null) giant.Transform.Position = field.Home + 11 * Vector3.UnitZ;
            return (stones = Find.All<UlmarRock>()).Length > 0;
        }, 20);
        Assert.Equal(count, stones.Length);
        foreach (var stone in stones)
            Assert.True(stones.All(other => other == stone || Ground.Distance(other.LandingPoint, stone.LandingPoint) > 3));
    }

    /// <summary>A raging giant still held a stone in his raised hand when the same one flew.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_giants_hand_is_empty_when_his_stone_flies(bool rages)
    {
        var giant = field.Giant(new(0, 0, 11));
        giant.ApplyAffix(UlmarAffix.Warlord);
        if (rages) giant.BeginRage();
        var wasHeld = false;
        field.Await(() =>
        {
            // He rolls a millstone first, which throws the hero back.
            (giant.Transform.Position, field.Hero.Transform.Position) = (field.Home + 11 * Vector3.UnitZ, field.Home);
            wasHeld |= Find.Named("HandRock") != null;
            return Find.First<UlmarRock>() != null;
        }, 20);
        Assert.True(wasHeld);
        field.Pass(.04f);
        Assert.Null(Find.Named("HandRock"));
    }

    [Fact]
    public void A_warlords_rage_begins_at_half_his_health_and_takes_turns_with_rest()
    {
        var giant = field.Giant(new(0, 0, 30));
        giant.ApplyAffix(UlmarAffix.Warlord);
        giant.MakeElder();
        field.Hero.Transform.Position = field.Home - 60 * Vector3.UnitZ;
        var (calm, health) = (giant.MoveSpeed, giant.Health!);
        health.SetCurrentAndMaxHealth(.51f * health.MaxHealth, health.MaxHealth);
        Assert.False(giant.IsRaging);
        health.SetCurrentAndMaxHealth(.49f * health.MaxHealth, health.MaxHealth);
        Assert.True(giant.IsRaging && giant.MoveSpeed > calm);
        giant.Enabled = false;
        foreach (var rages in (bool[])[false, true, false])
        {
            Clock.Now += 31;
            giant.Enabled = true;
            Game.Step();
            giant.Enabled = false;
            Assert.Equal(rages, giant.IsRaging);
            Assert.Equal(rages, giant.MoveSpeed > calm + .01f);
        }
    }

    /// <summary>Otherwise he could be held down for ever.</summary>
    [Fact]
    public void A_very_hard_blow_stops_a_giants_attack_but_not_his_next_one()
    {
        var giant = field.Giant(new(0, 0, 3));
        foreach (var stops in (bool[])[true, false])
        {
            field.Await(() => giant.IsWindingUp, 2);
            giant.Health!.SetCurrentAndMaxHealth(giant.Health.CurrentHealth - 80, giant.Health.MaxHealth);
            Assert.Equal(stops, !giant.IsWindingUp);
        }
    }

    /// <summary>Puts the hero at the giant's back. Returns the seconds until the giant has lost him.</summary>
    private float GoBehind(UlmarGiant giant) => field.Until(() =>
    {
        if (!giant.IsBlind) field.Hero.Transform.Position = giant.Transform.Position - 5 * Ground.Flat(giant.Transform.Forward);
        return giant.IsBlind;
    });

    private void StayBeside(UlmarGiant giant) =>
        field.Hero.Transform.Position = Ground.Flat(giant.Transform.Position) + 2.6f * giant.Transform.Right;

    /// <summary>Compared with a giant who has no trait. A player sees the trait, and must be able to rely on it.</summary>
    [Theory]
    [InlineData(UlmarAffix.Berserker, 1, -1, -1, true)]
    [InlineData(UlmarAffix.Colossus, -1, 1, 1, false)]
    [InlineData(UlmarAffix.Hurler, -1, 0, -1, true)]
    [InlineData(UlmarAffix.Warlord, 0, 0, 0, false)]
    public void A_trait_changes_how_a_giant_walks_winds_up_and_stands(UlmarAffix affix, int faster, int slowerBlow, int tougher, bool canBePushed)
    {
        var (plain, giant) = (field.Giant(new(-9, 0, 20)), field.Giant(new(9, 0, 20)));
        giant.ApplyAffix(affix);
        Assert.Equal((faster, slowerBlow, tougher), (
            giant.MoveSpeed.CompareTo(plain.MoveSpeed), giant.WindupSeconds.CompareTo(plain.WindupSeconds),
            giant.Health!.MaxHealth.CompareTo(plain.Health!.MaxHealth)));
        Assert.Equal(giant.Health.MaxHealth, giant.Health.CurrentHealth);
        giant.Enabled = false;
        var from = giant.Transform.Position;
        giant.Get<KnockbackReceiver>()!.ApplyKnockback(Vector3.UnitZ, 3);
        field.Pass(1);
        Assert.Equal(canBePushed, Ground.Distance(from, giant.Transform.Position) > .3f);
    }
}
