using System.Numerics;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Tables;
using Battlefield.Scenes;
using Content.Armies;
using Content.Armies.Effects;
using Content.Strongholds.Fire;
using Content.Strongholds.Marks;
using Domain.Combat.Projectiles;
using Domain.Match.DayNight;
using Engine;
using Engine.Graphics;
using SharedKernel.Identifiers;
using SharedKernel.Teams;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Forces;

public sealed class ShotTests
{
    private readonly Field field = new();

    [Fact]
    public void A_shot_rises_by_its_share_of_the_way_and_hits_where_it_was_aimed()
    {
        var foe = Field.Dummy(new(40, 0, 0));
        var shot = new SceneObject("Shot").Add<Projectile>();
        shot.Initialize(30, foe.Target.Receiver, ProjectileSource.Tower);
        var (highest, seconds) = (0f, 0f);
        while (shot != null)
        {
            Game.Step();
            seconds += Field.Frame;
            if (shot != null) highest = MathF.Max(highest, shot.Transform.Position.Y);
        }
        Assert.Equal(8, highest, .1f);
        Assert.InRange(seconds, .72f, .82f);
        Assert.Equal(70, foe.Health.CurrentHealth);
    }

    [Fact]
    public void A_blast_hurts_every_enemy_around_it_once_and_no_friend()
    {
        Fighter[] near = [Field.Dummy(new(20, 0, 0)), Field.Dummy(new(21, 0, 0)), Field.Dummy(new(20, 0, 1.5f))];
        var friend = Field.Dummy(new(19, 0, 0), team: CombatTeam.Team1);
        var shot = new SceneObject("Shell").Add<Projectile>();
        shot.Flight = ProjectileFlightProfile.Variant;
        shot.Initialize(30, near[0].Target.Receiver, ProjectileSource.Tower);
        Field.Run(1);
        Assert.Equal([70, 70, 70], near.Select(foe => foe.Health.CurrentHealth));
        Assert.Equal(100, friend.Health.CurrentHealth);
    }

    [Fact]
    public void The_shells_of_a_strike_land_however_high_they_begin()
    {
        var foe = Field.Dummy(new(10, 0, 10));
        var shell = new Template("Shell", static made => made.Add<Projectile>().Flight = ProjectileFlightProfile.Cannonball);
        var strikes = new SceneObject("Strikes").Add<ArtilleryStrikeExecutionComponent>();
        strikes.Configure(new("Strike", made => made.Add<ArtilleryStrikeEffectComponent>().ProjectileTemplate = shell));
        strikes.Execute(new(
            PlayerId.Parse("player"), CatalogId.Parse("strike"), new(10, 0, 10), 0,
            [new(0, 0, new(10, 0, 10), new(10, 260, 10), 40), new(1, 1, new(10, 0, 10), new(10, 260, 10), 40)], 3));
        Field.Run(9);
        Assert.Equal(60, foe.Health.CurrentHealth);
        Field.Run(1);
        Assert.Equal(20, foe.Health.CurrentHealth);
        Assert.Null(Find.Named("Strike(Clone)"));
    }

    [Fact]
    public void The_shells_of_a_strike_burst_on_the_slope_and_not_within_it()
    {
        field.Arena.Crowd.Settle(new(new(-50, -50), new(100, 100), static (x, _) => .2f * x));
        var burst = 0.0;
        var shell = new Template("Shell", made =>
        {
            var shot = made.Add<Projectile>();
            shot.Flight = ProjectileFlightProfile.Cannonball;
            shot.ImpactOccurred += at => burst = at.Y;
        });
        var strike = new SceneObject("Strike").Add<ArtilleryStrikeEffectComponent>();
        strike.ProjectileTemplate = shell;
        strike.Play(
            new(PlayerId.Parse("player"), CatalogId.Parse("strike"), new(10, 2, 0), 12, [new(0, 0, new(20, 2, 0), new(20, 62, 0), 40)], 3),
            TeamId.Team1);
        Field.Run(3);
        Assert.Equal(4, burst, .1);
    }

    /// <summary>
    /// If this fails, a crater floats where the shell struck a man, and fighters who stand there disappear in it up to their necks. Or the
    /// clods of a shell that hit a tower hang in the air beside it.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 0, 1)]
    [InlineData(7, 7, 0)]
    public void A_shell_leaves_its_crater_on_the_ground_and_none_on_a_wall(float struck, float burst, int craters)
    {
        var shell = new SceneObject("Shell").Add<Projectile>();
        shell.Add<ShellFigure>();
        shell.InitializeGroundImpact(30, new(20, struck, 0), TeamId.Enemy);
        Field.Run(1);
        Assert.Equal(burst, Find.First<ShellStrike>()!.Transform.Position.Y, .01f);
        Assert.Equal(craters, Find.All<GroundMark>().Length);
        Assert.Equal(burst, Find.All<MeshRenderer>().Max(static shown => shown.Material!.Float("_Drop")), .01f);
    }

