using System.Numerics;
using Engine;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>Heroes who die, or nearly die, in the middle of an action.</summary>
public sealed class CutShortTests
{
    [Fact]
    public void A_wrestler_who_falls_lets_go_of_the_thrall_in_the_air()
    {
        using Field field = new();
        var thrall = field.Dummy(new(0, 0, 1.8f), 1000);
        Use<WrestlersThrowAbility>(field);
        field.Await(() => thrall.Transform.Position.Y > 1);
        Slay(field.Hero);
        field.Pass(.1f);
        Assert.Equal(0, thrall.Transform.Position.Y, .05f);
        Assert.True(thrall.Get<CharacterBody>()!.Enabled);
    }

    /// <summary>Evasion doesn't help against fire or bleeding, so a hero can die in the middle of a dodge.</summary>
    [Fact]
    public void A_hero_who_falls_while_dodging_stays_where_he_fell()
    {
        using Field field = new();
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.1f);
        Assert.True(field.Hero.IsDodging);
        Slay(field.Hero);
        var at = field.Hero.Transform.Position;
        field.Pass(1);
        Assert.Equal(0, Ground.Distance(at, field.Hero.Transform.Position), .1f);
    }

    /// <summary>The hero couldn't reach a thrall beyond the wall, and the wave would never end.</summary>
    [Theory]
    [InlineData(5, 0, 1.8f, 3, 4.5f)]
    [InlineData(1.6f, 1.4f, .65f, .4f, .9f)]
    [InlineData(.9f, 1.2f, 0, -.1f, .1f, 30)]
    public void A_wrestler_cannot_throw_a_thrall_through_a_wall(float wall, float x, float z, float least, float most, float yaw = 0)
    {
        using Field field = new();
        field.Hero.FaceYaw(yaw);
        new SceneObject("Wall") { Transform = { Position = field.Home + new Vector3(0, 4, wall) } }.Add<BoxCollider>().Size = new(20, 8, 1);
        var thrall = field.Dummy(new(x, 0, z), 1000);
        Use<WrestlersThrowAbility>(field);
        field.Pass(1);
        Assert.True(thrall.Health!.CurrentHealth < 1000);
        Assert.InRange(thrall.Transform.Position.Z - field.Home.Z, least, most);
        Assert.True(Vector3.Distance(thrall.Transform.Position, field.Hero.Transform.Position) > .8f, "He doesn't land on the hero.");
    }

    [Fact]
    public void A_thrall_who_dies_in_the_air_blocks_no_way()
    {
        using Field field = new();
        var thrall = field.Dummy(new(0, 0, 1.8f), 1000);
        Use<WrestlersThrowAbility>(field);
        field.Await(() => thrall.Transform.Position.Y > 1);
        thrall.Self!.Receiver.ForceKillAdministrative();
        field.Pass(.6f);
        Assert.False(thrall.Get<CharacterBody>()!.Enabled);
    }

    /// <summary>Chain-bound thralls change sides when their giant falls, and other foes when the headscarf shames them.</summary>
    [Fact]
    public void Fighters_stop_attacking_a_foe_who_changes_sides()
    {
        using Field field = new(HeroClass.Bowman);
        var hero = field.Hero;
        var friend = field.Dummy(new(0, 0, 8), 1000);
        hero.Add<TurpalChallengeAbility>();
        var kinsman = FighterTemplates.Kinsman.Spawn(field.Home + new Vector3(2, 0, 0), Quaternion.Identity).Get<AllyFollower>()!;
        kinsman.Initialize(hero, new(2, 0, 0), 30);
        kinsman.Charge(friend.Self!, 20);
        PlayerCommands press = new() { ToggleLockOn = true };
        press.PressAbility(0);
        field.Buttons.Press(press);
        field.Pass(.5f);
        Assert.Equal((friend.Self, friend.Self), (hero.LockedTarget, hero.Abilities!.ForcedTarget()));
        field.Buttons.Press(new() { LightAttack = true });
        field.Await(static () => Find.First<Arrow>() != null);
        friend.ChangeSides(hero.Targetable!.Team);
        var health = friend.Health!.CurrentHealth;
        field.Pass(.1f);
        Assert.Equal((null, null), (hero.LockedTarget, hero.Abilities.ForcedTarget()));
        var foe = field.Dummy(new(4, 0, 2), 1e6f).Health!;
        field.Pass(8);
        Assert.Equal(health, friend.Health.CurrentHealth);
        Assert.True(foe.CurrentHealth < 1e6f, "The kinsman goes for a real foe.");
    }

    [Fact]
    public void A_hero_slain_in_a_leap_lies_on_the_ground_and_collides_with_others_again()
    {
        using Field field = new();
        var thrall = field.Dummy(new(0, 0, 3), 1000).Get<CharacterBody>()!;
        var figure = field.Hero.Transform.Child("Visual")!;
        var rest = figure.LocalPosition;
        Use<MountainLeapAbility>(field);
        field.Await(() => figure.LocalPosition.Y > 1);
        Assert.True(field.Hero.Get<CharacterBody>()!.Ignores(thrall));
        Slay(field.Hero);
        var fell = field.Hero.Transform.Position;
        field.Pass(.2f);
        Assert.Equal(rest, figure.LocalPosition);
        Assert.False(field.Hero.Get<CharacterBody>()!.Ignores(thrall));
        Assert.Equal(fell.Z, field.Hero.Transform.Position.Z, .2f);
    }

    [Fact]
    public void Being_saved_from_death_is_no_wound()
    {
        using Field field = new();
        field.Hero.Stats.HasSecondWind = field.Hero.Stats.SecondWindCharged = true;
        var wounds = 0;
        field.Hero.Events.Wounded += _ => wounds++;
        Slay(field.Hero);
        Assert.Equal((1, 0), (field.Hero.Health!.CurrentHealth, wounds));
        field.Pass(2);
        field.Hero.Health.SetCurrentAndMaxHealth(100, 100);
        field.Hero.Targetable!.Receiver.ApplyDamage(new(10, canEvade: false));
        Assert.Equal(1, wounds);
    }

    /// <summary>The next tick of the fire under his feet killed him half a second later.</summary>
    [Fact]
    public void A_hero_saved_from_death_can_still_leave_the_fire_in_which_he_stands()
    {
        using Field field = new();
        var health = field.Hero.Health!;
        field.Hero.Stats.HasSecondWind = field.Hero.Stats.SecondWindCharged = true;
        health.SetCurrentAndMaxHealth(10, 100);
        FireWard.Pool(field.Home, 3, damagePerTick: 8, lifetime: 20);
        field.Await(() => !field.Hero.Stats.SecondWindCharged);
        field.Pass(1);
        field.Hero.Transform.Position = field.Home + new Vector3(10, 0, 0);
        field.Pass(6);
        Assert.False(health.IsDead);
        field.Hero.Transform.Position = field.Home;
        field.Await(() => health.IsDead);
    }

    /// <summary>Skills that react to a wound heal the hero before all listeners have been told of it.</summary>
    [Fact]
    public void Every_wound_is_told_in_full_also_after_one_that_was_given_back()
    {
        using Field field = new();
        field.Hero.Add<PapakhaSkill>();
        field.Pass(10.2f);
        List<float> wounds = [];
        field.Hero.Events.Wounded += wounds.Add;
        foreach (var blow in (float[])[40, 30]) field.Hero.Targetable!.Receiver.ApplyDamage(new(blow, canEvade: false));
        Assert.Equal([40, 30], wounds);
        Assert.Equal(70, field.Hero.Health!.CurrentHealth);
    }

    /// <summary>The hero's arrow, or the blow that ends the wave, may take effect after he has fallen.</summary>
    [Theory]
    [InlineData("his arrow drinks blood")]
    [InlineData("his arrow settles a debt")]
    [InlineData("a father is named")]
    [InlineData("he is given a thick coat")]
    public void Nothing_that_only_heals_raises_a_fallen_hero(string how)
    {
        using Field field = new(HeroClass.Bowman);
        var hero = field.Hero;
        hero.Stats.LifestealFraction = how == "his arrow drinks blood" ? 1 : 0;
        if (how == "his arrow settles a debt") hero.Add<BloodDebtSkill>();
        if (how == "a father is named") hero.Add<SevenFathersSkill>();
        var victim = field.Dummy(new(0, 0, 8), 1).Health!;
        field.Buttons.Press(new() { LightAttack = true });
        field.Await(static () => Find.First<Arrow>() != null);
        Slay(hero);
        field.Await(() => victim.IsDead);
        if (how == "a father is named") HeroEvents.BroadcastWaveCleared();
        if (how == "he is given a thick coat") RewardChoice.From(BoonCatalog.ById("aurochs_hide")!).Grant(hero);
        field.Pass(.1f);
        Assert.True(hero.IsDead);
    }

    /// <summary>His partners must find him, and a dead hero can't call out that his skills are ready.</summary>
    [Fact]
    public void A_fallen_hero_is_seen_and_silent()
    {
        using Field field = new(HeroClass.Abrek);
        field.Dummy(new(0, 0, 5), 1e6f);
        foreach (var id in (string[])["yakh", "papakha", "tower_vow", "falcon", "back_to_stone", "burka_felt"])
            RewardChoice.From(BoonCatalog.ById(id)!).Grant(field.Hero);
        new SceneObject("Wall") { Transform = { Position = field.Home + new Vector3(0, 1, -1.3f) } }.Add<BoxCollider>().Size = new(4, 2, .5f);
        field.Buttons.Guard(down: true);
        field.Pass(.1f);
        Assert.True(field.Hero.IsConcealed);
        Slay(field.Hero);
        Assert.False(field.Hero.IsConcealed);
        field.Pass(.1f);
        Assert.DoesNotContain(Find.All<PopupText>(), static call => call.Owner.Active && call.Text == "FELT TURNS IT");
        field.Pass(1.4f);
        HashSet<string> calls = [];
        field.Until(() =>
        {
            calls.UnionWith(Find.All<PopupText>().Where(static call => call.Owner.Active).Select(static call => call.Text));
            return false;
        }, 11);
        Assert.Empty(calls);
    }

    [Fact]
    public void A_kinsman_isnt_raised_for_a_dead_hero()
    {
        using Field field = new();
        field.Hero.Add<KunakBondSkill>();
        var kinsman = FighterTemplates.Kinsman.Spawn(field.Home + new Vector3(2, 0, 0), Quaternion.Identity).Get<AllyFollower>()!;
        field.Pass(.1f);
        kinsman.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e5f, canEvade: false));
        Slay(field.Hero);
        Assert.True(kinsman.IsDowned);
    }

    /// <summary>
    /// The fire or wound that brought the hero down goes on, and so does the one that a deadly blow leaves behind. Evasion doesn't help
    /// against them.
    /// </summary>
    [Theory]
    [InlineData("fire", false)]
    [InlineData("a bleeding wound", false)]
    [InlineData("fire", true)]
    [InlineData("a bleeding wound", true)]
    public void A_hero_saved_from_death_survives_the_fire_or_wound_that_felled_him(string killer, bool afterBlow)
    {
        using Field field = new();
        var hero = field.Hero;
        hero.Stats.HasSecondWind = hero.Stats.SecondWindCharged = true;
        if (afterBlow) Slay(hero);
        if (killer == "fire") Burning.Ignite(hero.Targetable!, 60, 8);
        else BleedEffect.Apply(hero.Targetable, 60, 8);
        field.Pass(8);
        Assert.Equal(1, hero.Health!.CurrentHealth);
    }

    /// <summary>They hung in the air for the rest of the run.</summary>
    [Theory]
    [InlineData("falcon", "Lachin")]
    [InlineData("kinzhal_throw", "Kinzhal")]
    public void Nothing_stays_in_the_air_when_a_hero_leaves_the_party(string boon, string thing)
    {
        using Field field = new();
        field.Dummy(new(0, 0, 8), 1e6f);
        RewardChoice.From(BoonCatalog.ById(boon)!).Grant(field.Hero);
        field.Buttons.UseAbility();
        field.Await(() => Find.Named(thing) != null);
        field.Hero.Owner.Destroy();
        field.Pass(.1f);
        Assert.Null(Find.Named(thing));
    }

    private static void Use<T>(Field field)
        where T : ActiveAbility, new()
    {
        field.Hero.Add<T>();
        field.Buttons.UseAbility();
    }

    private static void Slay(PlayerController hero) => hero.Targetable!.Receiver.ApplyDamage(new(1e5f, canEvade: false));
}
