using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Maps;

/// <summary>The way through a gorge, from an arena that lies far from the middle of the world and faces another way.</summary>
public sealed class TravelTests
{
    private static readonly StandingArena Start = new(5, 2, new(1, 0), RouteNode.Battle, new(300, 0, -200), 70);

    [Fact]
    public void A_party_that_straggles_is_together_in_the_gorge_when_the_next_arena_lies_behind_it()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        arenas.BuildFromHost(Start);
        var standing = arenas.Standing!.Value;
        Assert.Equal((Start with { Yaw = standing.Yaw }, Start.Centre), (standing, arenas.Center));
        Assert.Equal(Start.Yaw, standing.Yaw, .01f);
        var old = arenas.ArenaRoot!;
        hero.CommandSource = null;
        foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.DestroyNow();
        var gate = arenas.OpenPassages([.. RouteMap.Exits(5, 1, 0).Select(static exit => exit.Kind)], 3)[^1];
        var next = gate.Target;
        ArenaMapDirector.MoveBody(hero, gate.Mouth + 9 * gate.Out, Rotations.Look(gate.Out));
        var ahead = Follower(gate.Mouth + 5 * gate.Out);
        Component[] late = [Follower(Start.Centre), Follower(Start.Centre + 3 * gate.Out), Follower(gate.Mouth - 12 * gate.Out)];
        var (stood, followed) = (hero.Transform.Position, ahead.Transform.Position);
        arenas.TravelThrough(gate, 3);
        Valley.Until(() => arenas.Taken == null);

        Assert.Equal(stood, hero.Transform.Position);
        Assert.Equal(0, Ground.Distance(followed, ahead.Transform.Position), .1f);
        Assert.All(late, one => Assert.True(gate.Holds(one.Transform.Position) && gate.Depth(one.Transform.Position) < gate.Depth(stood)));
        Assert.All(late, one => Assert.All(late, other => Assert.True(one == other || Distance(one, other) > 1)));
        // Nearer to him, they would appear in the middle of the picture.
        Assert.All(late, one => Assert.True(Distance(one, hero) > 5));

        // The way in continues the gorge, and ends in an arena in which everything has its place.
        Assert.Equal(0, Vector3.Distance(gate.Mouth + 2 * PassageLayout.Length * gate.Out, arenas.EntranceWorld), .1f);
        Assert.True(Vector3.Dot(arenas.Center - arenas.EntranceWorld, gate.Out) > 20);
        Assert.Equal((next, 3), (arenas.Standing!.Value.Node, arenas.Standing.Value.Wave));
        Assert.True(arenas.IsOutsidePlayfield(Start.Centre));
        Assert.False(arenas.IsOutsidePlayfield(arenas.HoardWorld));
        Assert.NotEmpty(arenas.ActiveRegions());
        foreach (var region in arenas.ActiveRegions())
        {
            Assert.True(arenas.TryGetRegionSpawn(region, out var spot));
            Assert.False(arenas.IsOutsidePlayfield(spot));
        }

        Valley.Until(() => old == null);

        // The wave begins once nobody is left in the gorge.
        Assert.False(arenas.PartyArrived());
        var inside = arenas.WayIn(stood)!.Value;
        Assert.False(arenas.IsOutsidePlayfield(inside));
        ArenaMapDirector.MoveBody(hero, inside, hero.Transform.Rotation);
        Assert.True(arenas.PartyArrived());
        Assert.Null(arenas.WayIn(inside));

