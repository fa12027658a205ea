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
    /// <summary>Heroes walked through the fence beside a recruit, into the straw man, and rested in the middle of the fire.</summary>
    [Theory]
    [InlineData(RouteOffer.Hearth)]
    [InlineData(RouteOffer.SwordPost)]
    [InlineData(RouteOffer.Kinsman)]
    [InlineData(RouteOffer.Bread)]
    public void Things_at_a_rest_stop_are_solid(RouteOffer offer)
    {
        using Field field = new();
        var root = new SceneObject("Village").Transform;
        RouteStop.Build(root, offer, field.Home + new Vector3(0, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 2, 5);
    }
}
