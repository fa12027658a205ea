namespace Engine.Graphics;

/// <summary>The part of the screen that a piece of the interface may cover, in pixels from the lower left.</summary>
public readonly record struct CanvasClip(float Left, float Low, float Right, float High)
{
    /// <summary>Sets no limit.</summary>
    public static readonly CanvasClip None = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    public bool IsEmpty => Right <= Left || High <= Low;

    public CanvasClip Within(in CanvasClip other) =>
        new(Math.Max(Left, other.Left), Math.Max(Low, other.Low), Math.Min(Right, other.Right), Math.Min(High, other.High));
}
