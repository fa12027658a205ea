using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>
/// Shows a part of something taller and moves it up and down: by wheel, or by dragging anything inside. It never moves past either end.
/// </summary>
[Requires(typeof(Box), typeof(ClipBox))]
public sealed class ScrollView : Component, IPointerTarget
{
    private static readonly List<ScrollView> All = [];

    private float position = 1;

    /// <summary>What is moved. It hangs from the upper edge.</summary>
    public Box? Content { get; set; }

    /// <summary>Units for a turn of the wheel.</summary>
    public float Wheel { get; set; } = 40;

    /// <summary>1 shows the upper end, 0 the lower one.</summary>
    public float Position
    {
        get => position;
        set
        {
            position = Math.Clamp(value, 0, 1);
            if (Content == null) return;
            Content.Position = Content.Position with { Y = (1 - position) * Hidden };
        }
    }

    /// <summary>How much of the content finds no room.</summary>
    private float Hidden => Content == null ? 0 : MathF.Max(0, Content.Size.Y - Get<Box>()!.Size.Y);

    /// <summary>Moves the content, upwards with more than 0.</summary>
    public void Move(float units)
    {
        if (Hidden is var hidden and > 0) Position -= units / hidden;
    }

    void IPointerTarget.Press(in Pointer pointer) { }

    void IPointerTarget.Drag(in Pointer pointer)
    {
        var up = Get<Box>()!.ToScreen;
        Move(pointer.Delta.Y / new Vector2(up.M21, up.M22).Length());
    }

    void IPointerTarget.Release(in Pointer pointer, bool inside) { }

    /// <summary>Gives the wheel to the view that lies under the pointer.</summary>
    internal static void Turn(Vector2 at, float turns)
    {
        if (turns == 0) return;
        foreach (var view in All)
        {
            if (!view.Get<Box>()!.Contains(at)) continue;
            view.Move(-turns * view.Wheel);
            return;
        }
    }

    protected override void OnEnable()
    {
        All.Add(this);
        Position = position;
    }

    protected override void OnDisable() => All.Remove(this);
}
