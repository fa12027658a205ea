using Engine.Input;

namespace Samples.Puzzle;

/// <summary>Moves the stones by swipes of a finger or the mouse, along the board's edges as they are seen from its corner.</summary>
[Requires(typeof(GameManager))]
public sealed class TouchInputManager : Component
{
    /// <summary>Pixels that a swipe must be long, seconds that it may take, and degrees by which the board is turned on the screen.</summary>
    private const float MinSwipeDist = 50, MaxSwipeTime = 1.5f, RotationDegrees = 45;

    private readonly Dictionary<int, (Vector2 At, double Since)> swipes = [];

    /// <summary>
    /// Returns the direction of a swipe on the screen: towards the lower right is right, towards the upper right up, and so on.
    /// </summary>
    public static MoveDirection DirectionOf(Vector2 swipe)
    {
        var (sin, cos) = MathF.SinCos(RotationDegrees * Angles.ToRadians);
        Vector2 turned = new(swipe.X * cos - swipe.Y * sin, swipe.X * sin + swipe.Y * cos);
        if (MathF.Abs(turned.X) > MathF.Abs(turned.Y)) return turned.X >= 0 ? MoveDirection.Right : MoveDirection.Left;
        return turned.Y >= 0 ? MoveDirection.Up : MoveDirection.Down;
    }

    protected override void OnUpdate()
    {
        foreach (var pointer in Input.Pointers)
        {
            // A swipe that begins on a button doesn't count.
            if (pointer.Pressed && !PointerEvents.HasCaught(pointer)) swipes[pointer.Id] = (pointer.Position, Clock.Now);
            if (!pointer.Released && !pointer.Cancelled || !swipes.Remove(pointer.Id, out var start) || pointer.Cancelled) continue;
            var swipe = pointer.Position - start.At;
            if (Clock.Now - start.Since < MaxSwipeTime && swipe.Length() > MinSwipeDist) Get<GameManager>()!.Move(DirectionOf(swipe));
        }
    }
}
