using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>Passes pointers on to the topmost control under them.</summary>
public static class PointerEvents
{
    private static readonly Dictionary<int, Press> Presses = [];
    /// <summary>Ids of the pointers that were pressed over the interface in this frame.</summary>
    private static readonly List<int> Caught = [];
    /// <summary>Ids of those among them that may still swipe the world behind it.</summary>
    private static readonly List<int> Swiping = [];
    private static readonly List<Graphic> Found = [];

    /// <summary>Whether a part of the interface that takes pointers lies under a point.</summary>
    public static bool IsOver(Vector2 position) => Top(position) is not null;

    /// <summary>
    /// Whether the interface lay under a pointer that was pressed in this frame. It may be gone by now, if the press was a click that
    /// closed it.
    /// </summary>
    public static bool HasCaught(in Pointer pointer) => pointer.Pressed && Caught.Contains(pointer.Id);

    /// <summary>
    /// Whether a pointer was pressed in this frame beside all controls, on a graphic with <see cref="Graphic.LetsSwipesThrough"/>.
    /// </summary>
    public static bool CanSwipeWorld(in Pointer pointer) => pointer.Pressed && Swiping.Contains(pointer.Id);

    /// <summary>Lists every graphic under a point that keeps pointers from what is below, the topmost first.</summary>
    public static void Find(Vector2 position, List<Graphic> into)
    {
        for (var i = CanvasRoot.Roots.Count - 1; i >= 0; i--) Find(CanvasRoot.Roots[i].Box, position, into, int.MaxValue);
    }

    /// <summary>
    /// Returns the control that a press on a graphic goes to: on its own object, or on the nearest one above that takes pointers.
    /// </summary>
    public static IPointerTarget? TargetOf(Graphic graphic)
    {
        for (var at = graphic.Transform; at is not null; at = at.Parent)
            foreach (var component in at.Owner.Components)
                if (component is IPointerTarget target && component.Enabled) return target;
        return null;
    }

    /// <summary>Drops a press. Its control is told, and the release will mean nothing.</summary>
    public static void Cancel(in Pointer pointer)
    {
        if (!Presses.Remove(pointer.Id, out var press)) return;
        if (press.Target is Component control && control != null) press.Target.Cancel(pointer);
    }

    internal static void Advance()
    {
        var mouse = Input.Input.MousePosition;
        Button.Hovered = CanPress(Pointer.Mouse) && Top(mouse) is { } below ? TargetOf(below) as Button : null;
        ScrollView.ScrollAt(mouse, Input.Input.Wheel, Input.Input.SidewaysWheel);
        Caught.Clear();
        Swiping.Clear();
        foreach (var pointer in Input.Input.Pointers)
        {
            if (!CanPress(pointer.Id) || pointer.Cancelled)
            {
                Cancel(pointer);
                continue;
            }
            if (pointer.Pressed) Begin(pointer);
            if (Presses.TryGetValue(pointer.Id, out var press)) Follow(pointer, press);
        }
    }

    /// <summary>Whether a pointer can press at all: a mouse that is captured or hidden points at nothing.</summary>
    private static bool CanPress(int pointer) => pointer != Pointer.Mouse || Cursor.Visible && !Cursor.Locked;

    private static void Begin(in Pointer pointer)
    {
        var graphic = Top(pointer.Position);
        var target = graphic is null ? null : TargetOf(graphic);
        if (target is null or ScrollView && pointer.Id != Pointer.Mouse) target = TouchSizes.NearbyButton(pointer.Position, Top) ?? target;
        if (graphic is not null || target is not null) Caught.Add(pointer.Id);
        if (target is null)
        {
            if (graphic is { LetsSwipesThrough: true }) Swiping.Add(pointer.Id);
            return;
        }
        Presses[pointer.Id] = new(target, pointer.Position, Clock.RealNow);
        target.Press(pointer);
    }

    private static void Follow(in Pointer pointer, Press press)
    {
        if (pointer.Delta != default && (Component)press.Target != null) press = Drag(pointer, press);
        var control = (Component)press.Target;
        if (control != null && pointer.Held) return;
        Presses.Remove(pointer.Id);
        if (control == null) return;
        // A button sinks away from a pointer that holds it by its edge.
        var isOver = !TouchSizes.HasStrayed(pointer, press.Start) || control.Get<Box>() is { } box && TouchSizes.Covers(box, pointer);
        NewPage.AnsweredPress = (Key.MouseLeft, press.Start, press.Since);
        try
        {
            press.Target.Release(pointer, control.Owner.Active && isOver);
        }
        finally
        {
            NewPage.AnsweredPress = null;
        }
    }

    private static Press Drag(in Pointer pointer, Press press)
    {
        if (press.Target is Button held && TouchSizes.HasStrayed(pointer, press.Start)
            && held.Owner.GetInParents<ScrollView>() is { Enabled: true } view)
        {
            Cancel(pointer);
            Presses[pointer.Id] = press = press with { Target = view };
        }
        press.Target.Drag(pointer);
        return press;
    }

    private static Graphic? Top(Vector2 position)
    {
        Found.Clear();
        for (var i = CanvasRoot.Roots.Count - 1; i >= 0 && Found.Count == 0; i--) Find(CanvasRoot.Roots[i].Box, position, Found, most: 1);
        return Found.Count > 0 ? Found[0] : null;
    }

    private static void Find(Box box, Vector2 position, List<Graphic> into, int most)
    {
        if (box.Fade is { BlocksPointers: false } || box.Clip is { } clip && !clip.Shows(position)) return;
        var children = box.Transform.Children;
        for (var i = children.Length - 1; i >= 0 && into.Count < most; i--)
        {
            var child = children[i].Owner;
            if (child.ActiveSelf && child.Get<Box>() is { } inner) Find(inner, position, into, most);
        }
        if (into.Count < most && box.Graphic is { TakesPointers: true, Enabled: true } graphic && box.Contains(position)) into.Add(graphic);
    }

    private readonly record struct Press(IPointerTarget Target, Vector2 Start, double Since);
}
