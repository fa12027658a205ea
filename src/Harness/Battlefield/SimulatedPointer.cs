using System.Numerics;
using Engine.Input;

namespace Harness.Battlefield;

/// <summary>Simulates a mouse, or the fingers of a hand, at given points of the screen.</summary>
internal sealed class SimulatedPointer(bool hasMouse)
{
    private const int Thumb = 1, Forefinger = 2, DragFrames = 12, PressFrames = 2;

    /// <summary>Pixels by which two fingers move apart for one notch of the wheel.</summary>
    private const float PinchPerNotch = 25;

    public IEnumerator<Wait> Tap(Vector2 point)
    {
        yield return Wait.For(Go(point));
        Touch(Thumb, point, down: true);
        yield return Wait.Frames(PressFrames);
        Touch(Thumb, point, down: false);
        yield return Wait.Frames(PressFrames);
    }

    public IEnumerator<Wait> Drag(Vector2 from, Vector2 to)
    {
        yield return Wait.For(Go(from));
        for (var i = 0; i <= DragFrames; i++)
        {
            Touch(Thumb, Vector2.Lerp(from, to, i / (float)DragFrames), down: true);
            yield return Wait.Frame;
        }
        Touch(Thumb, to, down: false);
        yield return Wait.Frames(PressFrames);
    }

    /// <summary>Zooms in by turning the wheel or spreading two fingers, or out if the notches are negative.</summary>
    public IEnumerator<Wait> Zoom(Vector2 point, float notches)
    {
        yield return Wait.For(Go(point));
        if (hasMouse)
        {
            for (; MathF.Abs(notches) >= 1; notches -= MathF.Sign(notches))
            {
                Input.TurnWheel(MathF.Sign(notches));
                yield return Wait.Frame;
            }
            yield break;
        }
        var (startSpread, endSpread) = (60f, 60 + PinchPerNotch * MathF.Abs(notches));
        for (var i = 0; i <= DragFrames; i++)
        {
            var spread = notches > 0 ? i / (float)DragFrames : 1 - i / (float)DragFrames;
            Vector2 halfDistance = new(0, float.Lerp(startSpread, endSpread, spread) / 2);
            Touch(Thumb, point - halfDistance, down: true);
            Touch(Forefinger, point + halfDistance, down: true);
            yield return Wait.Frame;
        }
        Touch(Thumb, point, down: false);
        Touch(Forefinger, point, down: false);
        yield return Wait.Frames(PressFrames);
    }

    /// <summary>Moves the mouse to where it will press. A finger is nowhere before it touches.</summary>
    private IEnumerator<Wait> Go(Vector2 target)
    {
        if (!hasMouse) yield break;
        Input.MoveMouse(target, target - Input.MousePosition);
        yield return Wait.Frame;
    }

    private void Touch(int finger, Vector2 point, bool down)
    {
        if (!hasMouse)
        {
            Input.Touch(finger, point, down);
            return;
        }
        Input.MoveMouse(point, point - Input.MousePosition);
        Input.Press(Key.MouseLeft, down);
    }
}
