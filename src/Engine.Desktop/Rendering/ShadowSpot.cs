namespace Engine.Desktop.Rendering;

/// <summary>A rectangle of a shadow map, in its points; right and high are the first beyond it.</summary>
internal readonly record struct ShadowSpot(int Left, int Low, int Right, int High)
{
    public bool IsEmpty => Right <= Left || High <= Low;

    public ShadowSpot With(in ShadowSpot other) =>
        new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));

    public bool Touches(in ShadowSpot other) =>
        !IsEmpty && Left < other.Right && other.Left < Right && Low < other.High && other.Low < High;
}
