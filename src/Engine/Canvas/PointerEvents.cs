using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>Leads pointers to what lies under them, the topmost first.</summary>
public static class PointerEvents
{
    private static readonly Dictionary<int, Component> Pressed = [];

    /// <summary>Whether something of the interface lies under a point and takes pointers.</summary>
    public static bool IsOver(Vector2 position) => Hit(position) is not null;

    internal static void Advance()
    {
        foreach (var pointer in Input.Input.Pointers)
        {
            if (pointer.Pressed && Hit(pointer.Position) is { } graphic && TargetOf(graphic) is { } target)
            {
                Pressed[pointer.Id] = target;
                ((IPointerTarget)target).Press(pointer);
            }
            if (!Pressed.TryGetValue(pointer.Id, out var held)) continue;
            if (held == null) Pressed.Remove(pointer.Id);
            else if (pointer.Released || !pointer.Held && !pointer.Pressed)
            {
                Pressed.Remove(pointer.Id);
                ((IPointerTarget)held).Release(pointer, held.Get<Box>() is { } box && held.Owner.Active && box.Contains(pointer.Position));
            }
            else if (pointer.Delta != default) ((IPointerTarget)held).Drag(pointer);
        }
    }

    private static Component? TargetOf(Graphic graphic)
    {
        for (var at = graphic.Transform; at is not null; at = at.Parent)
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
        if (box.Fade is { BlocksPointers: false } || box.Clip is not null && !box.Contains(position)) return null;
        var children = box.Transform.Children;
        for (var i = children.Length - 1; i >= 0; i--)
            if (children[i].Owner is { ActiveSelf: true } thing && thing.Get<Box>() is { } inner && Hit(inner, position) is { } found) return found;
        return box.Graphic is { IsTarget: true, Enabled: true } graphic && box.Contains(position) ? graphic : null;
    }
}
