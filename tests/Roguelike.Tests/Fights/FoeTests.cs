using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class FoeTests
{
    /// <summary>The time from one wind-up to another is what a player learns to count.</summary>
    [Theory]
    [InlineData(false, 2.57f)]
    [InlineData(true, .43f)]
    public void A_giant_slams_to_a_beat(bool raging, float cycle)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(100000, 100000);
        field.Hero.Get<KnockbackReceiver>()!.Enabled = false;
        var giant = field.Giant(new(0, 0, 3));
        if (raging)
        {
            giant.ApplyAffix(UlmarAffix.Warlord);
            giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(2000, 5000);
            field.Pass(3);
            field.Await(() => !giant.IsWindingUp);
        }
        field.Await(() => giant.IsWindingUp);
        var first = Clock.Now;
        field.Await(() => !giant.IsWindingUp);
        field.Await(() => giant.IsWindingUp);
        Assert.Equal(cycle, Clock.Now - first, 2.1f / 60);
    }

    /// <summary>He turns only in a few frames before each blow, so a slower turn would let every hero pass who keeps walking.</summary>
    [Fact]
    public void Walking_around_a_raging_giant_does_not_save_a_hero_from_his_blows()
    {
        using Field field = new();
        var hero = field.Hero;
        hero.Health!.SetCurrentAndMaxHealth(100000, 100000);
        var giant = field.Giant(new(0, 0, 3));
        giant.ApplyAffix(UlmarAffix.Warlord);
        giant.BeginRage();
        for (var degrees = 0; degrees < 1080; degrees++)
        {
            hero.Transform.Position = giant.Transform.Position + 2.6f * Ground.Toward(degrees);
            Game.Step();
        }
        Assert.InRange(100000 - hero.Health.CurrentHealth, 500, 1200);
    }

    [Fact]
    public void Foes_lose_a_hero_who_hides_in_smoke()
    {
        using Field field = new(HeroClass.Abrek);
        var giant = field.Giant(new(0, 0, 9));
        field.Await(() => giant.Target != null, 2);
        field.Buttons.Guard(down: true);
        field.Await(() => giant.Target == null, 1);
    }

    [Fact]
    public void A_boulder_lands_when_its_flight_is_over()
    {
        using Field field = new();
        var thrower = field.Dummy(new(0, 0, 12), 100).Get<CombatTargetComponent>()!;
        Vector3 from = field.Home + new Vector3(0, 4, 12), to = field.Home + new Vector3(0, 2.5f, 2);
        var rock = UlmarRock.Throw(thrower, from, to, damage: 20, flight: 1.05f, scale: 1, radius: 2.3f);
        var best = float.PositiveInfinity;
        var started = Clock.Now;
        var nearest = 0f;
        field.Await(() =>
        {
            if (rock == null) return true;
            // Its middle is still half its size above the ground when it lands.
            var away = Vector3.Distance(rock.Transform.Position, rock.LandingPoint + Vector3.UnitY / 2);
            if (away < best) (best, nearest) = (away, (float)(Clock.Now - started));
            return false;
        }, 2);
        Assert.Equal(1.05f, nearest, 1.1f / 60);
    }

    /// <summary>Players wanted to roll out of the stones that their own war-band threw.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_stones_that_endanger_a_hero_have_a_mark(bool isHeros)
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, 6), 1000);
        UlmarRock.Throw(
            isHeros ? field.Hero.Targetable! : foe.Self!, field.Home + 4 * Vector3.UnitY, field.Home + new Vector3(0, 0, 4), damage: 20,
            flight: 1, scale: .55f, radius: 1.6f);
        Assert.Equal(isHeros, Find.First<DangerMarkerPulse>() == null);
    }

    [Fact]
    public void A_boulder_that_a_hero_strikes_flies_back_at_its_thrower()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 14));
        giant.Enabled = false;
        var health = giant.Get<HealthComponent>()!;
        var before = health.CurrentHealth;
        var rock = UlmarRock.Throw(
            giant.Self!, field.Home + new Vector3(0, 4, 12), field.Home + Vector3.UnitY, damage: 20, flight: 1, scale: 1, radius: 2.3f);
        field.Await(() => field.Hero.TryDeflectRocks(range: 2.6f, maxAngleFromForward: 70));
        field.Await(() => rock == null);
        Assert.Equal((100, true), (field.Hero.Health!.CurrentHealth, health.CurrentHealth < before));
    }

    /// <summary>It lay on the hero's own collider, and he couldn't walk on.</summary>
    [Fact]
    public void A_stone_that_a_hero_strikes_reaches_a_foe_behind_him()
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, -4), 1000);
        UlmarRock.Throw(
            foe.Self!, field.Home + new Vector3(0, 1.9f, .6f), field.Home, damage: 20, flight: .8f, scale: .35f, radius: 1.2f);
        Assert.True(field.Hero.TryDeflectRocks(range: 2.6f, maxAngleFromForward: 70));
        var health = foe.Get<HealthComponent>()!;
        field.Await(() => health.CurrentHealth < 1000, 1);
    }

    /// <summary>A fireball of the serpent's lay on his invisible collider, burning high in the air.</summary>
    [Fact]
    public void A_boulder_that_falls_on_its_thrower_bursts_on_the_ground()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 14));
        giant.Enabled = false;
        var at = giant.Transform.Position;
        var rock = UlmarRock.Throw(giant.Self!, at + 9 * Vector3.UnitY, at, damage: 20, flight: .8f, scale: 1, radius: 2.3f);
        Assert.InRange(field.Until(() => rock == null, 2), .6f, 1);
    }

    /// <summary>Blows delay a thrall's strike, but not for ever; a heavy blow ends his attack.</summary>
    [Theory]
    [InlineData(7, 1, 0)]
    [InlineData(10, 1, .2f)]
    [InlineData(10, 4, .45f)]
    [InlineData(45, 1, float.PositiveInfinity)]
    public void Blows_delay_a_thrall(float wound, int blows, float later)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        var thrall = field.Dummy(new(0, 0, 1.7f), 1000);
        thrall.Enabled = true;
        field.Await(() => thrall.IsWindingUp);
        var due = thrall.StrikeAt;
        var health = thrall.Get<HealthComponent>()!;
        for (var blow = 0; blow < blows; blow++) health.SetCurrentAndMaxHealth(health.CurrentHealth - wound, 1000);
        if (float.IsFinite(later)) Assert.Equal(due + later, thrall.StrikeAt, .001f);
        else Assert.False(thrall.IsWindingUp);
        field.Until(() => field.Hero.Health.CurrentHealth < 1000, 1);
        if (float.IsFinite(later)) Assert.Equal(due + later, Clock.Now, 2.1f / 60);
        else Assert.Equal(1000, field.Hero.Health.CurrentHealth);
    }

    /// <summary>If the blade jumped from up to down, a player couldn't see where it strikes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_thralls_blade_comes_down_in_an_arc(bool raves)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        var thrall = field.Dummy(new(0, 0, 1.7f), 1000);
        thrall.Enabled = true;
        if (raves) thrall.SetKind(FoeKind.BloodSworn);
        var hand = thrall.Transform.Descendant("RightHand")!;
        var (before, farthest) = (thrall.Transform.PointToLocal(hand.Position), 0f);
        field.Await(() =>
        {
            var now = thrall.Transform.PointToLocal(hand.Position);
            (before, farthest) = (now, MathF.Max(farthest, Vector3.Distance(before, now)));
            return field.Hero.Health.CurrentHealth < 1000;
        });
        Assert.InRange(farthest, .2f, .8f);
    }

    /// <summary>Players time their rolls by the club. A raging giant's was still over his head when his blow hurt.</summary>
    [Theory]
    [InlineData(false, Windup.Strike)]
    [InlineData(false, Windup.Strike, true)]
    [InlineData(true, Windup.Strike)]
    [InlineData(false, Windup.Twist)]
    [InlineData(true, Windup.Twist)]
    public void A_giants_blow_hurts_when_his_club_comes_down(bool rages, Windup kind, bool delayed = false)
    {
        using Field field = new();
        var hero = field.Hero.Health!;
        hero.SetCurrentAndMaxHealth(1e5f, 1e5f);
        var giant = field.Giant(new(0, 0, 3));
        if (rages || kind == Windup.Twist) giant.ApplyAffix(UlmarAffix.Warlord);
        if (kind == Windup.Twist) (giant.TurnSpeed, giant.Transform.Rotation) = (0, Quaternion.Identity);
        if (rages) giant.BeginRage();
        field.Await(() => giant.IsWindingUp && giant.Windup == kind);
        if (delayed)
        {
            field.Pass(.6f);
            for (var blow = 0; blow < 2; blow++) giant.Health!.SetCurrentAndMaxHealth(giant.Health.CurrentHealth - 20, giant.Health.MaxHealth);
        }
        List<float> club = [];
        field.Await(() =>
        {
            club.Add(giant.Rig!.WeaponTip!.Value.Y);
            return hero.CurrentHealth < 1e5f;
        });
        Assert.InRange(club[^1], -.2f, .5f);
        Assert.True(club[^7] > 4, "The club comes down too early.");
    }

    [Fact]
    public void A_giants_warning_goes_when_he_falls()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 3));
        field.Await(() => giant.IsWindingUp);
        giant.Health!.SetCurrentAndMaxHealth(0, giant.Health.MaxHealth);
        field.Pass(.05f);
        Assert.Null(Find.Named("DangerMarker"));
    }

    /// <summary>A living thrall who was chained to a giant fights for the side that killed it.</summary>
    [Fact]
    public void A_giants_death_frees_its_thralls()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 30));
        var thrall = field.Dummy(new(0, 0, 20), 100);
        thrall.SetKind(FoeKind.ChainBound);
        Assert.Equal(140, thrall.Get<HealthComponent>()!.MaxHealth, .01f);
        var target = thrall.Get<CombatTargetComponent>()!;
        var fallen = field.Dummy(new(5, 0, 20), 100);
        fallen.SetKind(FoeKind.ChainBound);
        fallen.Health!.SetCurrentAndMaxHealth(0, 100);
        Assert.True(target.IsHostileTo(field.Hero.Targetable!.Team));
        giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(0, 5000);
        Assert.False(target.IsHostileTo(field.Hero.Targetable.Team));
        Assert.False(fallen.HasChangedSides);
    }

    [Theory]
    [InlineData(0, false, .2f)]
    [InlineData(80, false, 1)]
    [InlineData(0, true, 1)]
    public void A_shield_turns_light_blows_from_the_front(float degrees, bool heavy, float share) =>
        Assert.Equal(share, ThrallWarrior.ShieldShare(shielded: true, braced: true, degrees, heavy, Hero.DamageKind.Blade));

    [Theory]
    [InlineData(HeroClass.Swordsman, "light", false, true)]
    [InlineData(HeroClass.Swordsman, "light from behind", true, true)]
    [InlineData(HeroClass.Swordsman, "light while he strikes himself", true, true)]
    [InlineData(HeroClass.Swordsman, "heavy", true, true)]
    [InlineData(HeroClass.Axeman, "light", true, true)]
    [InlineData(HeroClass.Axeman, "heavy", true, false)]
    public void A_shield_stops_light_blades_from_the_front_and_breaks_under_a_heavy_axe(HeroClass heroClass, string blow, bool hurts, bool holds)
    {
        using Field field = new(heroClass);
        var thrall = field.Dummy(new(0, 0, 1.7f), 200);
        thrall.SetKind(FoeKind.Shield);
        if (blow == "light from behind") thrall.Transform.Rotation = Quaternion.Identity;
        thrall.IsAttacking = blow == "light while he strikes himself";
        field.Buttons.Press(new() { LightAttack = blow != "heavy", HeavyAttack = blow == "heavy" });
        field.Await(() => thrall.Health!.CurrentHealth < 200, 3);
        field.Pass(.1f);
        Assert.InRange(200 - thrall.Health!.CurrentHealth, hurts ? 20 : 1, hurts ? 120 : 10);
        Assert.Equal((holds, holds), (thrall.IsShielded, thrall.Transform.Descendant("Shield") != null));
    }

    /// <summary>The stone crushes a hero in its way. One who rolls is neither hurt nor pushed, and sees no damage number.</summary>
    [Theory]
    [InlineData(false, 80)]
    [InlineData(true, 100)]
    public void A_rolling_hero_is_not_hit_by_a_millstone(bool rolls, float left)
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 40));
        var stone = Millstone.Roll(giant.Self!, field.Home + new Vector3(0, 0, 9), -Vector3.UnitZ, 20, 26, 11);
        if (rolls)
        {
            field.Await(() => stone.Transform.Position.Z < field.Home.Z + 3);
            field.Buttons.Press(new() { Dodge = true });
        }
        field.Await(() => stone.Transform.Position.Z < field.Home.Z - 3);
        Assert.Equal(left, field.Hero.Health!.CurrentHealth);
        Assert.Equal(rolls, field.Hero.Transform.Position.Z > field.Home.Z);
        Assert.Equal(!rolls, Find.All<PopupText>().Any(static text => text.Text == "20"));
    }

    /// <summary>Rage reddens everything that a giant wears, but he only holds the stone that he is about to roll.</summary>
    [Fact]
    public void A_warlord_who_grows_angry_with_a_millstone_in_his_hands_does_not_redden_it()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 40));
        giant.ApplyAffix(UlmarAffix.Warlord);
        Millstone.Heave(giant.Transform, giant.Rig, Vector3.UnitZ);
        var stone = giant.Transform.Children[^1].Owner.Get<MeshRenderer>()!;
        var own = stone.Material!.Colour;
        giant.BeginRage();
        Assert.Equal(own, stone.Material!.Colour);
    }

    /// <summary>A drummer makes the fighters of his own side faster, even after he has changed sides.</summary>
    [Fact]
    public void A_drummer_drives_on_his_own_side()
    {
        using Field field = new();
        var (drummer, other) = (field.Dummy(new(0, 0, 20), 100), field.Dummy(new(4, 0, 20), 100));
        var calm = other.AttackCooldown;
        drummer.SetKind(FoeKind.Drummer);
        field.Pass(.1f);
        Assert.Equal(calm / 1.35f, other.AttackCooldown, .001f);
        drummer.ChangeSides(field.Hero.Targetable!.Team);
        field.Pass(1.7f);
        Assert.Equal(calm, other.AttackCooldown, .001f);
    }

    [Fact]
    public void Thralls_who_grow_furious_beside_a_drummer_stay_so()
    {
        using Field field = new();
        var (drummer, other) = (field.Dummy(new(0, 0, 20), 100), field.Dummy(new(4, 0, 20), 100));
        drummer.SetKind(FoeKind.Drummer);
        field.Pass(.1f);
        other.Enrage();
        var furious = other.AttackCooldown;
        field.Pass(1.7f);
        Assert.Equal(furious, other.AttackCooldown, .001f);
    }

    /// <summary>His body lies there for 1.5 s before the pack learns that the drum has fallen silent.</summary>
    [Fact]
    public void A_dead_drummer_beats_his_drum_no_more_and_the_pack_falters()
    {
        using Field field = new();
        var (drummer, other) = (field.Dummy(new(0, 0, 20), 100), field.Dummy(new(4, 0, 20), 100));
        var calm = other.AttackCooldown;
        drummer.SetKind(FoeKind.Drummer);
        field.Pass(.5f);
        drummer.Self!.Receiver.ForceKillAdministrative();
        other.SetUrgency(1);
        var falters = false;
        Assert.Equal(float.PositiveInfinity, field.Until(() =>
        {
            falters |= other.IsStaggered;
            return other.AttackCooldown < calm;
        }, 3));
        Assert.True(falters);
    }

    /// <summary>Without a number of its own, guests would see a plain thrall, or a thrall of another kind.</summary>
    [Fact]
    public void Every_kind_that_a_plain_thrall_can_become_has_its_own_number_for_guests()
    {
        var numbers = FoeKind.All.Where(static kind => kind.Body == FighterTemplates.Thrall).Select(static kind => kind.Worn).ToArray();
        Assert.Equal(numbers, numbers.Distinct());
    }

    /// <summary>Kinds of foes and great bosses outside of their lists would never come.</summary>
    [Fact]
    public void Every_foe_and_every_great_boss_is_in_its_list()
    {
        Assert.Equal(Fields<FoeKind>(), FoeKind.All);
        Assert.Equal(Fields<UltimateBoss>(), UltimateBoss.All);

        static IEnumerable<T> Fields<T>() => typeof(T).GetFields().Select(static field => field.GetValue(null)).OfType<T>();
    }

    /// <summary>Allied thralls stand still when no foe is left. They once enclosed a party that way, and it never got on.</summary>
    [Fact]
    public void Allied_thralls_never_block_a_hero()
    {
        using Field field = new();
        for (var i = 0; i < 10; i++) field.Dummy(Ground.Toward(36 * i) * 1.1f, 100).ChangeSides(field.Hero.Targetable!.Team);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(2);
        Assert.True(Ground.Distance(field.Home, field.Hero.Transform.Position) > 4);
    }

    /// <summary>Thralls on the heroes' side stay after the wave, when a foe's bar would make them look like foes who are left.</summary>
    [Fact]
    public void A_thrall_who_changes_sides_loses_the_bar_of_a_foe()
    {
        using Field field = new();
        var thrall = field.Dummy(new(0, 0, 8), 100);
        var bar = thrall.Owner.GetInChildren<WoundBar>()!;
        thrall.ChangeSides(field.Hero.Targetable!.Team);
        Assert.False(bar.Owner.Active);
    }

    /// <summary>A wave whose foes disappear without being killed must still end, or the run would be stuck.</summary>
    [Fact]
    public void Foes_that_vanish_do_not_hold_a_wave_open()
    {
        using Field field = new();
        var waves = new SceneObject("Waves").Add<WaveManager>();
        waves.Hero = field.Hero;
        field.Hero.Health!.SetCurrentAndMaxHealth(1e9f, 1e9f);
        var cleared = 0;
        waves.OnWaveCleared += wave => cleared = wave;
        waves.Begin();
        field.Await(() =>
        {
            foreach (var foe in Find.All<Foe>()) foe.Owner.Destroy();
            return cleared > 0;
        }, 200);
        Assert.Equal(1, cleared);
    }
}
