using System.Numerics;
using Engine;
using Engine.Physics;
using Roguelike.Maps;
using Roguelike.Tests.Fights;

namespace Roguelike.Tests.Maps;

public sealed class SteerAssistTests : IDisposable
{
    private readonly Field field = new();

    public void Dispose() => field.Dispose();

    /// <summary>A thrall who paces in front of a rock never touches it. One once held a wave open for ever.</summary>
    [Theory]
    [InlineData(.7f, true)]
    [InlineData(1.6f, true)]
    [InlineData(6, false)]
    public void A_body_stuck_in_front_of_a_rock_is_moved(float distance, bool lifted)
    {
        SceneObject rock = new("Rock");
        var stone = rock.Add<CapsuleCollider>();
        (stone.Radius, stone.Height) = (1, 4);
        rock.Transform.Position = new(0, 1, 1 + distance);
        var body = new SceneObject("Thrall").Add<CharacterBody>();
        Game.Step();
        Assert.Equal(lifted, SteerAssist.Unwedge(body, Vector3.UnitZ));
        Assert.Equal(lifted, body.Transform.Position.Length() > 1);
    }
}
