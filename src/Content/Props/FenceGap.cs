namespace Content.Props;

/// <summary>An opening in the fence of an arena: its bearing from z towards x and half of its width, in degrees.</summary>
public readonly record struct FenceGap(float Bearing, float HalfWidth);
