using System.Numerics;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>
/// Sizes and distances that suit fingers instead of a mouse. Screens seldom know their true size, so all lengths are shares of the
/// longer side, which is about 138 mm on a phone.
/// </summary>
public static class TouchSizes
{
    /// <summary>Share of the longer side that a control needs to be hit by a finger: 7 mm on a phone.</summary>
    private const float TargetShare = .0506f;

    /// <summary>Share of the longer side that a finger may roll while it taps: 1.5 mm on a phone.</summary>
    private const float TapSlack = .011f;

    /// <summary>Share of the longer side that a mouse may move in a click: 10 pixels on a screen of 1920.</summary>
    private const float ClickSlack = .0052f;

    /// <summary>Whether the player seems to use fingers.</summary>
    public static bool AreUsed => Platform.Current.IsMobile || Input.Input.IsTouched;

    private static float LongerSide => MathF.Max(Screen.Width, Screen.Height);

    /// <summary>Pixels that a control must be wide and high for a thumb to hit it.</summary>
    public static float Width => TargetShare * LongerSide;

    /// <summary>Whether a press has moved too far from its start to be a tap.</summary>
    public static bool HasStrayed(in Pointer pointer, Vector2 start) =>
        Vector2.Distance(pointer.Position, start) > (pointer.Id == Pointer.Mouse ? ClickSlack : TapSlack) * LongerSide;

    /// <summary>
    /// Whether a pointer is over a box. A finger may also lie beside a small box, within the area that the box would need to be hit.
    /// </summary>
    internal static bool Covers(Box box, in Pointer pointer) =>
        box.Contains(pointer.Position) || pointer.Id != Pointer.Mouse && DistanceWithinReach(box, pointer.Position, out _) is not null;

    /// <summary>Returns the button that a finger meant when it came down right beside it.</summary>
    internal static Button? NearbyButton(Vector2 pixel, Func<Vector2, Graphic?> top)
    {
        var (nearestButton, nearestDistance) = ((Button?)null, float.MaxValue);
        foreach (var button in Button.All)
        {
            if (DistanceWithinReach(button.Get<Box>()!, pixel, out var edge) is not { } far || far >= nearestDistance) continue;
            if (top(edge) is { } graphic && ReferenceEquals(PointerEvents.TargetOf(graphic), button))
                (nearestButton, nearestDistance) = (button, far);
        }
        return nearestButton;
    }

    /// <summary>Returns the pixels from a finger to a box; null when it lies beyond the area that the box would need to be hit.</summary>
    /// <param name="edge">The nearest point of the box itself.</param>
    private static float? DistanceWithinReach(Box box, Vector2 pixel, out Vector2 edge)
    {
        var (low, high) = box.OnScreen();
        var reach = Vector2.Max(default, (new Vector2(Width) - (high - low)) / 2);
        edge = Vector2.Clamp(pixel, Vector2.Min(low + Vector2.One, high), Vector2.Max(high - Vector2.One, low));
        var outside = Vector2.Abs(pixel - edge) - Vector2.One;
        return outside.X <= reach.X && outside.Y <= reach.Y ? Vector2.Distance(pixel, edge) : null;
    }
}
