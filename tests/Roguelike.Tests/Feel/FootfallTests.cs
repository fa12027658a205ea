using System.Numerics;
using Engine;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class FootfallTests : FeelScene
{
    [Theory]
    [InlineData(.04f, 0)]
    [InlineData(.06f, 1)]
    public void A_foot_steps_when_it_comes_down_from_high_enough(float rise, int steps)
    {
        SceneObject body = new("walker");
        body.Transform.Position = new(0, 7, 0);
        var foot = new SceneObject("LeftFoot", body.Transform).Transform;
        List<Vector3> heard = [];
        body.Add<Footfalls>().OnStep += heard.Add;
        Move(0);
        Move(rise);
        // A foot that hovers takes no step.
        Move(.03f);
        Move(rise);
        Assert.Empty(heard);
        Move(.01f);
        Move(0);
        Assert.Equal(steps, heard.Count);

        void Move(float height)
        {
            foot.LocalPosition = new(0, height, 0);
            Game.Step();
        }
    }
}
