using System.Numerics;
using Content.Strongholds.Siege;
using Engine;
using Engine.Numerics;

namespace Content.Tests.Strongholds;

public sealed class CannonCartTests : IDisposable
{
    private const float Frame = .02f;

    private readonly CannonCart cart = new SceneObject("Cart").Add<CannonCart>();

    public CannonCartTests() => Clock.FixedFrameSeconds = Frame;

    public void Dispose()
    {
        cart.Owner.DestroyNow();
        Clock.FixedFrameSeconds = 0;
    }

    /// <summary>He once slid behind the cart with still legs.</summary>
    [Theory]
    [InlineData(.95f)]
    [InlineData(1.9f)]
    public void The_thrall_walks_behind_a_rolling_cart_with_his_hands_on_it(float speed)
    {
        Transform[] feet = [cart.Transform.Descendant("LeftFoot")!, cart.Transform.Descendant("RightFoot")!];
        var hand = cart.Transform.Descendant("LeftHand")!;
        Roll(speed, 1);
        var (held, walked, slid) = (cart.Transform.PointToLocal(hand.Position), 0f, 0f);
        for (var i = 0; i < 100; i++)
        {
            var before = Array.ConvertAll(feet, static foot => foot.Position);
            Roll(speed, Frame);
            walked += speed * Frame;
            slid += feet.Zip(before, static (foot, was) => Vector3.Distance(foot.Position with { Y = was.Y }, was)).Min();
            Assert.True(Vector3.Distance(cart.Transform.PointToLocal(hand.Position), held) < .02f, "he lets go of the cart");
        }
        Assert.True(slid < .3f * walked, $"of {walked:0.0} m his feet slid {slid:0.00} m");

        Roll(0, .5f);
        var stood = feet[0].Position;
        Roll(0, .3f);
        Assert.True(Vector3.Distance(feet[0].Position, stood) < .02f, "he walks on while the cart stands");
    }

    private void Roll(float speed, float seconds)
    {
        for (var i = MathF.Round(seconds / Frame); i > 0; i--)
        {
            cart.Transform.Position += speed * Frame * cart.Transform.Forward;
            Game.Step();
        }
    }
}
