using System.Numerics;
using Engine.Input;

namespace Engine.Tests;

public sealed class InputTests : IDisposable
{
    public void Dispose()
    {
        Input.Input.ReleaseAll();
        Game.Step();
    }

    [Fact]
    public void A_press_shorter_than_a_frame_still_counts_once()
    {
        Input.Input.Press(Key.Space, true);
        Input.Input.Press(Key.Space, false);
        Game.Step();
        Assert.True(Input.Input.Down(Key.Space) && Input.Input.Held(Key.Space) && Input.Input.AnyDown);
        Game.Step();
        Assert.False(Input.Input.Down(Key.Space) || Input.Input.Held(Key.Space) || Input.Input.AnyDown);
    }

    [Fact]
    public void A_key_pressed_twice_between_two_frames_is_pressed_in_each_of_the_next_two()
    {
        for (var i = 0; i < 4; i++) Input.Input.Press(Key.Space, i % 2 == 0);
        foreach (var isDown in (ReadOnlySpan<bool>)[true, true, false])
        {
            Game.Step();
            Assert.Equal(isDown, Input.Input.Down(Key.Space));
        }
    }

    [Fact]
    public void Keys_steer_before_a_stick_and_opposite_keys_stand_still()
    {
        Input.Input.SetAxis("Ulmar Move X", .4f);
        Game.Step();
        Assert.Equal(.4f, Input.Input.Axis("Horizontal"));
        Input.Input.Press(Key.A, true);
        Game.Step();
        Assert.Equal(-1, Input.Input.Axis("Horizontal"));
        Input.Input.SetAxis("Ulmar Move X", 0);
        Input.Input.Press(Key.Right, true);
        Game.Step();
        Assert.Equal(0, Input.Input.Axis("Horizontal"));
    }

    [Fact]
    public void A_finger_is_a_pointer_from_its_touch_to_its_release()
    {
        Input.Input.Touch(7, new(10, 10), down: true);
        Game.Step();
        Assert.Equal(new Pointer(7, new(10, 10), Pressed: true, Held: true), Input.Input.Pointers[1]);
        Input.Input.Touch(7, new(14, 10), down: true);
        Game.Step();
        Assert.Equal(new Pointer(7, new(14, 10), Pressed: false, Held: true, Delta: new Vector2(4, 0)), Input.Input.Pointers[1]);
        Input.Input.Touch(7, new(14, 10), down: false);
        Game.Step();
        Assert.True(Input.Input.Pointers[1].Released);
        Game.Step();
        Assert.Equal(1, Input.Input.Pointers.Length);
    }
}
