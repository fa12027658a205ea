using System.Numerics;
using Engine;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;
using static Roguelike.Tests.Fights.Field;

namespace Roguelike.Tests.Fights;

/// <summary>Fights against the smith, and giants on fire.</summary>
public sealed class SmithTests
{
    [Fact]
    public void No_blow_skips_a_phase_of_the_smith_and_his_forge_must_burst_first()
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Smith, new(0, 0, 6));
        PkharmatBoss.Make(giant);
        var smith = giant.Get<PkharmatBoss>()!;
        giant.Self!.Receiver.ApplyDamage(new(900));
        Assert.Equal((2, 660), (smith.Phase, life.CurrentHealth));
        MeleeStrike.Strike(field.Hero.Targetable, giant.Self, new(900));
        Assert.Equal(660, life.CurrentHealth);
        Assert.False(giant.IsRaging);
        field.Await(() => giant.IsRaging);
        giant.Self.Receiver.ApplyDamage(new(100));
        Assert.Equal(560, life.CurrentHealth);
    }

    /// <summary>He went on striking, while blows against him did nothing for seconds.</summary>
    [Fact]
    public void The_smiths_forge_bursts_before_he_strikes_again()
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Smith, new(0, 0, 3));
        PkharmatBoss.Make(giant);
        field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);
        field.Hero.Get<KnockbackReceiver>()!.Enabled = false;
        field.Await(() => giant.IsWindingUp);
        field.Await(() => !giant.IsWindingUp);
        life.SetCurrentAndMaxHealth(600, 1000);
        field.Await(() => giant.IsWindingUp);
        Assert.True(PkharmatBoss.BreakableBurst(field.Home, 10, out _) > 0);
    }

    [Theory]
    [InlineData(true, DamageKind.Blade, 1.5f)]
    [InlineData(false, DamageKind.Blade, 1)]
    [InlineData(true, DamageKind.Pierce, 1)]
    public void A_heavy_blade_breaks_the_forge_before_it_bursts(bool heavy, DamageKind kind, float share)
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Smith, new(0, 0, 6));
        PkharmatBoss.Make(giant);
        var smith = giant.Get<PkharmatBoss>()!;
        life.SetCurrentAndMaxHealth(600, 1000);
        field.Await(() => PkharmatBoss.BreakableBurst(field.Home, 10, out _) > 0);
        field.Pass(.5f);
        var before = field.Hero.Health!.CurrentHealth;
        Assert.Equal(share, smith.MitigateFrom(field.Home, field.Hero.Targetable, new(10, IsHeavy: heavy, Kind: kind)));
        Assert.Equal(share > 1, giant.Self!.Receiver.CanReceiveDamage);
        field.Pass(.1f);
        // A warning must disappear with the burst that it announced.
        Assert.Equal(share > 1, Find.First<DangerMarkerPulse>() == null);
        field.Pass(1.85f);
        Assert.Equal(share > 1, field.Hero.Health.CurrentHealth >= before - 1);
    }

    [Theory]
    [InlineData(5, false, true)]
    [InlineData(15, false, false)]
    [InlineData(5, true, false)]
    public void A_ring_of_fire_burns_a_hero_once_unless_he_rolls(float away, bool rolls, bool burnt)
    {
        using Field field = new();
        var owner = field.Dummy(new(0, 0, away), 100).Get<CombatTargetComponent>();
        FireRingWave.Launch(owner, owner!.Position, reach: 14, speed: 9, damage: 20, burn: 0);
        if (rolls)
        {
            field.Await(() => FireRingWave.Arriving(field.Hero.Transform.Position, .8f));
            field.Buttons.Press(new() { Dodge = true });
        }
        field.Pass(3);
        Assert.Equal(burnt ? 80 : 100, field.Hero.Health!.CurrentHealth);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_burning_stone_leaves_fire_on_the_ground_and_on_whom_it_hits(bool burns)
    {
        using Field field = new();
        var stone = UlmarRock.Throw(
            field.Dummy(new(0, 0, 15), 100).Self!, field.Home + new Vector3(0, 6, 12), field.Home + Vector3.UnitZ, 20, 1, scale: 1, radius: 2);
        if (burns) stone.MakeFiery(3);
        field.Await(() => stone == null);
        Assert.Equal(80, field.Hero.Health!.CurrentHealth, 1f);
        Assert.Equal((burns, burns), (Burning.PerSecondOn(field.Hero.Owner) > 0, HazardPatch.Containing(field.Home + Vector3.UnitZ) != null));
    }

    /// <summary>Each phase adds a move to those that the hero already knows.</summary>
    [Theory]
    [InlineData(1, false, false)]
    [InlineData(2, true, false)]
    [InlineData(3, true, true)]
    public void The_smith_sends_rings_of_fire_from_his_second_phase_on_and_rain_from_the_third(int phase, bool rings, bool rains)
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Smith, new(0, 0, 6));
        PkharmatBoss.Make(giant);
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        field.Hero.Get<KnockbackReceiver>()!.Enabled = false;
        for (var next = 2; next <= phase; next++)
        {
            life.SetCurrentAndMaxHealth(1000 - 350 * (next - 1), 1000);
            field.Pass(6);
        }
        Dictionary<Windup, int> seen = [];
        var (winding, ring, rain) = (false, false, false);
        field.Until(() =>
        {
            if (giant.IsWindingUp && !winding) seen[giant.Windup] = seen.GetValueOrDefault(giant.Windup) + 1;
            winding = giant.IsWindingUp;
            ring |= Find.First<FireRingWave>() != null;
            // Slag that he throws doesn't rise so high.
            rain |= Find.All<UlmarRock>().Any(static ball => ball.Transform.Position.Y > 12);
            return false;
        }, 28);
        Assert.InRange(seen.GetValueOrDefault(Windup.Cone), 2, 5);
        Assert.Equal((rings, rains), (seen.ContainsKey(Windup.Mark), seen.ContainsKey(Windup.Cry)));
        Assert.Equal((rings, rains), (ring, rain));
        Assert.True(seen.ContainsKey(Windup.Strike));
    }

    [Fact]
    public void The_smiths_breath_ends_with_him()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Smith, new(0, 0, 7));
        FireBreathFx.Show(giant.Transform, 5);
        field.Pass(.2f);
        Assert.NotEmpty(Find.All<FireBreathFx>());
        giant.Self!.Receiver.ApplyDamage(new(1e6f));
        field.Pass(.2f);
        Assert.Empty(Find.All<FireBreathFx>());
    }

    [Fact]
    public void A_burning_giant_sends_up_sparks_from_his_chest_and_smoke_from_his_head()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        Burning.ShowOn(giant.Self!, 9);
        var head = giant.Transform.Descendant("Head")!.Position.Y;
        Assert.InRange(Find.Named("BurnSparks")!.Transform.Position.Y, .5f * head, head);
        Assert.InRange(Find.Named("BurnSmoke")!.Transform.Position.Y, head, 1.4f * head);
    }
}
