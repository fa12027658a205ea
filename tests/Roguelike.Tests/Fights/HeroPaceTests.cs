using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Rig;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>How fast a hero acts, whatever the screen and the length of its frames.</summary>
public sealed class HeroPaceTests
{
    /// <summary>The expected seconds are those that heroes have always needed at 60 frames a second.</summary>
    [Theory]
    [InlineData(HeroClass.Abrek, false, .327f)]
    [InlineData(HeroClass.Abrek, true, .683f)]
    [InlineData(HeroClass.Swordsman, true, 1.178f)]
    [InlineData(HeroClass.Bowman, false, 1.133f)]
    [InlineData(HeroClass.Abrek, false, .327f, 60)]
    public void Blows_follow_each_other_equally_fast_on_every_screen(HeroClass heroClass, bool heavy, float seconds, int days = 0)
    {
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            using Field field = new(heroClass, days);
            field.Dummy(new(0, 0, 1.5f), 100000).Get<KnockbackReceiver>()!.SetMassFactor(0);
            List<double> blows = [];
            field.Hero.OnDamageDealt += (_, _) => blows.Add(Clock.Now);
            PlayerCommands press = new() { LightAttack = !heavy, HeavyAttack = heavy };
            // An abrek has only six knives.
            During(heavy && heroClass == HeroClass.Abrek ? 4 : 15, framesPerSecond, () => field.Buttons.Press(press));
            Assert.Equal(seconds, (blows[^1] - blows[0]) / (blows.Count - 1), .01f);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void An_arrow_flies_equally_fast_on_every_screen(int framesPerSecond)
    {
        using Field field = new(HeroClass.Bowman);
        field.Dummy(new(0, 0, 20), 1000);
        var (loosed, struck) = (0.0, 0.0);
        field.Hero.OnDamageDealt += (_, _) => struck = Clock.Now;
        field.Buttons.Press(new() { LightAttack = true });
        During(2, framesPerSecond, () =>
        {
            if (loosed == 0 && Find.First<Arrow>() != null) loosed = Clock.Now;
        });
        Assert.Equal(.52f, struck - loosed, .05f);
    }

    [Theory]
    [InlineData(390)]
    [InlineData(1000)]
    public void A_blade_leaves_an_equally_long_streak_on_fast_screens(int framesPerSecond)
    {
        Assert.Equal(1, Streak(framesPerSecond) / Streak(60), .1f);

        static float Streak(int framesPerSecond)
        {
            using Field field = new();
            var streak = Find.All<MeshRenderer>().Single(static shown => shown.Name == "WeaponTrail");
            field.Buttons.Press(new() { HeavyAttack = true });
            var longest = 0f;
            During(1.2f, framesPerSecond, () =>
            {
                if (!streak.Enabled) return;
                var (edge, length) = (streak.Mesh!.Positions, 0f);
                for (var i = 3; i < edge.Length; i += 2) length += Vector3.Distance(edge[i], edge[i - 2]);
                longest = MathF.Max(longest, length);
            });
            return longest;
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_roll_leads_on_into_a_run(int framesPerSecond)
    {
        using Field field = new();
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(.1f);
        field.Buttons.Press(new() { Dodge = true });
        var (at, slowest) = (field.Hero.Transform.Position, float.PositiveInfinity);
        During(.6f, framesPerSecond, () =>
        {
            slowest = MathF.Min(slowest, Vector3.Distance(at, field.Hero.Transform.Position) * framesPerSecond);
            at = field.Hero.Transform.Position;
        });
        Assert.Equal(6.5f, slowest, .1f);
    }

    /// <summary>On a busy machine one frame may take three times as long as another.</summary>
    [Fact]
    public void A_heros_walk_stays_even_when_frame_times_vary()
    {
        using Field field = new();
        var rig = field.Hero.Get<RigAnimator>()!;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(1);
        var rhythm = rig.Cadence;
        foreach (var length in (float[])[.024f, .007f, .007f, .024f, .007f, .007f])
        {
            Clock.FixedFrameSeconds = length;
            Game.Step();
            Assert.Equal(rhythm, rig.Cadence, .1f);
        }
        Clock.FixedFrameSeconds = 1 / 60f;
    }

    /// <summary>A player must see his press in the frame that follows it.</summary>
    [Fact]
    public void A_press_shows_in_the_very_next_frame()
    {
        using Field field = new();
        field.Buttons.Press(new() { LightAttack = true });
        Game.Step();
        Assert.True(field.Hero.IsAttacking);
        field.Pass(1);
        field.Buttons.Press(new() { Dodge = true });
        Game.Step();
        Assert.True(field.Hero.IsDodging);
    }

    /// <summary>Whoever strikes takes a risk, but only until his blow has landed.</summary>
    [Fact]
    public void A_roll_cuts_short_the_recovery_of_a_blow_but_not_the_blow()
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, 1.6f), 1000).Health!;
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Pass(.1f);
        field.Buttons.Press(new() { Dodge = true });
        field.Await(() => foe.CurrentHealth < 1000);
        Assert.False(field.Hero.IsDodging);
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.05f);
        Assert.True(field.Hero.IsDodging);
    }

    [Fact]
    public void A_hero_can_guard_himself_as_soon_as_his_blow_has_landed()
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, 1.6f), 1000).Health!;
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Await(() => foe.CurrentHealth < 1000);
        field.Pass(.1f);
        Assert.True(field.Hero.IsAttacking);
        field.Buttons.Guard(down: true);
        Game.Step();
        Assert.True(field.Hero.IsGuarding);
    }

    /// <summary>Runs an action after every frame, for some seconds at another frame rate.</summary>
    private static void During(float seconds, int framesPerSecond, Action each)
    {
        var usual = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = 1f / framesPerSecond;
        for (var frame = 0; frame < seconds * framesPerSecond; frame++)
        {
            Game.Step();
            each();
        }
        Clock.FixedFrameSeconds = usual;
    }
}
