using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Maps;

public sealed class RouteStopTests
{
    /// <summary>
    /// Heroes walked through the fence, the crate and the jar beside a recruit, into the straw man, and rested in the middle of the fire.
    /// </summary>
    /// <param name="aside">Metres from the middle of the stop to its right, where the hero walks.</param>
    /// <param name="most">Metres that he gets at most.</param>
    [Theory]
    [InlineData(RouteOffer.Hearth, 0, 5)]
    [InlineData(RouteOffer.SwordPost, 0, 5)]
    [InlineData(RouteOffer.Kinsman, 1.2f, 3.5f)]
    [InlineData(RouteOffer.Kinsman, -.45f, 2.8f)]
    [InlineData(RouteOffer.Kinsman, .45f, 2.8f)]
    [InlineData(RouteOffer.Bread, 0, 5)]
    public void Things_at_a_rest_stop_are_solid(RouteOffer offer, float aside, float most)
    {
        using Field field = new();
        var root = new SceneObject("Village").Transform;
        RouteStop.Build(root, offer, field.Home + new Vector3(-aside, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 2, most);
    }

    /// <summary>Whoever took a recruit and ran on was caught between the fence and the crate or the jar beside it.</summary>
    /// <param name="aside">1 if the hero runs on to the right, -1 if to the left.</param>
    /// <param name="way">1 if he comes from behind, -1 if he comes from the front.</param>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(-1, 1)]
    [InlineData(1, -1)]
    [InlineData(-1, -1)]
    public void Heroes_run_on_past_the_fence_of_a_recruit(int aside, int way)
    {
        using Field field = new();
        var place = field.Home + new Vector3(0, 0, way > 0 ? 3.5f : 0);
        RouteStop.Build(new SceneObject("Village").Transform, RouteOffer.Kinsman, place, Vector3.UnitZ * way, SceneryTemplates.Kit);
        field.Buttons.Move(new(.5f * aside, .85f));
        field.Pass(4);
        Assert.True(field.Hero.Transform.Position.Z - field.Home.Z > 3);
    }
}
