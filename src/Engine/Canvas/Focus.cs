using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>The control that keys and pads act on. Moving selects the nearest neighbour in that direction.</summary>
public static class Focus
{
    /// <summary>Share of a stick's travel from which on it moves the focus.</summary>
    private const float Deflection = .5f;

    /// <summary>
    /// Sine of the least angle at which one control counts as above or below another. At smaller angles they are beside each other.
    /// </summary>
    private const float LeastSine = .1f;

    /// <summary>
    /// Cosine of the greatest angle at which a control in another row still counts as left or right of one. At greater angles it lies above
    /// or below.
    /// </summary>
    private const float LeastCosine = .75f;

    private static Button? selected, lastSelected;
    private static bool wasDeflected;

    /// <summary>Whether the stick's current push has selected a control.</summary>
    private static bool hasPushSelected;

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
        var (best, bestScore) = (default(Button), 0f);
        foreach (var other in Button.All)
        {
            if (other == from || !other.IsReachable) continue;
            var score = Score(from, other, direction);
            if (score > bestScore) (best, bestScore) = (other, score);
        }
        if (best == null) return;
        selected = best;
        NewPage.TakeMove();
        if (best.Owner.GetInParents<ScrollView>() is { } view) view.Reveal(best.Get<Box>()!);
    }

    public static void Submit() => Selected?.Submit();

    internal static void Advance()
    {
        // A button that is gone would keep its whole scene in memory.
        (selected, lastSelected) = (selected.OrNull(), lastSelected.OrNull());
        Vector2 stick = new(Input.Input.Axis("Horizontal"), Input.Input.Axis("Vertical"));
        var isDeflected = stick.Length() >= Deflection;
        // The push that has selected a control doesn't lead away from it, though the stick may travel on for some frames.
        if (selected != lastSelected) hasPushSelected = stick != default;
        else if (stick == default || wasDeflected && !isDeflected) hasPushSelected = false;
        if (isDeflected && !wasDeflected && !hasPushSelected)
            Move(MathF.Abs(stick.X) >= MathF.Abs(stick.Y) ? new(MathF.Sign(stick.X), 0) : new(0, MathF.Sign(stick.Y)));
        (wasDeflected, lastSelected) = (isDeflected, selected);
        if (Input.Input.Down(Key.Return) || Input.Input.Down(Key.Pad0)) Submit();
    }

    /// <summary>
    /// Returns how well a control suits a move in a direction, or 0 if it doesn't lie there. Controls that show in the same row or column come first,
    /// then those that are near and straight ahead.
    /// </summary>
    private static float Score(Button from, Button to, Vector2 direction)
    {
        var (low, high) = from.Get<Box>()!.OnScreen();
        var (itsLow, itsHigh) = to.Get<Box>()!.OnScreen();
        Vector2 centre = (low + high) / 2, itsCentre = (itsLow + itsHigh) / 2, offset = itsCentre - centre;
        var ahead = Vector2.Dot(offset, direction);
        if (ahead <= 1) return 0;

        // The area that is shown of another list, or else the control itself.
        var (shownLow, shownHigh) = to.Owner.GetInParents<ScrollView>() is { } list && list != from.Owner.GetInParents<ScrollView>()
            ? list.Get<Box>()!.OnScreen()
            : (itsLow, itsHigh);
        // A player can't aim at an entry that another list has scrolled out of sight, only at the place where that list ends.
        var shownAt = Vector2.Clamp(itsCentre, shownLow, shownHigh);
        var isHidden = shownAt != itsCentre;

        Vector2 aside = new(MathF.Abs(direction.Y), MathF.Abs(direction.X));
        float start = Vector2.Dot(Vector2.Max(itsLow, shownLow), aside), end = Vector2.Dot(Vector2.Min(itsHigh, shownHigh), aside);
        if (start < end && start < Vector2.Dot(high, aside) && end > Vector2.Dot(low, aside))
        {
            // A hidden entry would lie under controls beside its list, which come first: it is no nearer than the list, or behind all others.
            var shownAhead = Vector2.Dot(shownAt - centre, direction);
            if (isHidden) ahead = shownAhead > 1 ? MathF.Max(ahead, shownAhead) : float.MaxValue;
            return 1 + 1 / ahead;
        }
        // Wide controls in the same column are above each other, even if their centres are far apart.
        var liesThere = direction.X == 0
            ? ahead >= LeastSine * offset.Length()
            : ahead >= LeastCosine * offset.Length() && (itsLow.X >= high.X || itsHigh.X <= low.X);
        if (!liesThere || isHidden) return 0;
        // Where another list lies that way but its entries are aside, the far ones are more straight ahead. The player means the nearest one.
        var isAtList = direction.X == 0 && shownLow.X < high.X && shownHigh.X > low.X;
        return isAtList ? 1 / (ahead + MathF.Abs(offset.X)) : ahead / offset.LengthSquared();
    }
}
