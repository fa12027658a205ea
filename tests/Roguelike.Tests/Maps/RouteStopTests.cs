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
    /// <param name="way">1 if he comes from behind, -1 if he comes from the front.</param>
    [Theory]
    [InlineData(RouteOffer.Hearth, 0, 1)]
    [InlineData(RouteOffer.SwordPost, 0, 1)]
    [InlineData(RouteOffer.Kinsman, 0, 1)]
    [InlineData(RouteOffer.Kinsman, -1.5f, -1)]
    [InlineData(RouteOffer.Kinsman, 1.4f, -1)]
    [InlineData(RouteOffer.Bread, 0, 1)]
    public void Things_at_a_rest_stop_are_solid(RouteOffer offer, float aside, int way)
    {
        using Field field = new();
        var root = new SceneObject("Village").Transform;
        RouteStop.Build(root, offer, field.Home + new Vector3(-aside * way, 0, 5), Vector3.UnitZ * way, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 2, 5);
    }
}
