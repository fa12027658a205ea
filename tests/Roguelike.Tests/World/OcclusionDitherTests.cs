using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Developer;
using Roguelike.Foes;
using Roguelike.Rig;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.World;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.World;

public sealed class OcclusionDitherTests : BudgetScene
{
    private readonly Material bark = new(new Shader("#pragma name Test/Bark\n#pragma keywords RL_NO_DITHER\n"), "bark");
    private readonly Material rope = new(new Shader("#pragma name Test/Rope\n"), "rope");

    /// <summary>Material of things that thin out as a whole.</summary>
    private readonly Material solid = new(new Shader("#pragma name Test/Solid\n#pragma keywords RL_NO_DITHER\nuniform float _Thinned = 0;\n"));

    [Fact]
    public void Things_that_hide_the_hero_turn_transparent_until_he_is_visible()
    {
        var (between, beside) = (Put(new(0, 1, 10)), Put(new(30, 1, 10)));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, 20));
        Assert.Equal((true, false), (Fades(between), Fades(beside)));
        LookAt(new(40, 1, 13));
        Assert.Equal((false, true), (Fades(between), Fades(beside)));
    }

    [Fact]
    public void A_thing_of_one_piece_thins_out_as_a_whole()
    {
        var (between, beside) = (Put(new(0, 1, 10)), Put(new(4, 1, 10)));
        between.Material = beside.Material = solid;
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, 20));
        Assert.Equal((true, false, false), (Thins(between), Fades(between), Thins(beside)));
        LookAt(new(40, 1, 13));
        Assert.False(Thins(between));
        // This must also work if a new arena was built meanwhile, and the hero stands elsewhere.
        LookAt(new(0, 1, 20));
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, -20));
        Assert.False(Thins(between));
    }

    /// <summary>A door counted as round, so a hero behind its hinge was hidden.</summary>
    [Fact]
    public void A_door_thins_out_for_a_hero_behind_its_edge()
    {
        var door = Put(new(1.1f, 1.5f, .5f));
        (door.Material, door.Transform.LocalScale) = (solid, new(2.2f, 3, .2f));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        Eye.Transform.Position = new(-.1f, 2.6f, 7);
        LookAt(new(-.1f, 1.2f, 0));
        Assert.InRange(Thinning(door), .75f, 1);
    }

    /// <summary>A stone counted as a ball, so its corner hid half of the hero.</summary>
    [Fact]
    public void A_square_stone_thins_out_for_a_hero_behind_its_corner()
    {
        var rock = Put(new(1.1f, 2.1f, 10));
        (rock.Material, rock.Transform.LocalScale) = (solid, new(2.4f));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        Eye.Transform.Position = Vector3.UnitY;
        LookAt(new(0, 1, 12.5f));
        Assert.InRange(Thinning(rock), .5f, 1);
    }

    /// <summary>What is left of a crown around the camera covered the whole picture with dots.</summary>
    [Fact]
    public void Nothing_is_left_of_a_thing_around_the_camera()
    {
        var (around, between) = (Put(new(0, 1, 1)), Put(new(0, 1, 10)));
        around.Material = between.Material = solid;
        around.Transform.LocalScale = new(5);
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, 20));
        Assert.Equal((1, .9f), (Thinning(around), Thinning(between)));
    }

    /// <summary>
    /// Whole trees vanished from one picture to the next when the hero ran past them, at 30 frames a second even after that had been mended
    /// for 60.
    /// </summary>
    [Theory]
    [InlineData(30, 6.5f, true)]
    [InlineData(60, 6.5f, true)]
    [InlineData(144, 6.5f, true)]
    [InlineData(30, 25, false)]
    [InlineData(60, 25, false)]
    [InlineData(144, 25, false)]
    public void A_thing_thins_out_gradually_unless_the_view_swings(int frameRate, float metresPerSecond, bool isGradual)
    {
        var crown = Put(new(0, 1, 10));
        crown.Material = solid;
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        Clock.FixedFrameSeconds = 1f / frameRate;
        List<float> shares = [];
        for (var x = -7f; x < 7; x += metresPerSecond / frameRate)
        {
            ShaderGlobals.Set("_RLViewTarget", new Vector4(x, 1, 20, 1));
            Game.Step();
            Camera.RaiseBeforeDraw(Eye);
            shares.Add(Thinning(crown));
        }
        Assert.Equal((0, .9f, 0), (shares[0], shares.Max(), shares[^1]));
        var quickest = frameRate * shares.Zip(shares.Skip(1), static (earlier, later) => MathF.Abs(later - earlier)).Max();
        Assert.Equal(isGradual, quickest < 4.1f);
    }

    /// <summary>
    /// Foes once came unseen out of a crown that filled a third of the picture, since it hid only the fight beside the hero. From further
    /// away, where the camera shows great bosses, gates and road signs still did so.
    /// </summary>
    [Theory]
    [InlineData(3.3f, 3.5f, true)]
    [InlineData(-3.3f, 3.5f, true)]
    // An open gate that the party leaves by.
    [InlineData(3.3f, 3.5f, false, false)]
    // At the edge of the picture.
    [InlineData(4.5f, 1.5f, false)]
    // Beside the hero, as far away as the fight.
    [InlineData(3.6f, 7, false)]
    // Before a great boss.
    [InlineData(3.3f, 8, true, true, 12)]
    [InlineData(3.6f, 12, false, true, 12)]
    public void A_large_thing_thins_out_if_it_hides_the_fight(float aside, float ahead, bool thins, bool showsFight = true, float hero = 7)
    {
        var crown = Put(new(aside, 3, ahead));
        (crown.Material, crown.Transform.LocalScale) = (solid, new(4, 6, 4));
        crown.Owner.Add<OcclusionGroup>().ShowsFight = showsFight;
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        Eye.Transform.Position = new(0, 3.5f, 0);
        LookAt(new(0, 1, hero));
        Assert.Equal(thins ? .9f : 0, Thinning(crown));
    }

    /// <summary>It comes after its arena has been built. Between the camera and the hero it once was cut into loose boards.</summary>
    [Fact]
    public void A_hoard_thins_out_as_a_whole_but_for_its_fallen_seal()
    {
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        Eye.Transform.Position = new(0, 1, -4);
        var hoard = HoardTemplates.Chest.Spawn(default, Quaternion.Identity);
        LookAt(new(0, .5f, 3));
        Assert.Equal([.9f, .9f, .9f, .9f], Parts());
        hoard.Get<RewardChest>()!.Unseal();
        Pass(90);
        LookAt(new(0, 1.2f, 3));
        Assert.Equal([.9f, .9f, .9f, 0], Parts());

        IEnumerable<float> Parts() =>
            from name in (string[])["Body", "Treasure", "Lid", "Seal"]
            select Thinning(hoard.Transform.Descendant(name)!.Owner.Get<MeshRenderer>()!);
    }

    [Fact]
    public void Things_behind_the_hero_stay_opaque()
    {
        var behind = Put(new(0, 1, 30));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, 20));
        Assert.False(Fades(behind));
    }

    /// <summary>The open leaves of a gate once vanished when the camera passed between them, where they had been closed.</summary>
    [Fact]
    public void A_thing_that_has_moved_out_of_the_way_stays_opaque()
    {
        var door = Put(new(0, 1, 10));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        door.Transform.Position = new(30, 1, 10);
        OcclusionDither.Measure(door);
        LookAt(new(0, 1, 20));
        Assert.False(Fades(door));
        LookAt(new(60, 1, 10));
        Assert.True(Fades(door));
    }

    /// <summary>Every second frame of a quick turn was once full of leaves.</summary>
    [Fact]
    public void Nothing_hides_the_hero_in_any_frame_while_the_camera_swings_around()
    {
        MeshRenderer[] things = [Put(new(0, 1, 10)), Put(new(10, 1, 0))];
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        ShaderGlobals.Set("_RLViewTarget", new Vector4(0, 1, 0, 1));
        for (var frame = 0; frame < 6; frame++)
        {
            Game.Step();
            Eye.Transform.Position = 2 * things[frame % 2].Transform.Position;
            Camera.RaiseBeforeDraw(Eye);
            Assert.Equal((true, false), (Fades(things[frame % 2]), Fades(things[1 - frame % 2])));
        }
    }

    [Fact]
    public void Only_materials_that_can_fade_are_replaced_by_a_fading_copy()
    {
        var (mixed, plain) = (Put(new(50, 0, 50)), Put(default));
        (mixed.Materials, plain.Materials) = ([rope, bark, null], [rope]);
        var untouched = plain.Materials;
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        LookAt(new(0, 1, 20));
        Assert.Equal([rope, OcclusionDither.Partner(bark), null], mixed.Materials);
        Assert.Same(bark, OcclusionDither.Partner(mixed.Materials[1]));
        Assert.Same(untouched, plain.Materials);
    }

    [Fact]
    public void A_developer_can_let_everything_or_nothing_fade()
    {
        var (near, far) = (Put(new(0, 1, 10)), Put(new(90, 1, 10)));
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        foreach (var (pick, fades) in new[] { ("plain", false), ("off", true) })
        {
            DeveloperSettings.DitherPick.Set(pick);
            LookAt(new(0, 1, 20));
            Assert.Equal((fades, fades), (Fades(near), Fades(far)));
        }
    }

    [Fact]
    public void A_giant_who_hides_the_hero_for_a_minute_costs_no_more_than_at_first() => Assert.InRange(
        Heap.Taken(static () =>
        {
            SceneObject giant = new("giant");
            giant.Transform.Position = new(0, 1, 10);
            giant.Add<SkinnedMeshRenderer>().Bones = [giant.Transform];
            giant.Add<CoverThinning>();
            ShaderGlobals.Set("_RLViewTarget", new Vector4(0, 1, 20, 1));
            for (var frame = 0; frame < 3600; frame++) Game.Step();
            giant.DestroyNow();
        }), 0, 20_000);

    /// <summary>
    /// In a gorge the camera is as low as the men who follow the hero, and one of them hid a quarter of an upright screen. What was left of
    /// a head right before the camera hung there as a sieve.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 1, 1)]
    [InlineData(2.5f, .5f, .99f)]
    [InlineData(4, 0, 0)]
    public void A_kinsman_thins_out_right_before_the_camera(float ahead, float least, float most)
    {
        Eye.Transform.Position = new(0, 1.6f, 0);
        var kinsman = FighterTemplates.Kinsman.Spawn(new(.8f, 0, ahead), Quaternion.Identity);
        Pass(30);
        Assert.InRange(Thinning(kinsman.GetInChildren<SkinnedMeshRenderer>()!), least, most);
    }

    /// <summary>A club reaches farther than the arm that holds it, and hid the hero although the giant stood beside him.</summary>
    [Fact]
    public void A_giants_club_thins_out_when_it_alone_hides_the_hero()
    {
        var giant = FighterTemplates.Giant.Spawn(new(0, 0, 30), Quaternion.Identity);
        giant.Get<UlmarGiant>()!.Enabled = false;
        Game.Step();
        var (rig, hand) = (giant.Get<RigAnimator>()!, giant.Transform.Descendant("RightHand")!);
        var head = hand.PointToWorld(.85f * rig.WeaponTipLocal);
        var sideways = Ground.Heading(Vector3.Cross(rig.WeaponTip!.Value - hand.Position, Vector3.UnitY), Vector3.UnitX);
        Eye.Transform.Position = head - 4 * sideways;
        ShaderGlobals.Set("_RLViewTarget", new Vector4(head + 3 * sideways, 1));
        Pass(30);
        Assert.True(Thins(hand.Owner.GetInChildren<MeshRenderer>()!));
    }

    private static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    private static bool Fades(Renderer thing) => !thing.Material!.HasKeyword("RL_NO_DITHER");

    private static bool Thins(Renderer thing) => Thinning(thing) > .5f;

    private static float Thinning(Renderer thing)
    {
        ValueBlock own = new();
        thing.Read(own);
        return own.Float("_Thinned");
    }

    private MeshRenderer Put(Vector3 at)
    {
        var thing = new SceneObject("thing").Add<MeshRenderer>();
        (thing.Transform.Position, thing.Mesh, thing.Material) = (at, Primitives.Cube, bark);
        return thing;
    }

    /// <summary>Runs two frames, since moving things are checked only in every other one.</summary>
    private void LookAt(Vector3 hero)
    {
        ShaderGlobals.Set("_RLViewTarget", new Vector4(hero, 1));
        for (var i = 0; i < 2; i++)
        {
            Game.Step();
            Camera.RaiseBeforeDraw(Eye);
        }
    }
}
