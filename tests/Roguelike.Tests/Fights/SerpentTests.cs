using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;
using static Roguelike.Tests.Fights.Field;

namespace Roguelike.Tests.Fights;

/// <summary>Fights against the serpent.</summary>
public sealed class SerpentTests
{
    /// <summary>
    /// The coils counted as slim as a giant's limbs, so a hero beside them was hidden to the shoulders. When the serpent fell, its slayer
    /// saw through it, and when it lay there, it hid him.
    /// </summary>
    [Theory]
    [InlineData(3, 0, true)]
    [InlineData(5, 0, false)]
    [InlineData(3, .5f, false)]
    [InlineData(3, 3.5f, true)]
    public void The_serpents_coils_thin_out_before_the_hero_except_while_it_falls(float aside, float secondsDead, bool thins)
    {
        using Field field = new();
        new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>().Transform.Position = field.Home + new Vector3(0, 4.5f, -10.5f);
        ShaderGlobals.Set("_RLViewTarget", new Vector4(field.Home + Vector3.UnitY, 1));
        var serpent = FighterTemplates.Serpent.Spawn(field.Home + new Vector3(aside, 0, -1.8f), Quaternion.Identity);
        field.Pass(.5f);
        if (secondsDead > 0) SarmakBoss.ShowDeath(serpent.Get<SarmakMoves>()!);
        field.Pass(secondsDead);
        ValueBlock own = new();
        serpent.GetInChildren<SkinnedMeshRenderer>()!.Read(own);
        ShaderGlobals.Set("_RLViewTarget", Vector4.Zero);
        Assert.Equal(thins, own.Float("_Thinned") > .5f);
    }

