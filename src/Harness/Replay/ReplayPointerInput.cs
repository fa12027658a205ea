using System.Numerics;
using Engine.Input;

namespace Harness.Replay;

/// <summary>
/// A mouse that follows a script. Its input is added at the end of a frame, and counts in the next. The real devices are ignored
/// meanwhile.
/// </summary>
public sealed class ReplayPointerInput : Component
{
    private const int Past = -10;

    private Vector2 sentPosition;

    /// <summary>Pixels from the lower left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>
    /// Frame in which the button goes down. <see cref="ReleaseFrame"/> is when it goes up, and <see cref="ScrollFrame"/> when the wheel
    /// turns.
    /// </summary>
    public int PressFrame { get; set; } = Past;

    public int ReleaseFrame { get; set; } = Past;

    public int ScrollFrame { get; set; } = Past;

    /// <summary>Notches by which the wheel turns.</summary>
    public float Scroll { get; set; }

    /// <summary>Presses the button two frames from now, so that the interface notices the mouse before.</summary>
    public void Press(int frames)
    {
        PressFrame = Clock.Frame + 2;
        ReleaseFrame = frames == int.MaxValue ? frames : PressFrame + frames;
    }

    protected override void OnEnable() => Input.IgnoresDevices = true;

    protected override void OnLateUpdate()
    {
        var nextFrame = Clock.Frame + 1;
        if (Position != sentPosition) Input.MoveMouse(Position, Position - sentPosition);
        sentPosition = Position;
        if (PressFrame == nextFrame) Input.Press(Key.MouseLeft, down: true);
        if (ReleaseFrame == nextFrame) Input.Press(Key.MouseLeft, down: false);
        if (ScrollFrame == nextFrame) Input.TurnWheel(Scroll);
    }

    protected override void OnDisable() => Input.IgnoresDevices = false;
}
