using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>The control that keys and pads act on. Moving selects the nearest neighbour in that direction.</summary>
public static class Focus
{
    private const float Deflection = .5f;

    private static Button? selected, before;
    private static bool deflected;

    /// <summary>The selected control; null when it went away or is no longer shown.</summary>
    public static Button? Selected
    {
        get => selected.OrNull() is { IsActiveAndEnabled: true } button ? button : null;
        set => selected = value;
    }

    /// <summary>Selects the next control in a direction, if there is one.</summary>
    public static void Move(Vector2 direction)
    {
        if (Selected is not { } from) return;
        var (low, high) = from.Get<Box>()!.OnScreen();
        Vector2 start = (low + high) / 2, aside = new(MathF.Abs(direction.Y), MathF.Abs(direction.X));
        var (best, score) = (default(Button), 0f);
        foreach (var other in Button.All)
        {
            if (other == from || !other.TakesFocus || !other.IsUsable) continue;
            var (itsLow, itsHigh) = other.Get<Box>()!.OnScreen();
            var way = (itsLow + itsHigh) / 2 - start;
            var along = Vector2.Dot(way, direction);
            if (along <= 1) continue;
            // Controls in the same row or column come first, then those that are near and straight ahead.
            var inLine = Vector2.Dot(itsLow, aside) < Vector2.Dot(high, aside) && Vector2.Dot(itsHigh, aside) > Vector2.Dot(low, aside);
            var own = inLine ? 1 + 1 / along : along / way.LengthSquared();
            if (own > score) (best, score) = (other, own);
        }
        if (best == null) return;
        selected = best;
        if (best.Owner.GetInParents<ScrollView>() is { } view) view.Reveal(best.Get<Box>()!);
    }

    public static void Submit() => Selected?.Click();

    internal static void Advance()
    {
        // A button that is gone would keep its whole scene in memory.
        (selected, before) = (selected.OrNull(), before.OrNull());
        Vector2 stick = new(Input.Input.Axis("Horizontal"), Input.Input.Axis("Vertical"));
        var far = stick.Length() >= Deflection;
        // The push that has just selected a control doesn't lead away from it.
        if (far && !deflected && selected == before)
            Move(MathF.Abs(stick.X) >= MathF.Abs(stick.Y) ? new(MathF.Sign(stick.X), 0) : new(0, MathF.Sign(stick.Y)));
        (deflected, before) = (far, selected);
        if (Input.Input.Down(Key.Return) || Input.Input.Down(Key.Pad0)) Submit();
    }
}
