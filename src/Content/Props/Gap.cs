namespace Content.Props;

/// <summary>An opening in the ring of stakes: its bearing from z towards x and half its width, in degrees.</summary>
public readonly record struct Gap(float Bearing, float HalfWidth);
