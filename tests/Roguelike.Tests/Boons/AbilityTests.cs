using System.Numerics;
using Engine;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Boons;

/// <summary>What abilities do to the fighters around a hero, who uses them by their button.</summary>
public sealed class AbilityTests : IDisposable
{
    private readonly Field field = new();

    public AbilityTests() => field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);

    public void Dispose() => field.Dispose();

    [Fact]
    public void A_thrown_dagger_finds_the_giant_behind_his_thralls_and_leaves_him_bleeding()
    {
        var thrall = field.Dummy(new(0, 0, 4), 1000);
        var giant = field.Giant(new(3, 0, 12));
        giant.Enabled = false;
        Use("kinzhal_throw", .5f);
        var wounded = giant.Health!.CurrentHealth;
        Assert.True(wounded < 4900);
        field.Pass(5);
        // The wound costs him some of the same health once more.
        Assert.InRange((wounded - giant.Health.CurrentHealth) / (5000 - wounded), .2f, .6f);
        Assert.Equal(1000, thrall.Health!.CurrentHealth);
    }

    [Fact]
    public void A_thrown_dagger_cuts_a_giant_deeper_than_a_thrall()
    {
        var thrall = field.Dummy(new(0, 0, 4), 1000);
        Use("kinzhal_throw", .3f);
        var giant = field.Giant(new(3, 0, 12));
        giant.Enabled = false;
        giant.Health!.SetCurrentAndMaxHealth(1000, 1000);
        field.Hero.Run(field.Hero.Get<KinzhalThrowAbility>()!.Execute());
        var cut = 1000 - thrall.Health!.CurrentHealth;
        field.Pass(.3f);
        Assert.InRange((1000 - giant.Health.CurrentHealth) / cut, 1.6f, 3);
    }

    /// <summary>Of the foes in front of the hero, each gets one arrow at most.</summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(9, 5)]
    public void A_scattered_shot_hits_as_many_foes_as_it_has_arrows(int foes, int hit)
    {
        field.Hero.SetClass(HeroClass.Bowman);
        field.Hero.Stats.CritChance = 0;
        var thralls = Row(foes, z: 9);
        var behind = field.Dummy(new(0, 0, -40), 1000);
        Use("scatter_shot", 2);
        float[] lost = [.. thralls.Select(static thrall => 1000 - thrall.Health!.CurrentHealth).Where(static loss => loss > 0)];
        Assert.Equal((hit, 1, 1000), (lost.Length, lost.Distinct().Count(), behind.Health!.CurrentHealth));
    }

    [Fact]
    public void Thralls_stop_fighting_around_a_mothers_scarf_and_giants_do_not()
    {
        var (near, far) = (Fighting(new(0, 0, 2)), field.Dummy(new(0, 0, 14), 100));
        var giant = field.Giant(new(2.5f, 0, 1));
        field.Until(() => near.IsWindingUp);
        Use("kortali", .5f);
        Assert.True(near.IsPacified && !near.IsWindingUp && !far.IsPacified);
        Assert.InRange(field.Until(() => near.IsWindingUp, 6), 1.5f, 4);
        Assert.True(float.IsFinite(field.Until(() => giant.IsWindingUp, 4)));
    }

    [Fact]
    public void Thralls_who_have_changed_sides_fight_on_around_a_mothers_scarf()
    {
        var (friend, foe) = (field.Dummy(new(1, 0, 2), 100), field.Dummy(new(-1, 0, 2), 100));
        friend.ChangeSides(field.Hero.Targetable!.Team);
        Use("kortali", .5f);
        Assert.Equal((false, true), (friend.IsPacified, foe.IsPacified));
    }

    /// <summary>If the foe stood on the hero's right, the stones struck each other and burst beside him.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-90)]
    public void All_stones_of_a_war_band_fly_wherever_the_hero_looks(float yaw)
    {
        field.Hero.LockedTarget = field.Dummy(new(0, 0, 12), 1e6f).Self;
        field.Hero.FaceYaw(yaw);
        List<string> log = [];
        Log.Written += Listen;
        Use("stone_volley", 4);
        Log.Written -= Listen;
        Assert.Equal(8, log.Count);
        Assert.DoesNotContain(log, static line => line.Contains("UlmarRock"));

        void Listen(LogLine line)
        {
            if (line.Message.Contains("rock hit")) log.Add(line.Message);
        }
    }

    [Fact]
    public void A_war_bands_stones_hurt_the_foe_whom_they_are_thrown_at_and_those_around_him()
    {
        ThrallWarrior[] hit = [field.Dummy(new(0, 0, 10), 1000), field.Dummy(new(1.8f, 0, 10), 1000)];
        var far = field.Dummy(new(0, 0, 20), 1000);
        Use("stone_volley", 3);
        Assert.All(hit, static thrall => Assert.True(thrall.Health!.CurrentHealth < 990));
        Assert.Equal(1000, far.Health!.CurrentHealth);
        Assert.Equal(1e5f, field.Hero.Health!.CurrentHealth);
    }

    /// <summary>Left alone, kinsmen fight whoever is nearest.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Kinsmen_leave_the_nearest_foe_for_the_one_whom_they_are_sent_against(bool sent)
    {
        var kinsman = FighterTemplates.Kinsman.Spawn(field.Home + new Vector3(2, 0, -2), Quaternion.Identity).Get<AllyFollower>()!;
        kinsman.Initialize(field.Hero, new(2, 0, -2), 40);
        // The farther one stands first in the scene.
        var farthest = field.Dummy(new(4, 0, 15), 1e5f);
        var (behind, ahead) = (field.Dummy(new(2, 0, -5), 1e5f), field.Dummy(new(-1, 0, 10), 1e5f));
        field.Pass(.5f);
        if (sent) Use("kin_charge", 0);
        field.Pass(4);
        Assert.Equal(sent, ahead.Health!.CurrentHealth < 1e5f);
        Assert.Equal(sent, Ground.Distance(kinsman.Transform.Position, ahead.Transform.Position) < 4);
        Assert.True(sent || behind.Health!.CurrentHealth < 1e5f);
        Assert.Equal(1e5f, farthest.Health!.CurrentHealth);
    }

    [Fact]
    public void A_wall_of_field_stones_stops_foes_but_not_the_hero_and_disappears()
    {
        var thrall = Fighting(new(0, 0, 8));
        Use("field_stones", .5f);
        var wall = Find.Named("FieldStones")!;
        var nearest = float.PositiveInfinity;
        field.Until(() =>
        {
            // He would find his way around it.
            thrall.Transform.Position = thrall.Transform.Position with { X = field.Home.X };
            nearest = MathF.Min(nearest, thrall.Transform.Position.Z);
            return false;
        }, 4);
        Assert.InRange(nearest, wall.Transform.Position.Z, field.Home.Z + 5);
        field.Buttons.Move(Vector2.UnitY);
        thrall.Owner.Destroy();
        field.Until(() => field.Hero.Transform.Position.Z > wall.Transform.Position.Z + 1, 3);
        Assert.True(field.Hero.Transform.Position.Z > field.Home.Z + 2);
        Assert.InRange(field.Until(() => wall == null, 20), 5, 13);
    }

    /// <summary>The others watch until the hero breaks his word or wins.</summary>
    [Theory]
    [InlineData("wait", 8)]
    [InlineData("strike a watcher", 0)]
    [InlineData("win", 0)]
    public void Thralls_stand_back_from_a_duel(string way, float seconds)
    {
        var giant = field.Giant(new(0, 0, 4));
        giant.Enabled = false;
        ThrallWarrior[] watchers = [Fighting(new(3, 0, 2)), Fighting(new(-3, 0, 2))];
        Use("turpal_challenge", 2);
        Assert.All(watchers, watcher => Assert.True(
            watcher.IsPacified && Ground.Distance(watcher.Transform.Position, field.Hero.Transform.Position) > 5));
        if (way == "win") giant.Self!.Receiver.ForceKillAdministrative();
        if (way == "strike a watcher") HeroEvents.For(field.Hero.Owner).RaiseHitLanded(watchers[0].Self!, 1, crit: false);
        Assert.Equal(MathF.Max(seconds - 2, 0), field.Until(() => watchers.All(static watcher => !watcher.IsPacified)), .1f);
    }

    /// <summary>The oath protects only where it was sworn.</summary>
    [Fact]
    public void An_oath_to_hold_the_ground_counts_again_when_the_hero_returns()
    {
        var striker = field.Dummy(new(0, 0, 30), 100).Self!;
        var usual = Wound();
        Use("hearth_chain", .5f);
        Assert.True(Wound() < .8f * usual);
        field.Hero.Transform.Position = field.Home - 9 * Vector3.UnitZ;
        field.Pass(.1f);
        Assert.Equal(usual, Wound(), .01f);
        field.Hero.Transform.Position = field.Home;
        field.Pass(.1f);
        Assert.True(Wound() < .8f * usual);
        field.Pass(9);
        Assert.Equal(usual, Wound(), .01f);

        float Wound()
        {
            var before = field.Hero.Health!.CurrentHealth;
            MeleeStrike.Land(striker, field.Hero.Targetable!, striker.Position, -Vector3.UnitZ, new(1000));
            field.Pass(1);
            return before - field.Hero.Health.CurrentHealth;
        }
    }

    [Fact]
    public void Changing_blades_turns_the_advantage_from_giants_to_men()
    {
        var thrall = field.Dummy(new(0, 0, 1.8f), 1e5f);
        RewardChoice.From(BoonCatalog.ById("two_blades")!).Grant(field.Hero);
        var before = Blow();
        PressFirst();
        field.Pass(1);
        Assert.True(Blow() > 1.3f * before);

        float Blow()
        {
            var health = thrall.Health!.CurrentHealth;
            field.Buttons.Press(new() { LightAttack = true });
            // Long enough for the next blow to be a first one again.
            field.Pass(2);
            return health - thrall.Health.CurrentHealth;
        }
    }

    private ThrallWarrior[] Row(int count, float z) =>
        [.. Enumerable.Range(0, count).Select(i => field.Dummy(new(1.2f * (i - count / 2), 0, z), 1000))];

    private ThrallWarrior Fighting(Vector3 at)
    {
        var thrall = field.Dummy(at, 1e5f);
        thrall.Enabled = true;
        return thrall;
    }

    private void Use(string id, float seconds)
    {
        RewardChoice.From(BoonCatalog.ById(id)!).Grant(field.Hero);
        PressFirst();
        field.Pass(MathF.Max(seconds, 1 / 60f));
    }

    private void PressFirst()
    {
        PlayerCommands first = default;
        first.PressAbility(0);
        field.Buttons.Press(first);
    }

    [Fact]
    public void Three_daggers_fly_at_three_foes()
    {
        var thralls = Row(5, z: 8);
        RewardChoice.From(BoonCatalog.ById("kinzhal_throw")!).Grant(field.Hero);
        Use("sheath_of_three", .5f);
        Assert.Equal(3, thralls.Count(static thrall => thrall.Health!.CurrentHealth < 1000));
    }

    /// <summary>Foes who crowd it bring it down on themselves before its time.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void A_loose_wall_falls_on_the_foes_who_crowd_it(int crowd, bool falls)
    {
        RewardChoice.From(BoonCatalog.ById("field_stones")!).Grant(field.Hero);
        var thralls = Enumerable.Range(0, crowd).Select(i => field.Dummy(new(i, 0, 3.2f), 1000)).ToArray();
        Use("stones_come_down", 1);
        Assert.NotNull(Find.Named("FieldStones"));
        field.Pass(2);
        Assert.Equal(falls, Find.Named("FieldStones") == null);
        Assert.All(thralls, thrall => Assert.Equal(falls, thrall.Health!.CurrentHealth < 1000));
    }
}
