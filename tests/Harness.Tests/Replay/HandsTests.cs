using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Harness.Replay;
using Varrow.Interface;

namespace Harness.Tests.Replay;

public sealed class HandsTests : IDisposable
{
    private readonly ReplayHands hands = new();

    public void Dispose()
    {
        hands.Take("");
        Game.Step();
    }

    [Fact]
    public void Keys_that_arent_named_again_are_released()
    {
        Take("W MouseRight PadX PadLT LeftStick=-.5,1 Finger=.25,.5");
        Assert.Equal((true, true, true, true), (Input.Held(Key.W), Input.Held(Key.MouseRight), Input.Held(GamepadMap.X), GamepadMap.GuardHeld));
        Assert.Equal((-.5f, 1), (Input.Axis("Ulmar Move X"), Input.Axis("Ulmar Move Y")));
        Assert.Equal(new Vector2(.25f, .5f) * Screen.Size, Finger().Position);
        Take("W PadUp RightStick=1,0 Finger=.5,.5");
        Assert.Equal((true, false, false, false), (Input.Held(Key.W), Input.Held(Key.MouseRight), Input.Held(GamepadMap.X), GamepadMap.GuardHeld));
        Assert.Equal((0, Vector2.UnitY, Vector2.UnitX), (Input.Axis("Ulmar Move Y"), GamepadMap.DPad, GamepadMap.Look));
        Assert.Equal((false, .25f * Screen.Width), (Finger().Pressed, Finger().Delta.X));
        Take("");
        Assert.Equal((false, true), (Input.Held(Key.W), Finger().Released));
    }

    /// <summary>A mistyped command must change nothing: keys that were held before it are still held.</summary>
    [Theory]
    [InlineData("Elbow")]
    [InlineData("3")]
    [InlineData("LeftStick=1")]
    [InlineData("Mouse=far,0")]
    public void A_mistyped_command_is_refused(string words)
    {
        Take("W");
        Assert.Contains(words, Assert.Throws<ArgumentException>(() => hands.Take($"S {words}")).Message, StringComparison.Ordinal);
        Game.Step();
        Assert.Equal((true, false), (Input.Held(Key.W), Input.Held(Key.S)));
    }

    private static Pointer Finger() => Input.Pointers[1];

    private void Take(string words)
    {
        hands.Take(words);
        Game.Step();
    }
}
