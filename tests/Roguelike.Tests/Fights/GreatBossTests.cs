using System.Numerics;
using Engine.Graphics;
using Roguelike.Foes;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Fights;

/// <summary>What holds for all great bosses, whatever their moves.</summary>
public sealed class GreatBossTests : IDisposable
{
    private readonly Field field = new();

    public GreatBossTests() => MetaSave.Borrow(null);

    public void Dispose()
    {
        field.Dispose();
        MetaSave.Restore();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_great_boss_strikes_an_idle_hero_in_every_phase_and_his_fall_brings_glory(int number)
    {
        var health = field.Hero.Health!;
        health.SetCurrentAndMaxHealth(1e6f, 1e6f);
        DeedTracker.Attach(field.Hero);
        var boss = UltimateBoss.All[number];
        var giant = Stage.Giant(field.Home + 9 * Vector3.UnitZ, boss.Body);
        boss.TransformGiant(giant);
        foreach (var share in (float[])[1, .6f, .3f])
        {
            giant.Health!.SetCurrentAndMaxHealth(share * giant.Health.MaxHealth, giant.Health.MaxHealth);
            var before = health.CurrentHealth;
            field.Pass(15);
            Assert.True(health.CurrentHealth < before - 20, $"he did {before - health.CurrentHealth} damage at {100 * share} %");
        }
        Assert.Equal(0, MetaSave.Current.Glory);
        giant.Self!.Receiver.ForceKillAdministrative();
        field.Await(() => giant == null, 30);
        Assert.Equal((true, 1 << boss.Number - 1), (
            MetaSave.Current.Glory > 0, MetaSave.Current.Deed(DeedCatalog.ThreeUlmars, create: false)!.Progress[0]));
    }

    /// <summary>The glow was once so bright on their bodies that the smith looked like plaster.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_raging_great_boss_keeps_his_own_colours_while_his_weapon_glows(int number)
    {
        var boss = UltimateBoss.All[number];
        var giant = Stage.Giant(field.Home + 30 * Vector3.UnitZ, boss.Body);
        boss.TransformGiant(giant);
        giant.BeginRage();
        field.Pass(.1f);
        var parts = giant.Owner.GetAllInChildren<Renderer>().ToLookup(static part => part is SkinnedMeshRenderer, Glow);
        Assert.True(parts[false].Max() > .1f);
        Assert.InRange(parts[true].Max(), 0, parts[false].Max() / 2);

        static float Glow(Renderer part)
        {
            ValueBlock own = new();
            part.Read(own);
            return own.Has("_EmissionColor") ? (own.Vector("_EmissionColor") - part.Material!.Vector("_EmissionColor")).Length() : 0;
        }
    }
}
