using System.Numerics;

namespace Engine.Canvas;

/// <summary>
/// A rectangle of the interface. Its anchors are points of its parent, given as shares, between which it stretches. Its pivot is the
/// point of itself that is placed, turned and scaled. x grows to the right and y upwards.
/// </summary>
[OnlyOne]
public sealed class Box : Component
{
    private Vector2 anchorLow = new(.5f), anchorHigh = new(.5f), pivot = new(.5f), position, extraSize, scale = Vector2.One;
    private float rotation;

    public Vector2 AnchorLow { get => anchorLow; set => Set(ref anchorLow, value); }

    public Vector2 AnchorHigh { get => anchorHigh; set => Set(ref anchorHigh, value); }

    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Offset from the anchors to the pivot.</summary>
    public Vector2 Position { get => position; set => Set(ref position, value); }

    /// <summary>Difference between the box's size and the room between its anchors; with both at one point, its size.</summary>
    public Vector2 ExtraSize { get => extraSize; set => Set(ref extraSize, value); }

    public Vector2 Scale { get => scale; set => Set(ref scale, value); }

    /// <summary>Counterclockwise rotation in degrees.</summary>
    public float Rotation
    {
        get => rotation;
        set
        {
            if (rotation == value) return;
            rotation = value;
            MarkChanged();
        }
    }

    public Box? Parent => Transform.Parent.OrNull()?.Get<Box>();

    /// <summary>Present size in units, as stretched by the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            if (Root is { } root) return root.Size;
            return SizeIn(Parent.OrNull() is { } parent ? parent.Size : default);
        }
    }

    /// <summary>The lower left corner, relative to the pivot.</summary>
    public Vector2 Low => -pivot * Size;

    /// <summary>The matrix from units around the pivot to pixels of the screen.</summary>
    public Matrix3x2 ToScreen
    {
        get
        {
            if (Root is { } root) return root.ToScreen;
            return Parent.OrNull() is { } parent ? MatrixIn(parent.Low, parent.Size) * parent.ToScreen : Matrix3x2.Identity;
        }
    }

    internal CanvasRoot? Root { get; set; }

    internal Graphic? Graphic { get; set; }

    internal FadeGroup? Fade { get; set; }

    internal ClipBox? Clip { get; set; }

    /// <summary>Stretches the box over its parent, with every edge this far inside.</summary>
    public Box Fill(float inset = 0) => Fill(new(inset), new(inset));

    /// <param name="low">Distances of the left and the lower edge from the parent's; <paramref name="high"/> has those of the other two.</param>
    public Box Fill(Vector2 low, Vector2 high)
    {
        (AnchorLow, AnchorHigh, Pivot) = (Vector2.Zero, Vector2.One, new(.5f));
        (Position, ExtraSize) = ((low - high) / 2, -low - high);
        return this;
    }

    /// <summary>Gives the box a fixed size, with its pivot at an offset from a point of its parent.</summary>
    public Box Place(Vector2 anchor, Vector2 itsPivot, Vector2 at, Vector2 size)
    {
        (AnchorLow, AnchorHigh, Pivot, Position, ExtraSize) = (anchor, anchor, itsPivot, at, size);
        return this;
    }

    /// <summary>Moves the pivot to a point of the screen.</summary>
    public void MoveTo(Vector2 pixel)
    {
        if (Parent.OrNull() is not { } parent || !Matrix3x2.Invert(parent.ToScreen, out var back)) return;
        Position = Vector2.Transform(pixel, back) - parent.Low - parent.Size * (anchorLow + (anchorHigh - anchorLow) * pivot);
    }

    /// <summary>Whether the box covers a point of the screen.</summary>
    public bool Contains(Vector2 pixel)
    {
        if (!Matrix3x2.Invert(ToScreen, out var back)) return false;
        var (at, low, size) = (Vector2.Transform(pixel, back), Low, Size);
        return at.X >= low.X && at.Y >= low.Y && at.X <= low.X + size.X && at.Y <= low.Y + size.Y;
    }

    /// <summary>Returns the lower left and the upper right of the area that the box covers on the screen.</summary>
    public (Vector2 Low, Vector2 High) OnScreen()
    {
        var (toScreen, low, size) = (ToScreen, Low, Size);
        Vector2 a = Vector2.Transform(low, toScreen), b = Vector2.Transform(low + size, toScreen),
            c = Vector2.Transform(low + size with { Y = 0 }, toScreen), d = Vector2.Transform(low + size with { X = 0 }, toScreen);
        return (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    /// <summary>Moves the box among its siblings; the first one is drawn below the others.</summary>
    public void Reorder(int index)
    {
        Transform.SiblingIndex = index;
        MarkChanged();
    }

    /// <summary>Has the interface drawn anew because something visible has changed.</summary>
    internal void MarkChanged()
    {
        if (Owner.Active) CanvasRoot.Changed = true;
    }

    internal Vector2 SizeIn(Vector2 parentSize) => parentSize * (anchorHigh - anchorLow) + extraSize;

    internal Matrix3x2 MatrixIn(Vector2 parentLow, Vector2 parentSize)
    {
        var at = parentLow + parentSize * (anchorLow + (anchorHigh - anchorLow) * pivot) + position;
        if (rotation == 0) return new(scale.X, 0, 0, scale.Y, at.X, at.Y);
        return Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(at);
    }

    protected override void OnEnable() => CanvasRoot.Changed = true;

    protected override void OnDisable() => CanvasRoot.Changed = true;

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        MarkChanged();
    }
}
