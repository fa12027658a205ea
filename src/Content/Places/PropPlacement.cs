namespace Content.Places;

/// <summary>A thing in the shell: its kind, its place relative to the middle, its rotation in degrees, and its size.</summary>
public readonly record struct PropPlacement(string Kind, float X, float Z, float Degrees, float Size);
