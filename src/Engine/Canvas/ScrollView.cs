using System.Numerics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>
/// Shows a part of longer content and moves it along, by wheel or by dragging anything inside. It never moves past either end.
/// </summary>
[Requires(typeof(Box), typeof(ClipBox))]
public sealed class ScrollView : Component, IPointerTarget
{
    /// <summary>Units that a sideways turn of the wheel moves a row. Two fingers on a touchpad make many turns.</summary>
    private const float SidewaysStep = 40;

    private static readonly List<ScrollView> All = [];

    private float position = 1;

    /// <summary>The box that is moved. It hangs from the upper edge or, when moved sideways, begins at the left one.</summary>
    public Box? Content { get; set; }

    /// <summary>Whether the content moves sideways instead of up and down.</summary>
    public bool IsHorizontal { get; set; }

    /// <summary>Units that a turn of the wheel moves.</summary>
    public float WheelStep { get; set; } = 40;

    /// <summary>1 shows the beginning, 0 the end.</summary>
    public float Position
    {
        get => position;
        set
        {
            position = Math.Clamp(value, 0, 1);
            if (Content == null) return;
            var moved = (1 - position) * Hidden;
            Content.Position = IsHorizontal ? Content.Position with { X = -moved } : Content.Position with { Y = moved };
        }
    }

    /// <summary>Units of the content that find no room.</summary>
    private float Hidden
    {
        get
        {
            if (Content == null) return 0;
            var excess = Content.Size - Get<Box>()!.Size;
            return MathF.Max(0, IsHorizontal ? excess.X : excess.Y);
        }
    }

    /// <summary>Pixels of the screen in a unit, along the direction in which the content moves.</summary>
    private float PixelsPerUnit
    {
        get
        {
            var toScreen = Get<Box>()!.ToScreen;
            return (IsHorizontal ? new Vector2(toScreen.M11, toScreen.M12) : new Vector2(toScreen.M21, toScreen.M22)).Length();
        }
    }

    /// <summary>Moves the content on, or back when the number is negative.</summary>
    public void Move(float units)
    {
        var hidden = Hidden;
        if (hidden > 0) Position -= units / hidden;
    }

    /// <summary>Moves just as far as it takes to see all of a box inside.</summary>
    public void Reveal(Box inside)
    {
        var ((low, high), (viewLow, viewHigh)) = (inside.OnScreen(), Get<Box>()!.OnScreen());
        if (IsHorizontal) Move((MathF.Max(0, high.X - viewHigh.X) - MathF.Max(0, viewLow.X - low.X)) / PixelsPerUnit);
        else Move((MathF.Max(0, viewLow.Y - low.Y) - MathF.Max(0, high.Y - viewHigh.Y)) / PixelsPerUnit);
    }

    void IPointerTarget.Press(in Pointer pointer) { }

    void IPointerTarget.Drag(in Pointer pointer) => Move((IsHorizontal ? -pointer.Delta.X : pointer.Delta.Y) / PixelsPerUnit);

    void IPointerTarget.Release(in Pointer pointer, bool inside) { }

    /// <summary>Passes the wheel to the view under the pointer. Sideways, above 0 is to the right.</summary>
    internal static void ScrollAt(Vector2 at, float turns, float sideways)
    {
        if (turns == 0 && sideways == 0) return;
        foreach (var view in All)
        {
            if (!view.Get<Box>()!.Contains(at)) continue;
            // Two fingers on a touchpad never move quite level.
            var isSideways = view.IsHorizontal && MathF.Abs(sideways) > MathF.Abs(turns);
            view.Move(isSideways ? sideways * SidewaysStep : -turns * view.WheelStep);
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