    [Fact]
    public void A_volley_goes_to_the_nearest_and_starts_over_when_there_are_fewer_than_arrows()
    {
        Fighter[] foes = [Field.Dummy(new(12, 0, 0)), Field.Dummy(new(8, 0, 0)), Field.Dummy(new(14, 0, 0)), Field.Dummy(new(20, 0, 0))];
        Field.Shooter(projectiles: 5);
        Field.Run(1.5f);
        Assert.Equal([80, 80, 90, 100], foes.Select(foe => foe.Health.CurrentHealth));
    }

    [Fact]
    public void A_target_out_of_range_delays_the_next_shot_by_a_whole_period()
    {
        var foe = Field.Dummy(new(20, 0, 0));
        Field.Shooter();
        Field.Run(.1f);
        foe.Walker.Enter(field.Arena.Crowd, new(10, 0, 0));
        Field.Run(1.8f);
        Assert.Equal(100, foe.Health.CurrentHealth);
        Field.Run(1.2f);
        Assert.Equal(90, foe.Health.CurrentHealth);
    }

    [Fact]
    public void Night_leaves_towers_most_of_their_reach_and_others_half()
    {
        var match = new SceneObject("Match").Add<ModifierRegionComponent>();
        var runtime = MatchDayNightRuntime.Install(match, null);
        Assert.Same(runtime, MatchDayNightRuntime.Install(match, null));
        runtime.BindReadModel(new Hour(100));
        Assert.Equal(15, SceneRangedRange.Apply(match, 15, fortified: true));
        runtime.BindReadModel(new Hour(200));
        Assert.Equal(13.5f, SceneRangedRange.Apply(match, 15, fortified: true), 1e-4f);
        Assert.Equal(7.5f, SceneRangedRange.Apply(match, 15, fortified: false));
    }

    /// <summary>If this fails, archers who storm a rival's tower or camp stand idle at its door all night.</summary>
    [Fact]
    public void An_archer_at_the_door_of_a_building_hurts_it_by_night_too()
    {
        MatchDayNightRuntime.Install(new SceneObject("Match").Add<ModifierRegionComponent>(), null).BindReadModel(new Hour(200));
        var camp = Field.Building(Vector3.Zero, radius: 5, team: CombatTeam.Team2);
        var door = new SceneObject("Door").Transform;
        door.Position = new(0, 0, -Battleground.CampMouthDistance);
        camp.SetApproachPoint(door);
        Field.Warrior(new(0, 0, -16), WarriorType.Archer, WarriorRow.All[(int)WarriorType.Archer].Stats, projectile: Field.Arrow);
        Field.Run(8);
        Assert.InRange(camp.Receiver.Health.Snapshot.Current, 0, 99);
    }

    /// <summary>If this fails, arrows vanish from the ground as soon as the last fighters have left it.</summary>
    [Fact]
    public void Arrows_stick_in_the_ground_where_nobody_fights_any_more()
    {
        var army = new SceneObject("Army").Add<ArmyView>();
        var arrow = new SceneObject("Arrow").Transform;
        arrow.Position = new(40, 0, 0);
        army.Track(arrow, MissileKind.Arrow);
        Field.Run(.1f);
        arrow.Owner.Destroy();
        Field.Run(3);
        Assert.True(Find.First<CombatEffects>()!.Bounds.Contains(new(40, 0, 0)));
    }

    [Fact]
    public void The_hours_pass_with_the_scene_and_stop_for_good_with_the_battle()
    {
        var runtime = MatchDayNightRuntime.Install(new SceneObject("Match").Add<ModifierRegionComponent>(), null);
        runtime.Cycle.Begin();
        Field.Run(1);
        Assert.Equal(1, (int)Math.Round(runtime.Cycle.Read().ElapsedSeconds));
        runtime.Cycle.Complete();
        Field.Run(1);
        Assert.Equal(1, (int)Math.Round(runtime.Cycle.Read().ElapsedSeconds));
    }

    private sealed class Hour(double seconds) : IDayNightReadModel
    {
        public DayNightSnapshot Read() => new(seconds);
    }
}
