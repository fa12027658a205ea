using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>Whom a hero strikes, pushes and locks on to.</summary>
public sealed class HeroAimTests
{
    /// <summary>At this distance the hero has no room for a step forward, but his blade must still hit.</summary>
    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 0)]
    [InlineData(true, true, 45)]
    public void A_blow_hits_the_closest_foe(bool heavy, bool counter, float aside)
    {
        using Field field = new();
        var at = Vector3.Transform(new(0, 0, .82f), Rotations.About(Vector3.UnitY, aside));
        var health = field.Dummy(at, 1000).Get<HealthComponent>()!;
        field.Dummy(new(0, 0, 1.9f), 1000);
        if (counter) field.Hero.GrantCounterWindow(2);
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1);
        Assert.True(health.CurrentHealth < 1000);
    }

    /// <summary>The hero turns to a foe at his side, even if he first has to step towards him.</summary>
    [Theory]
    [InlineData(false, 2.6f, 45, true)]
    [InlineData(true, 3.4f, 45, true)]
    [InlineData(false, 1.5f, 120, false)]
    [InlineData(true, 1.5f, 120, false)]
    public void A_blow_reaches_a_foe_at_the_heros_side_but_none_at_his_back(bool heavy, float distance, float aside, bool struck)
    {
        using Field field = new();
        var foe = field.Dummy(distance * Ground.Toward(aside), 1000);
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1.5f);
        Assert.Equal(struck, foe.Health!.CurrentHealth < 1000);
    }

    /// <summary>A large shield strikes as well, and rocks even giants.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, "thrall", 1.2f, false)]
    [InlineData(HeroClass.Swordsman, "blood-sworn", 0, false)]
    [InlineData(HeroClass.Swordsman, "thrall behind", 0, false)]
    [InlineData(HeroClass.Axeman, "thrall", 3.6f, true)]
    [InlineData(HeroClass.Axeman, "blood-sworn", 3.6f, true)]
    public void A_shove_moves_and_stuns_the_foes_in_front_of_the_guard(HeroClass heroClass, string whom, float metres, bool hurts)
    {
        using Field field = new(heroClass);
        var thrall = field.Dummy(new(0, 0, whom == "thrall behind" ? -1.8f : 1.8f), 1000);
        // He would turn to a foe who is the only one.
        if (whom == "thrall behind") field.Dummy(new(0, 0, 1.2f), 1000);
        if (whom == "blood-sworn") thrall.SetKind(Foes.FoeKind.BloodSworn);
        var (from, health) = (thrall.Transform.Position, thrall.Health!.CurrentHealth);
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.1f);
        Assert.InRange(field.Hero.StaminaFraction, .7f, .9f);
        Assert.Equal(metres > 0, thrall.IsStaggered);
        field.Pass(1.4f);
        Assert.Equal(metres, Ground.Distance(from, thrall.Transform.Position), .35f);
        Assert.Equal(hurts, thrall.Health.CurrentHealth < health);
    }

    /// <summary>Without a lock the hero turns to whoever is nearest.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, 2)]
    [InlineData(HeroClass.Bowman, 9)]
    public void A_hero_strikes_the_foe_whom_he_has_locked_on_to(HeroClass heroClass, float distance)
    {
        foreach (var locks in (bool[])[false, true])
        {
            using Field field = new(heroClass);
            var (far, near) = (field.Dummy(distance * Ground.Toward(45), 1000), field.Dummy(1.6f * Ground.Toward(-45), 1000));
            if (locks) field.Hero.LockedTarget = far.Self;
            field.Buttons.Press(new() { LightAttack = true });
            field.Pass(2);
            Assert.Equal((locks, !locks), (far.Health!.CurrentHealth < 1000, near.Health!.CurrentHealth < 1000));
        }
    }

    /// <summary>A hero who circled the foe turned away before his blade landed, and never hit.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, false, 90)]
    [InlineData(HeroClass.Swordsman, true, 90)]
    [InlineData(HeroClass.Axeman, false, 180)]
    public void A_blow_lands_on_the_locked_foe_wherever_the_hero_walks(HeroClass heroClass, bool heavy, float direction)
    {
        using Field field = new(heroClass);
        var foe = field.Dummy(new(0, 0, 1.6f), 1000);
        field.Hero.LockedTarget = foe.Self;
        var walk = Ground.Toward(direction);
        field.Buttons.Move(new(walk.X, walk.Z));
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1.6f);
        Assert.True(foe.Health!.CurrentHealth < 1000);
    }

    [Fact]
    public void The_view_turns_to_the_foe_whom_a_hero_has_locked_on_to()
    {
        using Field field = new();
        field.Hero.LockedTarget = field.Dummy(8 * Ground.Toward(100), 100).Self;
        field.Pass(2);
        Assert.Equal(100, field.Hero.CameraYaw, 1f);
    }

    /// <summary>The host chooses a guest's targets for him, and can only work out what that player sees.</summary>
    [Fact]
    public void A_host_knows_which_foes_a_guest_sees()
    {
        using Field field = new();
        SceneObject view = new("View") { Tag = Camera.MainTag };
        view.Add<Camera>().Aspect = 16f / 9;
        view.Add<ThirdPersonCamera>().SetTarget(field.Hero);
        var foe = field.Dummy(new(0, 0, 5), 100);
        field.Pass(1);
        var (seen, wrong) = (0, 0);
        foreach (var distance in (float[])[4, 9, 18])
            for (var degrees = 0; degrees < 360; degrees += 5)
            {
                foe.Transform.Position = field.Home + distance * Ground.Toward(degrees);
                field.Hero.ViewOwnedRemotely = false;
                var sees = field.Hero.OnScreen(foe.Self!);
                field.Hero.ViewOwnedRemotely = true;
                if (sees) seen++;
                if (field.Hero.OnScreen(foe.Self!) != sees) wrong++;
            }
        Assert.InRange(seen, 30, 150);
        Assert.InRange(wrong, 0, seen / 10);
    }

    /// <summary>How far away the foe stands, or 0 for none, and how far the hero steps to strike.</summary>
    [Theory]
    [InlineData(1.3f, 0)]
    [InlineData(2.2f, .65f)]
    [InlineData(2.9f, 1)]
    [InlineData(0, .45f)]
    public void A_hero_steps_as_near_as_his_blade_needs(float distance, float step)
    {
        using Field field = new();
        if (distance > 0) field.Dummy(new(0, 0, distance), 1000);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.5f);
        Assert.Equal(step, Ground.Distance(field.Home, field.Hero.Transform.Position), .1f);
    }
}
