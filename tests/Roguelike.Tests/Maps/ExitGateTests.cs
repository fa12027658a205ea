using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Maps;
using Roguelike.Scenes;
using Roguelike.Tests.World;
using Roguelike.World;

namespace Roguelike.Tests.Maps;

public sealed class ExitGateTests : BudgetScene
{
    /// <summary>Things that may hide the hero switch between two materials, which must look alike.</summary>
    [Fact]
    public void An_open_gate_shows_where_it_leads_also_while_its_sign_fades()
    {
        var gate = BuildGate();
        var face = gate.Transform.Descendant("Face")!.Owner.Get<MeshRenderer>()!.Material!;
        var twin = OcclusionDither.Partner(face);

        Assert.Same(SignBoardArt.Blank, face.Texture);
        gate.Open(RouteNode.Village);
        gate.Open(RouteNode.Battle);

        Assert.Equal(RouteNode.Village, gate.Node);
        Assert.Same(SignBoardArt.Carved(RouteNode.Village), face.Texture);
        Assert.Same(face.Texture, twin?.Texture);
    }

    /// <summary>Its gable once hung alone before the camera, since the board below had faded by itself.</summary>
    [Fact]
    public void A_sign_that_hides_the_hero_fades_as_a_whole()
    {
        var gate = BuildGate();
        OcclusionDither.Reset();
        OcclusionDither.Collect(null);
        var sign = gate.Transform.Descendant("RoadSign")!;
        Eye.Transform.Position = sign.Position + new Vector3(0, 2.3f, -3.7f);
        ShaderGlobals.Set("_RLViewTarget", new Vector4(sign.Position + new Vector3(0, 1, 2.8f), 1));
        Game.Step();
        Camera.RaiseBeforeDraw(Eye);

        foreach (var name in (ReadOnlySpan<string>)["Post", "Board", "Gable", "Face"])
        {
            ValueBlock own = new();
            sign.Descendant(name)!.Owner.Get<MeshRenderer>()!.Read(own);
            Assert.Equal(.9f, own.Float("_Thinned"));
        }
    }

    /// <summary>Both gorges once had their ground at the same height, so it flickered in stripes of two colours.</summary>
    [Fact]
    public void Where_two_gorges_meet_one_ground_lies_above_the_other()
    {
        var gate = new SceneObject("Gate").Add<ExitGate>();
        gate.Build(new(default, Vector3.UnitZ, Exit: true), [], SceneryTemplates.Kit, new(1), joined: true, Colour.White, Colour.White);
        var wayIn = new SceneObject("Way in").Add<ArenaPassage>();
        wayIn.Build(
            new(new(0, 0, 2 * PassageLayout.Length), -Vector3.UnitZ, Exit: false), [], SceneryTemplates.Kit, new(1), joined: true, Colour.White,
            Colour.White);

        var (below, above) = (WayHeights(gate), WayHeights(wayIn));
        Assert.Equal(3, below.Length);
        foreach (var (gateHeight, height) in below.Zip(above)) Assert.InRange(height - gateHeight, .005f, .02f);

        // The tiles in the middle line of a gorge.
        static float[] WayHeights(ArenaPassage passage) =>
        [
            .. passage.Owner.GetAllInChildren<MeshRenderer>().Select(static part => part.Transform)
                .Where(part => part.Name == "Ground" && part.Parent == passage.Transform && part.LocalPosition.X == 0)
                .Select(static part => part.Position.Y),
        ];
    }

    [Fact]
    public void Nothing_beside_a_gate_stands_in_the_next_ones_way()
    {
        PassageSpot[] spots = [.. new[] { -1, 1 }.Select(static side =>
            new PassageSpot(new(3.5f * side, 0, 26), PassageLayout.RotateYaw(Vector3.UnitZ, side * PassageLayout.GateFan), Exit: true))];
        for (var seed = 0; seed < 6; seed++)
        {
            var gate = new SceneObject("Gate").Add<ExitGate>();
            gate.Build(spots[0], spots, SceneryTemplates.Kit, new(seed), joined: false, Colour.White, Colour.White);
            Assert.DoesNotContain(
                gate.Owner.GetAllInChildren<MeshRenderer>(),
                thing => thing.Name != "Ground" && spots[1].InInterior(thing.Transform.Position));
        }
    }

    [Fact]
    public void The_grass_on_a_gorges_walls_ends_beside_the_way()
    {
        Transform[] terraces = [.. Enumerable.Range(0, 6).SelectMany(static seed => Gate(seed).Transform.Children.ToArray())
            .Where(static part => part.Name == "Ground" && part.LocalPosition.Y > 1)];
        Assert.NotEmpty(terraces);
        Assert.All(
            terraces, static grass => Assert.True(MathF.Abs(grass.LocalPosition.X) - grass.LocalScale.X / 2 > PassageLayout.HalfWidth));
    }

    /// <summary>Behind a gate the road goes over a brow, where the ground falls away.</summary>
    [Fact]
    public void All_rocks_beside_the_road_ahead_lie_on_the_ground()
    {
        for (var seed = 0; seed < 6; seed++)
        {
            var road = Gate(seed).Transform.Descendant("RoadOn")!;
            Transform[] slopes = [.. road.Children.ToArray().Where(static part => part.Name == "Ground")];
            Transform[] rocks = [.. road.Children.ToArray().Except(slopes)];
            Assert.NotEmpty(rocks);
            foreach (var rock in rocks)
                Assert.InRange(
                    rock.Owner.GetAllInChildren<MeshRenderer>()
                        .Min(part => part.Mesh!.Positions.Min(corner => Height(slopes, part.Transform.PointToWorld(corner)))),
                    -1, .3f);
        }

        static float Height(Transform[] slopes, Vector3 at) => slopes.Max(slope => Vector3.Dot(slope.Position - at, slope.Forward));
    }

    private static ExitGate Gate(int seed)
    {
        var gate = new SceneObject("Gate").Add<ExitGate>();
        PassageSpot spot = new(new(0, 0, 26), Vector3.UnitZ, Exit: true);
        gate.Build(spot, [], SceneryTemplates.Kit, new(seed), joined: false, Colour.White, Colour.White);
        return gate;
    }

    private static ExitGate BuildGate()
    {
        var gate = new SceneObject("Gate").Add<ExitGate>();
        gate.Build(new(default, Vector3.UnitZ, Exit: true), [], SceneryTemplates.Kit, new(1), joined: false, Colour.White, Colour.White);
        gate.BuildGate(signSide: 1, gateSeed: 2);
        gate.MergeDressing();
        return gate;
    }
}
