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

    /// <summary>A giant was once set down on top of the rock that had stopped him, 2.9 m above the ground.</summary>
    [Fact]
    public void A_stuck_body_is_never_moved_onto_a_rock()
    {
        SceneObject rock = new("Rock") { Transform = { Position = new(0, 1.2f, 3.2f) } };
        rock.Add<BoxCollider>().Size = new(8, 2.4f, 5);
        var body = new SceneObject("Giant").Add<CharacterBody>();
        Game.Step();
        Assert.True(SteerAssist.Unwedge(body, Vector3.UnitZ));
        Assert.InRange(body.Transform.Position.Y, -.1f, .3f);
    }
}
