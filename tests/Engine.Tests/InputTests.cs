using System.Numerics;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Tests;

public sealed class InputTests : IDisposable
{
    public void Dispose()
    {
        Input.Input.LetGo();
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

    [Fact]
    public void A_click_on_the_world_goes_to_the_nearest_thing_that_takes_it()
    {
        using Physics.Stage stage = new();
        var camera = stage.At(default).Add<Camera>();
        var (tower, tree, far) = (stage.At(new(0, 0, 10)), stage.Ball(new(0, 0, 5), 1), stage.Ball(new(0, 0, 20), 1));
        stage.Ball(new(0, 0, 11), 1).Transform.SetParent(tower.Transform);
        Assert.False(Click());
        var (near, behind) = (tower.Add<Clicked>(), far.Owner.Add<Clicked>());
        Assert.True(Click());
        Assert.Equal((1, 0), (near.Count, behind.Count));
        near.Enabled = false;
        Assert.True(Click());
        Assert.Equal((1, 1), (near.Count, behind.Count));

        bool Click() => WorldClicks.Offer(camera, new(default, Vector3.UnitZ));
    }

    private sealed class Clicked : Component, IClickable
    {
        public int Count { get; private set; }

        public void Click(in Engine.Physics.Hit hit) => Count++;
    }
}