        static float Distance(Component one, Component other) => Ground.Distance(one.Transform.Position, other.Transform.Position);
    }

    /// <summary>In a shared run, whoever followed the first hero through a gate stood in the middle of its rocks for two seconds.</summary>
    [Fact]
    public void A_gate_caves_in_only_once_no_hero_stands_in_it()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        arenas.BuildFromHost(Start);
        hero.CommandSource = null;
        var gate = arenas.OpenPassages([.. RouteMap.Exits(5, 1, 0).Select(static exit => exit.Kind)], 3)[^1];
        ArenaMapDirector.MoveBody(hero, gate.Mouth, Rotations.Look(gate.Out));
        Camera.Main!.Owner.Get<ThirdPersonCamera>()!.Enabled = false;
        Camera.Main.Transform.Position = gate.Mouth - 9 * gate.Out;
        var stones = gate.Owner.GetAllInChildren<Collider>().Length;
        arenas.TravelThrough(gate, 3);
        Valley.Pass(20);
        Assert.Equal(stones, gate.Owner.GetAllInChildren<Collider>().Length);
        ArenaMapDirector.MoveBody(hero, gate.Mouth + 5 * gate.Out, Rotations.Look(gate.Out));
        Valley.Pass(2);
        Assert.True(gate.Owner.GetAllInChildren<Collider>().Length > stones);
    }

    /// <summary>
    /// A guest whose machine has stood still learns of both at once. For the rest of the run, he once saw the party far beside its arenas.
    /// </summary>
    [Fact]
    public void A_place_whose_ways_open_while_a_guest_is_on_his_way_there_is_reached_first()
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        arenas.BuildFromHost(Start);
        var gate = Open();
        RouteTrail.MoveTo(gate.Target.Tier, gate.Target.Index);
        arenas.FollowThrough(gate.Target, gate.Node, 3);
        var next = Open();
        Assert.Equal(gate.Target, arenas.Standing!.Value.Node);
        Assert.Equal((true, gate.Target.Tier + 1), (next.IsOpen, next.Target.Tier));
        Assert.Equal(0, Vector3.Distance(gate.Mouth + 2 * PassageLayout.Length * gate.Out, arenas.EntranceWorld), .1f);
        // The mist over the place that he has reached no longer lifts. It would take that beyond the new gates along.
        Valley.Pass(240);
        Assert.True(ArenaVeil.Whole);

        ExitGate Open()
        {
            var (tier, index) = RouteTrail.Current;
            return arenas.OpenPassages([.. RouteMap.Exits(5, tier, index).Select(static exit => exit.Kind)], 3)[^1];
        }
    }

    /// <summary>
    /// On an upright phone, whose camera stands further back, the hero vanished for a second on every way to the next arena. On a wide
    /// screen one always sees equally far into the mist, or it would stir whenever the camera moves back.
    /// </summary>
    [Fact]
    public void Mist_begins_behind_the_hero_who_walks_into_it()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var view = Find.First<ThirdPersonCamera>()!;
        ArenaVeil.Cover(0, Valley.Run.Hero!.Transform.Position, 20);
        var usual = SightAt(1920, 1080);
        view.SetBossFraming(true);
        Assert.Equal(usual, SightAt(1920, 1080));
        view.SetBossFraming(false);
        Assert.InRange(SightAt(1080, 2340), view.WantedDistance - .1f, view.WantedDistance + .1f);
        Assert.True(view.WantedDistance > usual + 2);

        static float SightAt(int width, int height)
        {
            Screen.Resize(width, height);
            Valley.Pass(120);
            return ShaderGlobals.Vector("_RLVeilBank").Z;
        }
    }

    /// <summary>In the middle of a gorge, other peaks once stood ahead from one picture to the next.</summary>
    [Fact]
    public void Mountains_dont_turn_with_the_next_arena()
    {
        using Valley valley = new();
        var mountains = Find.Named("Horizon")!.Transform;
        var before = mountains.Rotation;
        Find.First<ArenaMapDirector>()!.BuildFromHost(Start);
        Assert.Equal((before, Start.Centre), (mountains.Rotation, mountains.Position));
    }

    [Fact]
    public void An_arena_is_left_only_through_its_passages()
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        arenas.BuildFromHost(Start);
        arenas.OpenPassages([.. RouteMap.Exits(5, 1, 0).Select(static exit => exit.Kind)], 3);
        Valley.Pass(2);
        var ways = 0;
        for (var degrees = 0; degrees < 360; degrees += 2)
        {
            var outward = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, degrees));
            var beyond = Start.Centre + 29 * outward;
            var isWay = ArenaPassage.All.Any(passage => passage.InCorridor(beyond, 1));
            // The corners of the rocks beside a passage are nobody's way.
            if (!isWay && ArenaPassage.All.Any(passage => passage.InCorridor(beyond, 4))) continue;
            if (isWay) ways++;
            Assert.Equal(!isWay, Cast.Ray(beyond - 5 * outward + Vector3.UnitY, outward, 5, out _, triggers: false));
        }
        Assert.True(ways >= ArenaPassage.All.Count);

        // Nothing may stand on the worn paths that lead there.
        var wayIn = ArenaPassage.All[0];
        foreach (var aside in new[] { -8, 0, 8 })
            Assert.Equal(aside == 0, GroundRoads.InTheWay(wayIn.Transform.PointToWorld(new(aside, 0, -1)), 0));
    }

    /// <summary>An unseen block, two metres before the rocks, once stopped heroes who ran to a gate along the palisade.</summary>
    [Fact]
    public void Only_its_sign_stands_before_a_passage()
    {
        using Valley valley = new();
        Find.First<ArenaMapDirector>()!.BuildFromHost(Start);
        foreach (var passage in ArenaPassage.All)
            foreach (var side in new[] { -1, 1 })
            {
                var sign = passage.Transform.Child("RoadSign");
                var isSigned = sign != null && sign.LocalPosition.X * side > 0;
                var before = passage.Transform.PointToWorld(new(3.5f * side, 1, -.7f));
                Assert.Equal(isSigned, Overlap.Sphere(before, .4f, triggers: false));
            }
    }

    /// <summary>Heroes who ran along the palisade went on into the ledges beside a passage, until rivals saw only their names.</summary>
    [Fact]
    public void A_hero_stops_where_the_rocks_beside_a_passage_begin()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        // This seed gives the place a single exit, so that no other gate stands in the way.
        arenas.BuildFromHost(Start with { Seed = 3 });
        hero.CommandSource = null;
        var body = hero.Get<CharacterBody>()!;
        foreach (var passage in ArenaPassage.All)
            foreach (var side in new[] { -1, 1 })
            {
                var rocks = passage.Owner.GetAllInChildren<MeshRenderer>().Where(shown => shown.Material == arenas.PassageKit.Stone)
                    .SelectMany(static shown => shown.Mesh!.Positions.Select(shown.Transform.PointToWorld)).Select(passage.Transform.PointToLocal)
                    .Where(static corner => corner is { Y: > .4f and < 1.5f, Z: > 0 and < 1.6f }).Max(corner => side * corner.X);
                ArenaMapDirector.MoveBody(hero, passage.Transform.PointToWorld(new(7.5f * side, 0, .8f)), Quaternion.Identity);
                for (var step = 0; step < 50; step++) body.Move(Vector3.Transform(new(-.1f * side, 0, 0), passage.Transform.Rotation));
                Assert.Equal(rocks, side * passage.Transform.PointToLocal(hero.Transform.Position).X - body.Radius, .3f);
            }
    }

    /// <summary>In the glade heroes ran into nothing beside a gate: a tree's crown was hidden for the path, but not its trunk.</summary>
    [Fact]
    public void Trees_that_are_hidden_for_a_path_stop_nobody()
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        // The first seed gives this place two exits, the other one.
        foreach (var (map, seed) in arenas.MapAssets.SelectMany(static map => new[] { (map.Name, 1), (map.Name, 3) }))
        {
            ArenaMapDirector.ForcedMapName = map;
            arenas.BuildFromHost(Start with { Seed = seed });
            ArenaMapDirector.ForcedMapName = null;
            Assert.DoesNotContain(Find.All<CapsuleCollider>(), static trunk => trunk.Enabled && trunk.Get<MeshRenderer>() is { Enabled: false });
        }
    }

    /// <summary>
    /// Foes stood behind the rocks beside a gorge while the player waited inside, or paced before it when he stood beside it, and his
    /// kinsmen walked against its wall.
    /// </summary>
    [Theory]
    [InlineData("thrall", true)]
    [InlineData("thrall", false)]
    [InlineData("giant", true)]
    [InlineData("kinsman", true)]
    [InlineData("kinsman", false)]
    public void Fighters_find_the_way_into_a_gorge_and_out_of_it(string who, bool enters)
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        arenas.BuildFromHost(Start);
        hero.CommandSource = null;
        hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        foreach (var follower in Find.All<AllyFollower>()) follower.Owner.DestroyNow();
        var wayIn = ArenaPassage.All[0];
        // Far from the rocks, right before them, beside them and between them, on both sides. Thralls fan out by chance, so several try.
        (float, float)[] places = [(-8, -3), (8, -3), (-4, -.7f), (4, -.7f), (-5.8f, -.4f), (5.8f, -.4f), (-2.2f, -.7f), (2.2f, -.7f)];
        foreach (var (aside, along) in Enumerable.Repeat(places, who == "thrall" ? 5 : 1).SelectMany(static all => all))
        {
            Vector3 inside = wayIn.Transform.PointToWorld(new(0, 0, 7)), outside = wayIn.Transform.PointToWorld(new(aside, 0, along));
            var (heroAt, walkerAt) = enters ? (inside, outside) : (outside, inside);
            ArenaMapDirector.MoveBody(hero, heroAt, Quaternion.Identity);
            var walker = (who switch
            {
                "thrall" => FighterTemplates.Thrall,
                "giant" => FighterTemplates.Giant,
                _ => FighterTemplates.Kinsman,
            }).Spawn(walkerAt, Quaternion.Identity);
            if (walker.Get<AllyFollower>() is { } kinsman) kinsman.Initialize(hero, default, 0);
            var frames = 0;
            while (Ground.Distance(walker.Transform.Position, heroAt) > 4 && frames++ < 600) Game.Step();
            Assert.InRange(frames, 1, 599);
            walker.DestroyNow();
        }
    }

    /// <summary>They waited in the arena while the player stood at the gate that had caved in behind him, where his arrows could fell them.</summary>
    [Fact]
    public void Foes_follow_a_hero_back_to_the_gate_through_which_he_came()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        arenas.BuildFromHost(Start);
        hero.CommandSource = null;
        hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.DestroyNow();
        var gate = arenas.OpenPassages([.. RouteMap.Exits(5, 1, 0).Select(static exit => exit.Kind)], 3)[^1];
        ArenaMapDirector.MoveBody(hero, gate.Mouth + 9 * gate.Out, Rotations.Look(gate.Out));
        arenas.TravelThrough(gate, 3);
        Valley.Until(() => arenas.Taken == null);

        ArenaMapDirector.MoveBody(hero, gate.Mouth + 3 * gate.Out, Rotations.Look(gate.Out));
        foreach (var template in new[] { FighterTemplates.Thrall, FighterTemplates.Giant })
        {
            var foe = template.Spawn(arenas.EntranceWorld + 4 * gate.Out, Quaternion.Identity);
            Valley.Until(() => Ground.Distance(foe.Transform.Position, hero.Transform.Position) < 5);
            Assert.Equal(0, arenas.PullStraysInside());
            foe.DestroyNow();
        }
        // From beside the mouth, the straight way of shooters led against its rocks.
        foreach (var template in new[] { FighterTemplates.Slinger, FighterTemplates.Giant })
        {
            var foe = template.Spawn(ArenaPassage.All[0].Transform.PointToWorld(new(8, 0, -3)), Quaternion.Identity).Get<Foe>()!;
            if (foe is UlmarGiant giant) giant.ApplyAffix(UlmarAffix.Hurler);
            Valley.Until(() => foe.IsAttacking);
            foe.Owner.DestroyNow();
        }
    }

    /// <summary>Their places beside him lay in the rocks then. They left the gorge for them, and ran against the rocks from outside.</summary>
    [Fact]
    public void Kinsmen_stay_with_a_hero_who_stands_at_the_wall_of_a_gorge()
    {
        using Valley valley = new();
        var hero = Valley.Run.Hero!;
        Find.First<ArenaMapDirector>()!.BuildFromHost(Start);
        hero.CommandSource = null;
        var wayIn = ArenaPassage.All[0];
        var kinsmen = Find.All<AllyFollower>();
        foreach (var side in (float[])[-1, 1])
        {
            ArenaMapDirector.MoveBody(hero, wayIn.Transform.PointToWorld(new(1.8f * side, 0, 6)), Rotations.Look(-wayIn.Out));
            foreach (var kinsman in kinsmen) ArenaMapDirector.MoveBody(kinsman, wayIn.Transform.PointToWorld(new(0, 0, 4)), Quaternion.Identity);
            Valley.Pass(240);
            Assert.All(kinsmen, kinsman => Assert.InRange(Ground.Distance(kinsman.Transform.Position, hero.Transform.Position), 0, 4));
        }
    }

    /// <summary>They ran to and fro for as long as he read its sign: their places beside him lay in the rocks or in the sign's foot.</summary>
    [Fact]
    public void Kinsmen_come_to_rest_beside_a_hero_who_stands_before_a_gate()
    {
        using Valley valley = new();
        var hero = Valley.Run.Hero!;
        Find.First<ArenaMapDirector>()!.BuildFromHost(Start);
        hero.CommandSource = null;
        var gate = ExitGate.Live[0];
        var kinsmen = Find.All<AllyFollower>();
        foreach (var aside in (float[])[-1.7f, 1.7f])
            foreach (var yaw in (float[])[0, 90, 180, 270])
            {
                var facing = Rotations.About(Vector3.UnitY, yaw) * gate.Transform.Rotation;
                ArenaMapDirector.MoveBody(hero, gate.Transform.PointToWorld(new(aside, 0, -1)), facing);
                hero.SetCameraFacing(facing.Euler().Y);
                foreach (var kinsman in kinsmen) ArenaMapDirector.MoveBody(kinsman, gate.Transform.PointToWorld(new(0, 0, -8)), facing);
                Valley.Pass(300);
                var places = kinsmen.Select(static kinsman => kinsman.Transform.Position).ToArray();
                for (var frame = 0; frame < 60; frame++)
                {
                    Game.Step();
                    Assert.All(kinsmen.Zip(places), static pair => Assert.InRange(Ground.Distance(pair.First.Transform.Position, pair.Second), 0, .2f));
                }
            }
    }

    /// <summary>Thralls fanned out again right after a stone, and so walked against it for ever.</summary>
    [Theory]
    [InlineData("arena_pillars", -22.3f, -9.6f)]
    [InlineData("arena_canyon", -24.4f, -11.8f)]
    public void A_thrall_reaches_a_hero_who_stands_behind_stones_at_the_palisade(string map, float x, float z)
    {
        using Valley valley = new();
        StandAlone(map, new(x, 0, z));
        for (var i = 0; i < 5; i++) AwaitBlow(FighterTemplates.Thrall, new(6 * i - 12, 0, 0));
    }

    /// <summary>The last few thralls go straight after a stone. Those who have gone over to the hero don't make them a crowd.</summary>
    [Fact]
    public void The_last_thrall_gets_past_stones_to_a_hero_with_freed_thralls()
    {
        using Valley valley = new();
        StandAlone("arena_embers", new(-8.3f, 0, 23.1f));
        // They stand so far away that the others don't fight them.
        for (var i = 0; i < 3; i++) Follower(Find.First<ArenaMapDirector>()!.FromArena(new(i, 0, -20)));
        // With these seeds a thrall would fan out far to one side.
        foreach (var seed in (int[])[8, 15, 16, 17, 21])
        {
            Chance.Seed(seed);
            AwaitBlow(FighterTemplates.Thrall, new(9, 0, 20 + seed % 5));
        }
    }

    /// <summary>
    /// Foes paced before these stones for ever, or were lifted away from them again and again. A way with a single bend leads around them.
    /// </summary>
    [Theory]
    [InlineData("giant", "arena_embers", -18.6f, 18.3f, -10, 21)]
    [InlineData("giant", "arena_henge", -18.6f, 18.3f, -6, 17)]
    [InlineData("thrall", "arena_grove", 26.8f, 3.9f, 22, -7)]
    public void Foes_get_around_stones_side_by_side(string who, string map, float x, float z, float fromX, float fromZ)
    {
        using Valley valley = new();
        StandAlone(map, new(x, 0, z));
        AwaitBlow(who == "giant" ? FighterTemplates.Giant : FighterTemplates.Thrall, new(fromX, 0, fromZ));
    }

    /// <summary>They walked against these stones until he came back for them.</summary>
    [Theory]
    [InlineData("arena_crescent", 5.3f, -9, -13, -8.2f)]
    [InlineData("arena_pillars", -5.1f, -18.8f, 6.5f, -12.3f)]
    public void A_kinsman_gets_around_stones_to_a_hero_who_has_gone_on(string map, float x, float z, float fromX, float fromZ)
    {
        using Valley valley = new();
        StandAlone(map, new(x, 0, z));
        var kinsman = FighterTemplates.Kinsman.Spawn(Find.First<ArenaMapDirector>()!.FromArena(new(fromX, 0, fromZ)), Quaternion.Identity);
        var hero = Valley.Run.Hero!;
        kinsman.Get<AllyFollower>()!.Initialize(hero, new(-2.2f, 0, -2.2f), 0);
        Valley.Until(() => Ground.Distance(kinsman.Transform.Position, hero.Transform.Position) < 4.5f);
    }

    /// <summary>Lets the hero stand still at a place of an arena, without kinsmen and with health enough for all blows.</summary>
    private static void StandAlone(string map, Vector3 place)
    {
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        ArenaMapDirector.ForcedMapName = map;
        arenas.BuildFromHost(Start);
        ArenaMapDirector.ForcedMapName = null;
        hero.CommandSource = null;
        hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.DestroyNow();
        ArenaMapDirector.MoveBody(hero, arenas.FromArena(place), Quaternion.Identity);
    }

    /// <summary>Sends a foe from a place of the arena, and waits until he has hurt the hero.</summary>
    private static void AwaitBlow(Template kind, Vector3 from)
    {
        var health = Valley.Run.Hero!.Health!;
        var unhurt = health.CurrentHealth;
        var foe = kind.Spawn(Find.First<ArenaMapDirector>()!.FromArena(from), Quaternion.Identity);
        Valley.Until(() => health.CurrentHealth < unhurt);
        foe.DestroyNow();
    }

    /// <summary>Adds a thrall who has gone over to the heroes, and walks nowhere by himself.</summary>
    private static ThrallWarrior Follower(Vector3 at)
    {
        var thrall = FighterTemplates.Thrall.Spawn(at, Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.Configure(100, damage: 0, speed: 0);
        thrall.ChangeSides(Valley.Run.Hero!.Targetable!.Team);
        return thrall;
    }
}
