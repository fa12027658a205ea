namespace Content.Places;

/// <summary>A plant, stone or building of an arena. Its place is in metres from the arena's middle.</summary>
/// <param name="Kind">Name of its mesh; see <see cref="PropLook.Of"/>.</param>
/// <param name="Size">Factor by which its mesh is enlarged.</param>
public readonly record struct PropPlacement(string Kind, float X, float Z, float Degrees, float Size);
