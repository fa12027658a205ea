using System.Numerics;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>Leads pointers to what lies under them, the topmost first.</summary>
public static class PointerEvents
{
    /// <summary>How far a press may stray, in units of a 1080 high page, before it becomes a pull on what can be scrolled.</summary>
    private const float Straying = 10;

    private static readonly Dictionary<int, (Component Target, Vector2 Start)> Pressed = [];

    /// <summary>Whether something of the interface lies under a point and takes pointers.</summary>
    public static bool IsOver(Vector2 position) => Hit(position) is not null;

    internal static void Advance()
    {
        // A hidden mouse points at nothing.
        Button.Hovered = Cursor.Visible && Hit(Input.Input.MousePosition) is { } below ? TargetOf(below.Transform) as Button : null;
        ScrollView.Turn(Input.Input.MousePosition, Input.Input.Wheel);
        foreach (var pointer in Input.Input.Pointers)
        {
            if (pointer.Pressed && Hit(pointer.Position) is { } graphic && TargetOf(graphic.Transform) is { } target)
            {
                Pressed[pointer.Id] = (target, pointer.Position);
                ((IPointerTarget)target).Press(pointer);
            }
            if (!Pressed.TryGetValue(pointer.Id, out var press)) continue;
            var held = press.Target;
            if (held == null) Pressed.Remove(pointer.Id);
            else if (pointer.Released || !pointer.Held && !pointer.Pressed)
            {
                Pressed.Remove(pointer.Id);
                ((IPointerTarget)held).Release(pointer, held.Get<Box>() is { } box && held.Owner.Active && box.Contains(pointer.Position));
            }
            else if (pointer.Delta != default) Drag(pointer, held, press.Start);
        }
    }

    private static void Drag(in Pointer pointer, Component held, Vector2 start)
    {
        if (held is Button && Vector2.Distance(pointer.Position, start) > Straying * Screen.Height / 1080
            && held.Owner.GetInParents<ScrollView>() is { } view)
        {
            ((IPointerTarget)held).Release(pointer, inside: false);
            Pressed[pointer.Id] = (view, start);
            held = view;
        }
        ((IPointerTarget)held).Drag(pointer);
    }

    private static Component? TargetOf(Transform? lowest)
    {
        for (var at = lowest; at is not null; at = at.Parent)
            foreach (var component in at.Owner.Components)
                if (component is IPointerTarget && component.Enabled) return component;
        return null;
    }

    private static Graphic? Hit(Vector2 position)
    {
        for (var i = CanvasRoot.Roots.Count - 1; i >= 0; i--)
            if (Hit(CanvasRoot.Roots[i].Box, position) is { } found) return found;
        return null;
    }

    private static Graphic? Hit(Box box, Vector2 position)
    {
        if (box.Fade is { BlocksPointers: false } || box.Clip is { } clip && !clip.Shows(position)) return null;
        var children = box.Transform.Children;
        for (var i = children.Length - 1; i >= 0; i--)
        {
            var child = children[i].Owner;
            if (child.ActiveSelf && child.Get<Box>() is { } inner && Hit(inner, position) is { } found) return found;
        }
        return box.Graphic is { IsTarget: true, Enabled: true } graphic && box.Contains(position) ? graphic : null;
    }
}