    [Fact]
    public void The_serpent_takes_half_of_a_blow_but_three_times_on_its_bared_throat()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 9));
        SarmakBoss.Make(giant);
        var boss = giant.Get<SarmakBoss>()!;
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        Assert.Equal(.5f, Strike());
        Assert.Equal(.5f, BossAffinity.Thrown(giant.Self!));
        Vector3 throat = default;
        field.Await(() => SarmakBoss.BaredThroat(out throat), 60);
        Assert.Equal(3, Strike());
        Assert.Equal(.5f, BossAffinity.Thrown(giant.Self!));
        Assert.Equal(.5f, boss.MitigateFrom(throat + new Vector3(4.5f, 0, 0), null, new(10)));

        float Strike()
        {
            SarmakBoss.BaredThroat(out var at);
            return boss.MitigateFrom(at - Vector3.UnitY * 1.1f, null, new(10));
        }
    }

    /// <summary>A hero who got into the coil couldn't be seen there, and hardly burnt.</summary>
    [Theory, Each<HeroClass>]
    public void A_hero_can_strike_the_serpent_from_its_coil_but_not_enter_it(HeroClass heroClass)
    {
        using Field field = new(heroClass);
        var (giant, life) = Raise(field, FighterTemplates.Giant, new(0, 0, 11));
        giant.ApplyAffix(UlmarAffix.Warlord);
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        var hero = field.Hero;
        // A leap is as long as the way to the middle.
        hero.Add<MountainLeapAbility>();
        field.Buttons.UseAbility();
        field.Pass(1);
        Assert.InRange(Ground.Distance(hero.Transform.Position, giant.Transform.Position), 2.8f, 4);
        foreach (var (button, strikes) in new (PlayerCommands, bool)[]
            { (new() { Dodge = true }, false), (new() { LightAttack = true }, true), (new() { HeavyAttack = true }, true) })
        {
            var before = life.CurrentHealth;
            var toMiddle = Ground.Yaw(giant.Transform.Position - hero.Transform.Position);
            hero.FaceYaw(toMiddle);
            hero.SetCameraFacing(toMiddle);
            field.Buttons.Press(button);
            field.Buttons.Hold(button.HeavyAttack);
            field.Pass(1);
            field.Buttons.Hold(false);
            field.Pass(1);
            Assert.InRange(Ground.Distance(hero.Transform.Position, giant.Transform.Position), 2.8f, 4);
            Assert.Equal(strikes, life.CurrentHealth < before);
        }
    }

    /// <summary>He walked up to the coil and waited there, since he measured his reach to its middle.</summary>
    [Fact]
    public void A_thrall_who_has_changed_sides_strikes_the_serpent()
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Giant, new(0, 0, 11));
        giant.ApplyAffix(UlmarAffix.Warlord);
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        var thrall = field.Dummy(new(0, 0, 6), 100);
        thrall.Enabled = true;
        thrall.ChangeSides(field.Hero.Targetable!.Team);
        field.Await(() => life.CurrentHealth < 1000);
    }

    /// <summary>A player with a slow connection must see a bite early enough to roll, but the breath at the moment when it burns.</summary>
    [Theory]
    [InlineData("flame", false, 0, 1.1f)]
    [InlineData("flame", true, 0, .55f)]
    [InlineData("flame", false, .3f, 1.1f)]
    [InlineData("bite", false, 0, 1.03f)]
    [InlineData("bite", false, .3f, .73f)]
    public void Guests_see_the_serpents_strike_early_enough_to_react(string move, bool raging, float lag, float windup)
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        var moves = SarmakBoss.ReplaceGiant(giant.Owner).Get<SarmakMoves>()!;
        var struck = false;
        moves.Struck += (_, _, _) => struck = true;
        moves.Follow(new(move, raging, 140), lag);
        Assert.Equal(windup, field.Until(() => struck), .1f);
    }

    [Fact]
    public void The_serpent_bites_a_hero_who_stands_near()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 5));
        SarmakBoss.Make(giant);
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        var bites = false;
        Find.First<SarmakMoves>()!.Struck += (move, _, _) => bites |= move == "bite";
        field.Await(() =>
        {
            field.Hero.Transform.Position = field.Home;
            return bites;
        }, 30);
    }

    /// <summary>A player beside the coils saw neither the head, which drew back above his picture, nor a mark, and was bitten.</summary>
    [Fact]
    public void A_mark_follows_the_hero_while_the_serpent_draws_back_to_bite()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 6));
        SarmakBoss.Make(giant);
        field.Pass(.1f);
        giant.Get<SarmakBoss>()!.Enabled = false;
        var moves = Find.First<SarmakMoves>()!;
        moves.Run(moves.Play("bite"));
        field.Pass(.3f);
        field.Hero.Transform.Position = field.Home + Vector3.UnitX;
        field.Pass(.1f);
        Assert.InRange(Ground.Distance(Find.First<DangerMarkerPulse>()!.Transform.Position, field.Hero.Transform.Position), 0, .2f);
    }

    /// <summary>Its throat is the reward for a hero who steps aside in time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bite_bares_the_serpents_throat_only_if_it_misses_a_hero_nearby(bool misses)
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 6));
        SarmakBoss.Make(giant);
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        giant.Get<SarmakBoss>()!.Enabled = false;
        field.Pass(.5f);
        var moves = Find.First<SarmakMoves>()!;
        moves.Run(moves.Play("bite"));
        field.Pass(.95f);
        if (misses) field.Hero.Transform.Position = field.Home + new Vector3(3.5f, 0, .5f);
        field.Pass(.2f);
        Assert.Equal(misses, field.Hero.Health.CurrentHealth == 1e6f);
        Assert.Equal(misses, SarmakBoss.BaredThroat(out _));
    }

    [Fact]
    public void A_raging_serpents_breath_leaves_fire_before_it_and_none_behind()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 11));
        SarmakBoss.ReplaceGiant(giant.Owner).Get<SarmakMoves>()!.Follow(new("flame", Raging: true, 140), 0);
        field.Await(() => Burns(2, 7));
        Assert.False(Burns(11, 16));

        bool Burns(int from, int to) =>
            Enumerable.Range(from, to - from).Any(z => HazardPatch.Containing(field.Home + z * Vector3.UnitZ) != null);
    }

    [Theory]
    [InlineData("ring", 7)]
    [InlineData("volley", 13)]
    public void The_serpents_ring_of_fire_and_its_fireballs_burn_a_hero_who_stands_still(string move, float distance)
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, distance));
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        field.Pass(.5f);
        var moves = Find.First<SarmakMoves>()!;
        moves.Run(moves.Play(move));
        field.Await(() => Burning.PerSecondOn(field.Hero.Owner) > 0);
        Assert.True(field.Hero.Health.CurrentHealth < 1e6f);
    }

    /// <summary>It turned farther from one moment to the next than it is broad, and passed over heroes in between.</summary>
    [Fact]
    public void The_serpents_sweeping_fire_hurts_every_hero_while_it_is_over_him()
    {
        for (var degrees = -38; degrees <= 42; degrees += 16)
        {
            using Field field = new();
            var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 8));
            SarmakBoss.Make(giant);
            giant.Get<SarmakBoss>()!.Enabled = false;
            field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);
            field.Pass(.5f);
            var moves = Find.First<SarmakMoves>()!;
            // In its third phase it turns fastest.
            moves.SweepArc = 220;
            var fire = Vector3.UnitZ;
            moves.Struck += (_, _, direction) => fire = direction;
            moves.Run(moves.Play("sweep"));
            field.Pass(.9f);
            var neck = Ground.Flat(moves.Rig.NeckBasePosition);
            var bearing = Ground.Toward(Ground.Yaw(field.Home - neck) + degrees);
            field.Hero.Transform.Position = neck + 8 * bearing;
            List<float> hits = [];
            field.Hero.Events.Wounded += wound =>
            {
                // The ground that burns afterwards hurts less.
                if (wound > 20) hits.Add(Angles.Between(fire, bearing));
            };
            field.Pass(1.5f);
            Assert.NotEmpty(hits);
            Assert.All(hits, away => Assert.InRange(away, 0, SarmakMoves.SweepBreadth / 2 + 6));
        }
    }

    /// <summary>Its fire follows a hero until just before it reaches him.</summary>
    [Fact]
    public void The_lane_of_the_serpents_breath_stays_under_a_hero_who_walks()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 9));
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        field.Pass(.5f);
        var moves = Find.First<SarmakMoves>()!;
        moves.Run(moves.Play("flame"));
        field.Pass(.1f);
        field.Hero.Transform.Position += new Vector3(4, 0, 2);
        field.Pass(.1f);
        var under = Find.Named("DangerLane")!.Transform.PointToLocal(field.Hero.Transform.Position);
        Assert.InRange(under.X, -.5f, .5f);
        Assert.InRange(under.Y, -.5f, .5f);
    }

    [Fact]
    public void Hits_and_fire_are_shown_on_the_serpent_and_not_on_the_hidden_giant()
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        var body = SarmakBoss.ReplaceGiant(giant.Owner);
        var skin = body.GetInChildren<SkinnedMeshRenderer>()!;
        Burning.ShowOn(giant.Self!, 9);
        var flames = giant.Owner.GetAllInChildren<FlameCards>();
        Assert.NotEmpty(flames);
        Assert.All(flames, flame => Assert.NotNull(flame.Owner.GetInParents<SerpentRig>()));
        giant.Get<HitFlash>()!.StopShimmer();
        Assert.False(skin.HasValues);
        life.SetCurrentAndMaxHealth(900, 1000);
        field.Pass(.02f);
        Assert.True(skin.HasValues);
        giant.Owner.DestroyNow();
    }

    [Fact]
    public void A_bared_throat_shines_and_is_called_out_once()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        var moves = SarmakBoss.ReplaceGiant(giant.Owner).Get<SarmakMoves>()!;
        var shine = Find.Named("ThroatGlow")!.Get<MeshRenderer>()!;
        bool[] opens = [.. new[] { false, true, true, false, true }.Select(moves.SetThroatGlow)];
        Assert.Equal([false, true, false, false, true], opens);
        Assert.True(shine.Enabled);
        SarmakBoss.ShowDeath(moves);
        Assert.False(shine.Enabled);
    }

    /// <summary>The fire came out of the back of its head when a hero ran behind it in time.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(180)]
    [InlineData(-180)]
    public void The_serpent_looks_along_its_sweeping_fire_wherever_the_hero_runs(float turn)
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 12));
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        var moves = Find.First<SarmakMoves>()!;
        List<float> aside = [];
        moves.Struck += (_, root, direction) =>
        {
            var mouth = moves.Rig.MouthPosition;
            var fire = Ground.Flat(root + direction * SarmakMoves.SweepReach - mouth);
            aside.Add(MathF.Abs(Angles.Signed(Ground.Flat(mouth - moves.Rig.Throat!.Position), fire, Vector3.UnitY)));
        };
        Place(0);
        field.Pass(1);
        moves.Run(moves.Play("sweep"));
        for (var share = 0f; share < 1; share += .02f)
        {
            Place(share * turn);
            field.Pass(.02f);
        }
        field.Pass(1.5f);
        Assert.NotEmpty(aside);
        Assert.InRange(aside.Max(), 0, 40);

        void Place(float degrees) => field.Hero.Transform.Position =
            giant.Transform.Position + Vector3.Transform(-5 * Vector3.UnitZ, Rotations.About(Vector3.UnitY, degrees));
    }

    /// <summary>Its mouth hung over a hero who stood close to its neck, and the fire burned backwards from there.</summary>
    [Theory]
    [InlineData(3, 0)]
    [InlineData(3, 80)]
    [InlineData(4.5f, 0)]
    [InlineData(8, 0)]
    public void The_serpent_breathes_the_way_it_looks_however_near_the_hero_stands(float distance, float degrees)
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 12));
        SarmakBoss.Make(giant);
        giant.Get<SarmakBoss>()!.Enabled = false;
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        var moves = Find.First<SarmakMoves>()!;
        List<float> aside = [];
        moves.Struck += (_, _, end) =>
        {
            var mouth = moves.Rig.MouthPosition;
            aside.Add(MathF.Abs(Angles.Signed(Ground.Flat(mouth - moves.Rig.Throat!.Position), Ground.Flat(end - mouth), Vector3.UnitY)));
        };
        Hold(1.5f);
        moves.Run(moves.Play("flame"));
        Hold(2.8f);
        Assert.NotEmpty(aside);
        Assert.InRange(aside.Max(), 0, 15);

        void Hold(float seconds) => field.Until(() =>
        {
            field.Hero.Transform.Position =
                giant.Transform.Position + Vector3.Transform(-distance * Vector3.UnitZ, Rotations.About(Vector3.UnitY, degrees));
            return false;
        }, seconds);
    }

    [Fact]
    public void The_serpent_fights_dies_and_leaves_nothing_burning()
    {
        using Field field = new();
        var (giant, life) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        SarmakBoss.Make(giant);
        var boss = giant.Get<SarmakBoss>()!;
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        var moves = Find.First<SarmakMoves>()!;
        HashSet<string> awaited = ["flame", "sweep", "ring"], landed = [];
        moves.Struck += (move, _, _) => landed.Add(move);
        field.Pass(10);
        foreach (var (health, phase) in new[] { (700, 1), (600, 2), (300, 3) })
        {
            life.SetCurrentAndMaxHealth(health, 1000);
            Assert.Equal(phase, boss.Phase);
        }
        field.Await(() =>
        {
            // The serpent's bites throw the hero out of reach of its other attacks.
            field.Hero.Transform.Position = field.Home;
            return awaited.IsSubsetOf(landed);
        }, 300);
        Assert.Superset(awaited, landed);
        Assert.InRange(moves.Rig.NeckBasePosition.Y, 1, 2);
        giant.Self!.Receiver.ApplyDamage(new(1e6f));
        field.Pass(12);
        Assert.Empty(Find.All<SarmakMoves>());
        Assert.DoesNotContain(Find.All<Transform>(), static place => place.Name.StartsWith("Sarmak", StringComparison.Ordinal));
    }

    [Fact]
    public void A_serpent_that_is_taken_away_leaves_no_breath_in_the_air()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 7));
        SarmakBoss.Make(giant);
        var moves = Find.First<SarmakMoves>()!;
        moves.Run(moves.Play("flame"));
        field.Await(() => Find.Named("SarmakBreathLight") != null);
        moves.Owner.Destroy();
        field.Pass(.1f);
        Assert.Null(Find.Named("SarmakBreathLight"));
        Assert.Null(Find.Named("SarmakBreath"));
    }

    [Fact]
    public void The_serpent_stands_out_of_reach_and_stoops_to_breathe()
    {
        using Field field = new();
        var (giant, _) = Raise(field, FighterTemplates.Giant, new(0, 0, 4.2f));
        SarmakBoss.Make(giant);
        var moves = Find.First<SarmakMoves>()!;
        var breast = field.Hero.Transform.Position + Vector3.UnitY * 1.1f;
        field.Pass(1);
        Assert.True(moves.Rig.Throat!.Position.Y > 5);
        moves.Run(moves.Play("flame"));
        field.Pass(.8f);
        Assert.True(moves.ThroatBared);
        Assert.InRange(Vector3.Distance(breast, moves.Rig.Throat.Position), 0, 3.2f);
    }

    [Fact]
    public void A_neck_keeps_its_length_however_near_the_head_comes()
    {
        float[] shares = [0, .2f, .4f, .6f, .8f, 1];
        var joints = new Vector3[6];
        foreach (var away in (ReadOnlySpan<float>)[1, 3, 4.5f])
        {
            SerpentSpine.Lay(shares, joints, default, Vector3.UnitZ, new(0, away, 0), Vector3.UnitZ, 5);
            Assert.Equal(5, SerpentSpine.Length(joints), .02f);
        }
        SerpentSpine.Lay(shares, joints, default, Vector3.UnitZ, new(0, 9, 0), Vector3.UnitZ, 5);
        Assert.Equal(4.9f, joints[^1].Length(), .001f);
    }
}
