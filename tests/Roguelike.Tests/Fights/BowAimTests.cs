using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class BowAimTests
{
    /// <summary>
    /// The light ended eleven metres ahead, so that a player took a giant whom the arrow then hit for out of reach. Nothing said that a stone
    /// would stop the arrow.
    /// </summary>
    [Theory]
    [InlineData(6, 11, false)]
    [InlineData(18, 18, false)]
    [InlineData(18, 18, true)]
    public void The_light_of_a_drawn_bow_reaches_the_foe_and_is_red_if_a_stone_protects_him(float giantAt, float reach, bool isProtected)
    {
        using Valley valley = new();
        HeroClasses.Selected = HeroClass.Bowman;
        Valley.Tap(Key.Return);
        var hero = Valley.Run.Hero!;
        var ahead = giantAt * PlayerController.ViewRelative(hero.CameraYaw, Vector2.UnitY);
        var giant = FighterTemplates.Giant.Spawn(hero.Transform.Position + ahead, Quaternion.Identity).Get<UlmarGiant>()!;
        giant.Enabled = false;
        if (isProtected)
        {
            var stone = new SceneObject("Stone").Add<BoxCollider>();
            stone.Transform.Position = hero.Transform.Position + .5f * ahead;
            stone.Size = new(4, 20, 4);
            hero.LockedTarget = giant.Self;
        }
        Input.Press(Key.K, true);
        Valley.Until(() => hero.AimDraw == 1);
        Valley.Pass(10);
        Input.Press(Key.K, false);
        Assert.Same(giant.Self, hero.AimTarget);
        var light = Find.All<MeshRenderer>().Single(static shown => shown.Name == "BowAimArc");
        Assert.Equal(reach, light.Mesh!.Positions.Max(static point => point.Length()), .5f);
        Assert.Equal(isProtected, light.Material!.Colour.G < .5f * light.Material.Colour.R);
    }

    /// <summary>Arrows flew through standing stones, and the player locked on to a thrall whom he couldn't see.</summary>
    [Theory]
    [InlineData(3, false, false)]
    [InlineData(.8f, false, true)]
    // He looks over it.
    [InlineData(1.8f, true, true)]
    public void A_stone_protects_the_foe_whom_it_hides_and_another_one_is_aimed_at(float height, bool isGiant, bool reaches)
    {
        using Field field = new(HeroClass.Bowman);
        var hidden = isGiant ? field.Giant(new(0, 0, 14)).Self! : field.Dummy(new(0, 0, 7), 1000).Self!;
        var stone = new SceneObject("Stone").Add<BoxCollider>();
        stone.Transform.Position = field.Home + new Vector3(0, height / 2, isGiant ? 2 : 4);
        stone.Size = new(isGiant ? .3f : 1.2f, height, .8f);
        var health = hidden.Get<HealthComponent>()!;
        var before = health.CurrentHealth;
        Shoot();
        Assert.Equal(reaches, health.CurrentHealth < before);
        var free = field.Dummy(9 * Ground.Toward(25), 1000);
        Shoot();
        Assert.Equal(!reaches, free.Health!.CurrentHealth < 1000);
        foreach (var metres in (int[])[9, 26])
        {
            free.Transform.Position = field.Home + metres * Ground.Toward(25);
            field.Hero.LockedTarget = null;
            field.Hero.SetCameraFacing(0);
            field.Buttons.Press(new() { ToggleLockOn = true });
            Game.Step();
            Assert.Equal((metres, !reaches), (metres, field.Hero.LockedTarget == free.Self));
        }

        void Shoot()
        {
            field.Buttons.Press(new() { LightAttack = true });
            field.Pass(2);
        }
    }

    /// <summary>The view left the giant in its middle for a thrall beside him, who was nearer.</summary>
    [Theory]
    [InlineData(HeroClass.Bowman, true)]
    [InlineData(HeroClass.Swordsman, false)]
    public void A_bowman_locks_on_to_the_giant_at_whom_he_looks(HeroClass heroClass, bool isGiant)
    {
        using Field field = new(heroClass);
        var thrall = field.Dummy(13 * Ground.Toward(-25), 1000).Self!;
        var giant = field.Giant(27 * Ground.Toward(3)).Self!;
        field.Buttons.Press(new() { ToggleLockOn = true });
        Game.Step();
        Assert.Same(isGiant ? giant : thrall, field.Hero.LockedTarget);
    }

    /// <summary>The arrow left the line on which the player aimed, and broke on the stone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drawn_bow_doesnt_aim_at_a_foe_behind_a_stone_unless_the_player_locks_on_to_him(bool locksOn)
    {
        using Field field = new(HeroClass.Bowman);
        var foe = field.Dummy(8 * Ground.Toward(3), 1000).Self!;
        var stone = new SceneObject("Stone").Add<BoxCollider>();
        stone.Transform.Position = field.Home + new Vector3(0, 1.5f, 4);
        stone.Size = new(2, 3, .8f);
        if (locksOn) field.Hero.LockedTarget = foe;
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(true);
        field.Pass(1);
        Assert.Same(locksOn ? foe : null, field.Hero.AimTarget);
    }

    /// <summary>The view swung to a thrall behind a stone, while a giant threw rocks from the middle of it.</summary>
    [Fact]
    public void A_distant_giant_in_the_open_is_locked_on_to_and_shot_rather_than_a_foe_whom_a_stone_hides()
    {
        using Field field = new(HeroClass.Bowman);
        field.Dummy(new(0, 0, 7), 1000);
        var stone = new SceneObject("Stone").Add<BoxCollider>();
        stone.Transform.Position = field.Home + new Vector3(0, 1.5f, 4);
        stone.Size = new(1.2f, 3, .8f);
        var giant = field.Giant(36 * Ground.Toward(15)).Self!;
        var health = giant.Get<HealthComponent>()!;
        var before = health.CurrentHealth;
        field.Buttons.Press(new() { ToggleLockOn = true });
        field.Pass(.5f);
        Assert.Same(giant, field.Hero.LockedTarget);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(3);
        Assert.True(health.CurrentHealth < before);
    }

    /// <summary>The arrow flew where the player had aimed before, and only then did the view swing round to the foe.</summary>
    [Theory]
    [InlineData(-.1f)]
    [InlineData(.3f)]
    [InlineData(1.1f)]
    public void A_drawn_bow_turns_to_the_foe_whom_the_player_locks_on_to(float intoTheDraw)
    {
        using Field field = new(HeroClass.Bowman);
        var foe = field.Dummy(8 * Ground.Toward(100), 1000);
        if (intoTheDraw < 0) LockOn();
        field.Pass(MathF.Max(-intoTheDraw, 0));
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(true);
        field.Pass(MathF.Max(intoTheDraw, 0));
        if (intoTheDraw >= 0) LockOn();
        field.Pass(.6f);
        Assert.Same(foe.Self, field.Hero.AimTarget);
        // From then on the player aims.
        field.Buttons.Press(new() { CameraYawDelta = 40 });
        field.Pass(.3f);
        Assert.Equal(140, field.Hero.CameraYaw, 5f);
        field.Buttons.Press(new() { CameraYawDelta = -40 });
        field.Pass(.1f);
        field.Buttons.Hold(false);
        field.Pass(1);
        Assert.True(foe.Health!.CurrentHealth < 1000);

        void LockOn()
        {
            field.Buttons.Press(new() { ToggleLockOn = true });
            Game.Step();
            Assert.Same(foe.Self, field.Hero.LockedTarget);
        }
    }

    /// <summary>The view was still on its way to the foe when the arrow flew.</summary>
    [Fact]
    public void A_shot_released_right_after_locking_on_hits_the_locked_foe()
    {
        using Field field = new(HeroClass.Bowman);
        var foe = field.Dummy(8 * Ground.Toward(100), 1000);
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(true);
        field.Pass(1.6f);
        field.Buttons.Press(new() { ToggleLockOn = true });
        field.Pass(.1f);
        field.Buttons.Hold(false);
        field.Pass(1.2f);
        Assert.True(foe.Health!.CurrentHealth < 1000);
    }

    /// <summary>A kinsman killed the locked foe during the draw, and the arrow flew past the giant beside him.</summary>
    [Theory]
    [InlineData(true, 14, true)]
    [InlineData(true, 50, false)]
    [InlineData(false, 14, false)]
    public void A_full_draw_whose_locked_foe_falls_hits_another_one_close_to_him(bool locks, float degreesBeside, bool hits)
    {
        using Field field = new(HeroClass.Bowman);
        var marked = field.Dummy(new(0, 0, 9), 100);
        var other = field.Dummy(9 * Ground.Toward(degreesBeside), 1000);
        if (locks) field.Hero.LockedTarget = marked.Self;
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(true);
        field.Pass(1.2f);
        marked.Get<DamageReceiverComponent>()!.ApplyDamage(new(1000));
        field.Pass(.5f);
        Assert.Equal(hits ? other.Self : null, field.Hero.AimTarget);
        field.Buttons.Hold(false);
        field.Pass(1);
        Assert.Equal(hits, other.Health!.CurrentHealth < 1000);
    }
}
