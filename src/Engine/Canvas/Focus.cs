using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>The control that keys and pads act on. Moves find the nearest neighbour that way by themselves.</summary>
public static class Focus
{
    private const float Deflection = .5f;

    private static Button? selected;
    private static bool deflected;

    /// <summary>None when the selected control went away or is no longer shown.</summary>
    public static Button? Selected
    {
        get => selected.OrNull() is { IsActiveAndEnabled: true } button ? button : null;
        set => selected = value;
    }

    /// <summary>Goes to the next control in a direction, if there is one.</summary>
    public static void Move(Vector2 direction)
    {
        if (Selected is not { } from) return;
        var start = Middle(from);
        var (best, score) = (default(Button), 0f);
        foreach (var other in Button.All)
        {
            if (other == from || !other.IsUsable) continue;
            var way = Middle(other) - start;
            var along = Vector2.Dot(way, direction);
            if (along <= 1) continue;
            // Near and straight ahead beats far and aside.
            var own = along / way.LengthSquared();
            if (own > score) (best, score) = (other, own);
        }
        if (best != null) selected = best;
    }

    public static void Submit() => Selected?.Click();

    internal static void Advance()
    {
        Vector2 stick = new(Input.Input.Axis("Horizontal"), Input.Input.Axis("Vertical"));
        var far = stick.Length() >= Deflection;
        if (far && !deflected)
            Move(MathF.Abs(stick.X) >= MathF.Abs(stick.Y) ? new(MathF.Sign(stick.X), 0) : new(0, MathF.Sign(stick.Y)));
        deflected = far;
        if (Input.Input.Down(Key.Return) || Input.Input.Down(Key.Pad0)) Submit();
    }

    private static Vector2 Middle(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        return (low + high) / 2;
    }
}
