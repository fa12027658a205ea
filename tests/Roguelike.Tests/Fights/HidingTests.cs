using System.Numerics;
using Engine;
using Roguelike.Foes;
using Roguelike.Hero;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>What an abrek does from his smoke, and with his knives.</summary>
public sealed class HidingTests : IDisposable
{
    private readonly Field field = new(HeroClass.Abrek);

    public void Dispose() => field.Dispose();

    /// <summary>The blow counts eight times, but three times for a warlord. It also finishes whoever it leaves with little health.</summary>
    [Theory]
    [InlineData("thrall", 200, true)]
    [InlineData("thrall", 240, false)]
    [InlineData("giant", 120, true)]
    [InlineData("giant", 150, false)]
    [InlineData("warlord", 36, true)]
    [InlineData("warlord", 60, false)]
    public void A_blow_from_hiding_slays_weak_foes_at_once(string whom, float health, bool dies)
    {
        Foe foe = whom == "thrall" ? field.Dummy(new(0, 0, 1.5f), health) : field.Giant(new(0, 0, 2));
        if (whom == "warlord") ((UlmarGiant)foe).ApplyAffix(UlmarAffix.Warlord);
        foe.Enabled = false;
        foe.Health!.SetCurrentAndMaxHealth(health, health);
        Hide();
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.5f);
        Assert.Equal((dies, true), (foe.IsDead, foe.Health.CurrentHealth < health));
    }

    /// <summary>The blow from hiding may wound a foe whom the next ones slay, but not for long.</summary>
    [Theory]
    [InlineData(.6f, true)]
    [InlineData(2, false)]
    public void Only_a_kill_soon_after_hiding_brings_the_next_smoke_sooner(float wait, bool sooner)
    {
        var foe = field.Dummy(new(0, 0, 1.5f), 1e5f);
        Hide();
        var ready = Clock.Now + field.Hero.VanishReadyIn;
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(wait);
        foe.Health!.SetCurrentAndMaxHealth(1, 1e5f);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.3f);
        Assert.Equal((true, sooner), (foe.IsDead, Clock.Now + field.Hero.VanishReadyIn < ready - 1));
    }

    /// <summary>He gains the time to hide again, which thralls who stand farther away don't give him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Thralls_near_a_man_slain_from_hiding_reel(bool hidden)
    {
        field.Dummy(new(0, 0, 1.5f), 10);
        var (near, far) = (field.Dummy(new(2, 0, 4), 1000), field.Dummy(new(0, 0, 12), 1000));
        if (hidden) Hide();
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.5f);
        Assert.Equal((hidden, false), (near.IsPacified, far.IsPacified));
    }

    /// <summary>A tap throws one knife. Whoever holds the button throws three, each at another foe.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 3)]
    public void Knives_fly_at_different_foes_and_come_back_one_by_one(float held, int knives)
    {
        ThrallWarrior[] foes = [.. Enumerable.Range(-2, 5).Select(x => field.Dummy(new(1.5f * x, 0, 6), 1000))];
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(held > 0);
        field.Await(() => field.Hero.Knives < 6);
        field.Buttons.Hold(down: false);
        Assert.Equal(6 - knives, field.Hero.Knives);
        field.Pass(1);
        Assert.Equal(knives, foes.Count(static foe => foe.Health!.CurrentHealth < 1000));
        Assert.Equal(1.5f, field.Until(() => field.Hero.Knives == 7 - knives), .1f);
    }

    private void Hide()
    {
        field.Buttons.Guard(down: true);
        Game.Step();
        field.Buttons.Guard(down: false);
        Assert.True(field.Hero.IsConcealed);
    }
}
